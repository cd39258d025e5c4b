import React from 'react';

interface Props {
  children: React.ReactNode;
}

/** Phones keep the closed menu ready, so that it opens at once. */
export const WhileOpen = ({ children }: Props) => children;

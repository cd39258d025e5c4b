import React from 'react';
import type { Waiting } from '@/core/sharedOverlay';
import { Page, space } from '@/kit';

/** What one step of a sign-up asks, and the buttons that lead on and back. */
export interface SignUpStep {
  body: React.ReactNode;
  buttons: React.ReactNode;
}

interface Props extends SignUpStep {
  title: string;
  onLeft: () => void;
  loading?: Waiting;
}

/** The frame of every step on the way to an account. */
export function SignUpPage({ body, buttons, ...header }: Props) {
  return (
    <Page scroll left="close" loadingMessage="Please Wait" footer={buttons} style={{ paddingVertical: space.xl }} {...header}>
      {body}
    </Page>
  );
}

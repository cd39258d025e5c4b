import React from 'react';
import { AppText } from './AppText';
import { colours } from './theme';

interface Props {
  text: string;
  /** A star says that the field has to be filled in. */
  required?: boolean;
}

/** The line above a field. */
export function FieldLabel({ text, required }: Props) {
  return (
    <AppText kind="label" colour={colours.inkSoft}>
      {required ? (
        <AppText kind="label" colour={colours.danger}>
          {'* '}
        </AppText>
      ) : null}
      {text}
    </AppText>
  );
}

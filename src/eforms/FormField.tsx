import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, colours } from '@/kit';
import { isResidents, type Answer } from './fields';
import { kindOf, type FieldProps } from './kinds';

interface Props extends Omit<FieldProps, 'onChange'> {
  onChange: (id: string, answer: Answer) => void;
}

/** One field of a form. Typing into one doesn't draw the others again. */
export const FormField = React.memo(function FormField({ onChange, ...props }: Props) {
  const { field, editable, amending } = props;
  const { View: Content, asks, isFilled } = kindOf(field);
  const id = String(field.id);
  if (!Content || (isFilled && !amending)) return null;
  return (
    <View style={styles.field}>
      <Content {...props} editable={editable && isResidents(field)} onChange={(answer) => onChange(id, answer)} />
      {asks && !isResidents(field) ? (
        <AppText kind="small" colour={colours.inkSoft}>
          * For admin user only
        </AppText>
      ) : null}
    </View>
  );
});

const styles = StyleSheet.create({ field: { gap: 6 } });

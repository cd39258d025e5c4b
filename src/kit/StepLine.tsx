import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { brandColours, colours, space } from './theme';

interface Props {
  /** The step in front, from 1. */
  step: number;
  of: number;
  /** What is done in it. */
  task: string;
}

/** The line under the header of a screen that is one of several steps. */
export function StepLine({ step, of, task }: Props) {
  const { accent } = brandColours();
  return (
    <View style={styles.line}>
      <View style={styles.texts}>
        <AppText kind="small" snug colour={colours.inkSoft}>
          {`Step ${step} of ${of} :`}
        </AppText>
        <AppText bold snug>
          {task}
        </AppText>
      </View>
      <View style={styles.steps} aria-hidden>
        {Array.from({ length: of }, (_, index) => {
          const reached = index < step;
          return (
            <React.Fragment key={index}>
              {index ? <View style={[styles.link, { backgroundColor: reached ? accent : colours.line }]} /> : null}
              <View style={[styles.disc, reached && { backgroundColor: accent, borderColor: accent }]}>
                {index + 1 < step ? (
                  <Icon name="check" size={13} strokeWidth={3} colour={colours.white} />
                ) : (
                  <AppText kind="tiny" snug bold colour={reached ? colours.white : colours.inkSoft}>
                    {index + 1}
                  </AppText>
                )}
              </View>
            </React.Fragment>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    backgroundColor: colours.card,
    borderBottomWidth: 1,
    borderBottomColor: colours.line,
  },
  texts: { flex: 1 },
  steps: { flexDirection: 'row', alignItems: 'center' },
  link: { width: 10, height: 2 },
  disc: {
    width: 24,
    height: 24,
    borderRadius: 12,
    borderWidth: 1.5,
    borderColor: colours.line,
    alignItems: 'center',
    justifyContent: 'center',
  },
});

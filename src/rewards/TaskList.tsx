import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours, Icon, radius, space, useOpening, type IconName } from '@/kit';
import { asList, sameId, type RewardTask } from '@/core/records';
import { BrandMark } from '@/images/Logo';

interface Props {
  tasks: RewardTask[] | undefined;
  /** The number of the step that is due; none before the challenge was accepted. */
  current?: number;
  onProceed: () => void;
  onClaim: () => void;
}

/** The steps of a challenge, one under another. The one that is due has its button. */
export function TaskList({ tasks, current, onProceed, onClaim }: Props) {
  const list = asList(tasks);
  if (!list.length)
    return (
      <AppText centred colour={colours.inkSoft}>
        There are no reward task
      </AppText>
    );
  return (
    <View>
      {list.map((task, index) => {
        const isCurrent = current !== undefined && sameId(Number(task.id), current);
        const isClaim = task.reward_type === 'claim';
        return (
          <Step key={task.id} isCurrent={isCurrent}>
            <View style={styles.rail}>
              <View style={[styles.line, styles.above, !index && styles.none]} />
              <Badge task={task} isCurrent={isCurrent} />
              <View style={[styles.line, styles.below, index === list.length - 1 && styles.none]} />
            </View>
            <View style={styles.texts}>
              <AppText bold={isCurrent} colour={isCurrent ? due : colours.ink}>
                {task.task_name}
              </AppText>
              <AppText kind="small" bold={isCurrent} colour={isCurrent ? colours.ink : '#707070'}>
                {task.task_description}
              </AppText>
              {isCurrent ? (
                <Button title={isClaim ? 'Claim Now' : 'Proceed'} onPress={isClaim ? onClaim : onProceed} style={styles.button} />
              ) : null}
            </View>
          </Step>
        );
      })}
    </View>
  );
}

/** The step that is due lies further down each time: it comes into view with its button. */
function Step({ isCurrent, children }: { isCurrent: boolean; children: React.ReactNode }) {
  const { opens, place } = useOpening();
  React.useLayoutEffect(() => {
    if (isCurrent) opens();
  }, [isCurrent, opens]);
  return (
    <View {...place} style={[styles.row, isCurrent && styles.current]}>
      {children}
    </View>
  );
}

function Badge({ task, isCurrent }: { task: RewardTask; isCurrent: boolean }) {
  const icon: IconName = task.reward_type === 'claim' ? 'reward' : 'flag';
  return (
    <View style={[styles.badge, isCurrent && { borderColor: due }]}>
      {Number(task.id) === 1 ? <BrandMark size={22} /> : <Icon name={icon} size={20} colour={due} />}
    </View>
  );
}

const due = '#008681';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m, paddingHorizontal: space.l, backgroundColor: colours.white },
  current: { backgroundColor: '#E5F8F8' },
  rail: { width: 44, alignItems: 'center' },
  line: { width: 2, backgroundColor: '#B5DEDC' },
  above: { height: space.l },
  below: { flex: 1 },
  none: { backgroundColor: 'transparent' },
  badge: {
    width: 44,
    height: 44,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: '#B5DEDC',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.white,
  },
  texts: { flex: 1, paddingVertical: space.l, gap: 2 },
  button: { alignSelf: 'flex-start', minWidth: 140, marginTop: space.s },
});

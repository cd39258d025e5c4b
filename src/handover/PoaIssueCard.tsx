import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { findAndReplace } from '@/core/helpers/text';
import { AppText, Card, colours, Field, FieldFrame, Icon, PhotoSlots, radius, space, Touchable, useOpening } from '@/kit';
import { getLanguage } from '@/core/getLanguage';
import { canDecide, mostPhotos, takerOf, withPhoto, type PoaIssue } from './poa';

/** What changes of an issue, by how it is then: a photo may come in when its card shows no more. */
export type IssueChange = (issue: PoaIssue, change: (present: PoaIssue) => Partial<PoaIssue>) => void;

interface Props {
  issue: PoaIssue;
  onChange: IssueChange;
  onOpen: (issue: PoaIssue) => void;
}

export const decisionColours = { Accepted: '#00900E', Rejected: '#FF1306' };

/** One issue to accept or to reject. A rejection can say and show why. */
export const PoaIssueCard = React.memo(function PoaIssueCard({ issue, onChange, onOpen }: Props) {
  const { submit_action, submit_image, submit_remarks } = issue;
  const { opens, place } = useOpening();
  return (
    <Card>
      <Touchable hasText onPress={() => onOpen(issue)} style={styles.issue}>
        <View style={styles.head}>
          <View style={styles.square}>
            <Icon name="signature" size={16} colour={colours.white} />
          </View>
          <AppText kind="label" style={styles.label}>
            POA
          </AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {issue.created_at}
          </AppText>
        </View>
        <AppText kind="heading">{issue.reference}</AppText>
        <AppText>{issue.location_name}</AppText>
        <AppText colour={colours.inkSoft}>{findAndReplace(issue.type, '/', ` ${Global.ARROW} `)}</AppText>
      </Touchable>
      <View style={styles.choices}>
        {(['Rejected', 'Accepted'] as const).map((action) => (
          <Decision
            key={action}
            action={action}
            reference={issue.reference}
            chosen={submit_action === action}
            disabled={!canDecide(issue)}
            onPress={() => {
              opens();
              onChange(issue, () => ({ submit_action: submit_action === action ? '' : action }));
            }}
          />
        ))}
      </View>
      {submit_action === 'Rejected' ? (
        <View {...place} style={styles.why}>
          <Field
            label="Remarks"
            multiline
            placeholder={getLanguage('WRITE_MESSAGE')}
            value={submit_remarks}
            onChangeText={(text) => onChange(issue, () => ({ submit_remarks: text }))}
          />
          <FieldFrame label="Photo Upload">
            <PhotoSlots
              photos={submit_image}
              most={mostPhotos}
              taker={takerOf(issue)}
              onAdd={(photo) => onChange(issue, withPhoto(photo))}
              onRemove={(slot) =>
                onChange(issue, (present) => ({ submit_image: present.submit_image.filter((_, index) => index !== slot) }))
              }
            />
          </FieldFrame>
        </View>
      ) : null}
    </Card>
  );
});

interface DecisionProps {
  action: 'Accepted' | 'Rejected';
  /** Whoever can't see the card hears which issue it decides. */
  reference?: string;
  chosen: boolean;
  disabled: boolean;
  onPress: () => void;
}

function Decision({ action, reference, chosen, disabled, onPress }: DecisionProps) {
  const name = action === 'Accepted' ? 'Accept' : 'Reject';
  const colour = chosen ? decisionColours[action] : colours.inkSoft;
  return (
    <Touchable
      label={[name, reference].filter(Boolean).join(' ')}
      aria-selected={chosen}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.choice,
        { borderColor: chosen ? colour : colours.line, backgroundColor: chosen ? `${colour}14` : undefined },
      ]}
    >
      <Icon name={action === 'Accepted' ? 'success' : 'failure'} size={20} colour={colour} />
      <AppText bold colour={colour}>
        {name}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  issue: { gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginBottom: space.s },
  square: {
    width: 28,
    height: 28,
    borderRadius: radius.s,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#EF7215',
  },
  label: { flex: 1 },
  choices: { flexDirection: 'row', gap: space.m, marginTop: space.s },
  choice: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderWidth: 1.5,
    borderRadius: radius.m,
  },
  why: { gap: space.l, marginTop: space.s },
});

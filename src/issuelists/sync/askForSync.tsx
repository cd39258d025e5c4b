import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Dialogs } from '@/core/dialogs';
import { AppText, Button, ButtonRow, colours, ModalCard, space, TickLine } from '@/kit';
import { getLanguage } from '@/core/getLanguage';

const items = {
  upload: 'SUBMIT_ALL_PENDING',
  download: 'DOWNLOAD_ALL_SELECTED_UNIT',
} as const;

export type SyncItem = keyof typeof items;

/** Asks what a synchronisation shall do: the chosen items, at least one of those offered, or nothing when the user refuses. */
export async function askForSync(screen: Pick<Dialogs, 'askBy' | 'tell'>, offered: SyncItem[]): Promise<SyncItem[] | undefined> {
  let chosen: SyncItem[] | undefined = offered;
  for (;;) {
    const before: SyncItem[] = chosen;
    chosen = await screen.askBy<SyncItem[]>(getLanguage('SYNC'), (answer) => <SyncItems {...{ offered, before, answer }} />);
    if (!chosen || chosen.length) return chosen;
    await screen.tell(getLanguage('ALERT'), getLanguage('SELECTED_FIELD_EMPTY'), getLanguage('OK'));
  }
}

interface Props {
  offered: SyncItem[];
  /** What is ticked at first. */
  before: SyncItem[];
  answer: (chosen?: SyncItem[]) => void;
}

function SyncItems({ offered, before, answer }: Props) {
  const [chosen, setChosen] = useState(before);
  const toggle = (item: SyncItem) => setChosen(offered.filter((each) => (each === item) !== chosen.includes(each)));
  const refuse = () => answer();
  return (
    <ModalCard title={getLanguage('SYNC')} onClose={refuse}>
      <AppText centred colour={colours.inkSoft}>
        {getLanguage('SYNCHRONIZE_V2')}
      </AppText>
      <View style={styles.items}>
        {offered.map((item) => (
          <TickLine key={item} ticked={chosen.includes(item)} onToggle={() => toggle(item)}>
            {getLanguage(items[item])}
          </TickLine>
        ))}
      </View>
      <ButtonRow>
        <Button kind="secondary" title={getLanguage('NO')} onPress={refuse} />
        <Button title={getLanguage('YES')} onPress={() => answer(chosen)} />
      </ButtonRow>
    </ModalCard>
  );
}

const styles = StyleSheet.create({ items: { gap: space.s } });

import { StyleSheet, View } from 'react-native';
import { isLumo } from '@/core/Global';
import { AppText, BottomSheet, brandColours, colours, Layer, radius, space, Touchable, touchSize } from '@/kit';
import { MovePin, PressNext, TapRoom } from './PlanTutorialPictures';

interface Props {
  page: number;
  /** Shows another page, or closes the tutorial and keeps the page for the next time. */
  onTurn: (page: number, open?: boolean) => void;
}

const lastPage = 3;

/** Three pictures that explain how to add an issue. The halves under a picture turn its pages. */
export function PlanTutorial({ page, onTurn }: Props) {
  const close = () => onTurn(page, false);
  const lumo = isLumo();
  const header = (ink: string, title: string) => (
    <View style={styles.header}>
      <AppText kind="heading" snug colour={ink} style={styles.title}>
        {title}
      </AppText>
      {lumo && page === lastPage ? null : (
        <Touchable hasText onPress={close} style={styles.skip}>
          <AppText snug bold colour={lumo ? brandColours().accent : ink}>
            Skip
          </AppText>
        </Touchable>
      )}
    </View>
  );
  const name = 'How To Add Issue';
  const picture = <TutorialPage page={page} onTurn={onTurn} />;
  return lumo ? (
    <BottomSheet title={name} header={header(colours.ink, name)} scroll={false} onClose={close}>
      <View style={styles.page}>{picture}</View>
    </BottomSheet>
  ) : (
    <Layer label={name} place="centre" onClose={close}>
      <View style={styles.card}>
        <View style={[styles.bar, { backgroundColor: brandColours().bar }]}>{header(colours.white, `${name}?`)}</View>
        <View style={styles.page}>{picture}</View>
      </View>
    </Layer>
  );
}

const pages = [
  {
    title: 'Tap the room',
    text: 'Tap the room or area where the defect is. Spread two fingers to look closer.',
    picture: <TapRoom />,
  },
  { title: 'Place the pin', text: 'Tap again inside the room until the pin stands on the defect.', picture: <MovePin /> },
  { title: 'Go on', text: 'Press “Next” to describe the defect and add photos.', picture: <PressNext /> },
];

function TutorialPage({ page, onTurn }: Props) {
  const { title, text, picture } = pages[page - 1] ?? pages[0]!;
  const next = () => (page === lastPage ? onTurn(1, false) : onTurn(page + 1));
  const before = () => (page === 1 ? onTurn(page, false) : onTurn(page - 1));
  return (
    <>
      <View style={styles.picture}>{picture}</View>
      <AppText kind="title" centred>
        {title}
      </AppText>
      <AppText centred colour={colours.inkSoft} style={styles.text}>
        {text}
      </AppText>
      <View style={styles.dots}>
        {pages.map((each, index) => (
          <View key={index} style={[styles.dot, index === page - 1 && { backgroundColor: brandColours().accent, width: 20 }]} />
        ))}
      </View>
      <View style={styles.halves}>
        {page === 1 && !isLumo() ? null : (
          <Half title={page === 1 ? 'Close' : 'Back'} share={isLumo() ? 55 : 50} onPress={before} />
        )}
        <Half title={page === lastPage ? 'Done' : 'Next'} share={isLumo() ? 45 : 50} onPress={next} />
      </View>
    </>
  );
}

/** Half of the lower picture, all of which can be touched; its text stands at the lower edge. */
function Half({ title, share, onPress }: { title: string; share: number; onPress: () => void }) {
  return (
    <Touchable hasText onPress={onPress} style={[styles.half, { flex: share }]}>
      <AppText bold colour={brandColours().accent}>
        {title}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', minHeight: touchSize },
  title: { flex: 1 },
  skip: { minHeight: touchSize, paddingHorizontal: space.m, justifyContent: 'center' },
  card: { flexShrink: 1, backgroundColor: colours.card, borderRadius: radius.sheet, overflow: 'hidden' },
  bar: { paddingLeft: space.l, paddingRight: space.xs },
  page: { flexShrink: 1, gap: space.m, padding: space.m },
  picture: { aspectRatio: 300 / 240, flexShrink: 1, alignSelf: 'center', maxWidth: '100%' },
  /** Room for two lines on every page. */
  text: { minHeight: 42 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: space.s, marginBottom: touchSize },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colours.line },
  halves: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '50%', flexDirection: 'row' },
  half: { alignItems: 'center', justifyContent: 'flex-end', paddingBottom: space.m },
});

import React from 'react';
import { ActivityIndicator, Platform, StyleSheet, View } from 'react-native';
import type { FilePart } from '@/platform/http';
import { getLanguage } from '@/core/getLanguage';
import { dialogsHere } from '@/core/dialogs';
import { keepInForm } from '@/core/keptForms';
import { screenInFront, type MountedScreen } from '@/core/navigation/openRoute';
import { expectFile } from '@/core/phone/comingFiles';
import { isTablet, viewImage } from '@/core/phone/phone';
import { recoverPhoto, takePhoto } from '@/core/phone/takePhoto';
import { takeFocus, type Place } from '@/platform/focus';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { LiveRegion } from './LiveRegion';
import { Picture } from './Picture';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space } from './theme';

interface Props {
  /** The addresses of the photos. */
  photos: string[];
  /** How many there can be. */
  most: number;
  onAdd: (photo: FilePart) => void;
  onRemove: (slot: number) => void;
  /** What the box for the next photo says. */
  label?: string;
  icon?: IconName;
  /** How a photo comes in; by default the user chooses between the camera and the library. */
  take?: (taker?: string) => Promise<FilePart | undefined>;
  /** What is done to a photo before it joins the others. */
  finish?: (photo: FilePart) => Promise<FilePart>;
  /**
   * Names them in a form that outlives an app that the phone closes: a photo that was being taken then comes in when the
   * form is opened again, and they lie where no clean-up finds them.
   */
  taker?: string;
  /** The texts of the sheet that a press on a photo opens. */
  menu?: { title: string; view: string; remove: string };
  /** What a screen reader calls the only one; otherwise they are "Photo 1", "Photo 2"… */
  photoName?: string;
  /** Each photo says which one of how many it is. */
  numbered?: boolean;
  /** The photos can be looked at, but not changed. */
  locked?: boolean;
}

/** The photos of a form side by side, and the box that adds one while there is room. A press on a photo views or removes it. */
export class PhotoSlots extends React.Component<Props, { busy: boolean; changed?: true }> {
  state: { busy: boolean; changed?: true } = { busy: false };
  private gone = false;
  private box = React.createRef<View>();

  componentDidMount() {
    const { taker, locked } = this.props;
    // Its screen is there once all of its parts are.
    if (taker && !locked) void Promise.resolve().then(() => this.bring(recoverPhoto(taker)));
  }

  componentWillUnmount() {
    this.gone = true;
  }

  private add = async () => {
    this.setState({ busy: true });
    const { taker, take = () => takePhoto({ taker }) } = this.props;
    await this.bring(take(taker));
    if (!this.gone) this.setState({ busy: false });
  };

  private bring(photo: Promise<FilePart | undefined>): Promise<void> {
    const form = screenInFront();
    const joined = photo.then((taken) => taken && this.join(taken, form));
    expectFile(joined);
    return joined;
  }

  /** It belongs to the form, even if another part of that shows by now. */
  private async join(photo: FilePart, form?: MountedScreen): Promise<void> {
    const { finish, taker } = this.props;
    const finished = finish ? await finish(photo) : photo;
    // Its form may have been left meanwhile: then nothing of it stays on the phone.
    const kept = taker && !form?.gone ? await keepInForm(finished) : finished;
    // Another photo may have been removed meanwhile.
    this.props.onAdd(kept);
    if (!this.gone) this.setState({ changed: true });
  }

  private look = async (photo: string) => {
    const { locked, menu } = this.props;
    if (locked) return viewImage(photo);
    const { title, view, remove } = menu ?? { title: getLanguage('SELECT_PHOTO'), view: 'View Image', remove: 'Remove Image' };
    const choice = await dialogsHere().chooseFrom(title, [view, remove, 'Cancel'], 2);
    if (choice === 0) viewImage(photo);
    const slot = this.props.photos.indexOf(photo);
    if (choice !== 1 || slot < 0) return;
    this.props.onRemove(slot);
    this.setState({ changed: true });
    // What was pressed is gone.
    setTimeout(() => takeFocus(this.box.current as Place | null));
  };

  render() {
    const { photos, most, label = 'Upload Image', icon = 'camera', photoName, numbered, locked } = this.props;
    const { busy, changed } = this.state;
    const { accent, accentSoft } = brandColours();
    const minHeight = photos.length ? 180 * (isTablet() ? 1.5 : 1) : 112;
    const ink = locked ? colours.inkFaint : accent;
    const count = photos.length === 1 ? '1 photo' : `${photos.length} photos`;
    const news = photoName ? (photos.length ? photoName : 'Removed') : count;
    return (
      <View style={styles.row}>
        {photos.map((photo, slot) => (
          <Touchable
            key={`${slot} ${photo}`}
            label={photoName ?? `Photo ${slot + 1}`}
            onPress={() => void this.look(photo)}
            style={[styles.cell, { minHeight }]}
          >
            <Picture decorative source={photo} fit="contain" placeholder="picture" style={styles.photo} />
            {numbered ? (
              <View style={styles.number}>
                <AppText kind="tiny" colour={colours.white}>{`${slot + 1} / ${photos.length}`}</AppText>
              </View>
            ) : null}
          </Touchable>
        ))}
        {photos.length < most ? (
          <Touchable
            label={label}
            ref={this.box}
            disabled={locked}
            aria-busy={busy}
            // Older browsers don't tell that their file dialog was closed: a photo that never comes bars no other.
            onPress={() => void ((busy && Platform.OS !== 'web') || this.add())}
            style={[
              styles.cell,
              styles.box,
              { minHeight, borderColor: ink, backgroundColor: locked ? colours.ground : accentSoft },
            ]}
          >
            {busy ? <ActivityIndicator color={accent} /> : <Icon name={icon} size={30} colour={ink} />}
            <AppText kind="label" snug centred colour={ink}>
              {label}
            </AppText>
          </Touchable>
        ) : null}
        {/* Whoever doesn't see it hears that one came or went. */}
        <LiveRegion style={styles.news}>{changed ? <AppText colour="transparent">{news}</AppText> : null}</LiveRegion>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  // An old issue may have more photos than are asked for today: they go on in the next line.
  row: { flexGrow: 1, flexDirection: 'row', flexWrap: 'wrap', alignContent: 'stretch', gap: space.s },
  cell: { flex: 1, minWidth: '28%', borderRadius: radius.m, overflow: 'hidden', backgroundColor: colours.line },
  photo: { flex: 1 },
  news: { position: 'absolute', pointerEvents: 'none' },
  number: {
    position: 'absolute',
    top: space.s,
    left: space.s,
    paddingHorizontal: space.s,
    paddingVertical: 2,
    borderRadius: radius.round,
    backgroundColor: colours.shade,
  },
  box: {
    borderWidth: 1.5,
    borderStyle: 'dashed',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    padding: space.s,
  },
});

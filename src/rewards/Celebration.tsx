import React from 'react';
import { StyleSheet } from 'react-native';
import { AppText, Button, ModalCard, space, TouchArea } from '@/kit';
import { Confetti } from './Confetti';
import { GamePicture } from './game/pictures';

interface Props {
  title: string;
  onOK: () => void;
  /** Called by a tap anywhere else, and by the back button. */
  onClose: () => void;
  /** What the back button does, where that differs. */
  onBack?: () => void;
  children: React.ReactNode;
}

/** A success of the user's, under a rain of confetti. */
export function Celebration({ title, onOK, onClose, onBack, children }: Props) {
  return (
    <>
      <ModalCard label={title} onClose={onClose} onBack={onBack} style={styles.card}>
        <TouchArea onPress={onClose} style={styles.content}>
          <GamePicture name="bomb" size={96} />
          <AppText kind="title" centred accessibilityRole="header">
            {title.replace(' !', '\u00A0!')}
          </AppText>
          {children}
        </TouchArea>
        <Button title="OK" onPress={onOK} />
      </ModalCard>
      <Confetti />
    </>
  );
}

const styles = StyleSheet.create({ card: { gap: space.xl }, content: { alignItems: 'center', gap: space.m } });

import { useIsFocused } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';
import React, { useEffect, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { SplashPicture } from '@/images/SplashPicture';
import type { RouteName } from '@/routes';
import { checkBiometry, isGateShut, watchGate } from '../session/gate';
import { isOpen, openNamed } from './openRoute';

/** Nobody in need waits for a fingerprint. */
const emergencies: RouteName[] = ['PanicButtonScreen', 'IntercomAnswerScreen'];

/** These stand before the gate: they show nothing of the session behind it. */
const free = new Set<string>([
  ...emergencies,
  'SplashScreen',
  'LoginScreen',
  'LoginOTPScreen',
  'ForgotUsernameScreen',
  'ForgotPasswordScreen',
  'ForgotScreen',
  'ForgotUserScreen',
  'SignUpScreen',
  'MaintenanceScreen',
  'SupportScreen',
] satisfies RouteName[]);

/**
 * Every screen is drawn in here. While the gate is shut, those of the session lie under the brand's picture, by
 * whatever way they came to the front, and the one in front asks for the fingerprint.
 */
export function Gated({ route, children }: { route: { name: string }; children: React.ReactNode }) {
  const covered = useSyncExternalStore(watchGate, isGateShut) && !free.has(route.name);
  const asks = useIsFocused() && covered;
  useEffect(() => {
    if (!asks) return;
    let inFront = true;
    void checkBiometry().then((allowed) => !allowed && inFront && leave());
    return () => {
      inFront = false;
    };
  }, [asks]);
  return (
    <>
      <View style={covered ? styles.hidden : styles.fill}>{children}</View>
      {covered ? (
        <View style={styles.fill}>
          <StatusBar style="light" />
          <SplashPicture />
        </View>
      ) : null}
    </>
  );
}

/** A refusal leads to the sign-in, which closes when anything of the session is opened again. */
const leave = () => void openNamed(emergencies.find(isOpen) ?? 'Login');

const styles = StyleSheet.create({ fill: { flex: 1 }, hidden: { display: 'none' } });

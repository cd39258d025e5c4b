import { useIsFocused } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';
import React, { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { SplashPicture } from '@/images/SplashPicture';
import type { RouteName } from '@/core/navigation/routeTable';
import { noteNewPage } from '@/core/storage/store';
import { FaultBoundary } from '@/kit/FaultBoundary';
import { covering } from '@/kit/theme';
import { BrokenPage } from './BrokenPage';
import { checkBiometry, useGateShut } from '@/core/session/fingerprint';
import { emergencies, isOpen, openNamed, tellFocus } from '@/core/navigation/openRoute';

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
 * whatever way they came to the front, and the one in front asks for the fingerprint. They begin once the gate is
 * open. Only the home works on behind it: it chooses the unit that a panic alert names.
 */
export function FingerprintCover({
  route,
  children,
}: {
  route: { key: string; name: string; params?: object };
  children: React.ReactNode;
}) {
  const covered = useGateShut() && !free.has(route.name);
  const waits = covered && route.name !== 'HomeScreen';
  const asks = useIsFocused() && covered;

  useEffect(() => {
    if (!asks) return;
    let inFront = true;
    void checkBiometry().then((allowed) => !allowed && inFront && leave());
    return () => {
      inFront = false;
    };
  }, [asks]);

  React.useState(noteNewPage);

  // A screen that begins after it came to the front has missed that.
  useEffect(() => (waits ? () => tellFocus(route.key) : undefined), [waits, route.key]);

  return (
    <>
      <View style={styles.fill} aria-hidden={covered} {...{ inert: covered }}>
        {waits ? null : (
          <FaultBoundary name={route.name} instead={(again) => <BrokenPage route={route} onAgain={again} />}>
            {children}
          </FaultBoundary>
        )}
      </View>
      {covered ? (
        <View style={covering}>
          <StatusBar style="light" />
          <SplashPicture />
        </View>
      ) : null}
    </>
  );
}

/** A refusal leads to the sign-in, which closes when anything of the session is opened again. */
const leave = () => void openNamed(emergencies.find(isOpen) ?? 'Login');

const styles = StyleSheet.create({ fill: { flex: 1 } });

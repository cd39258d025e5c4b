import { registerRootComponent } from 'expo';
import React from 'react';
import { Text } from 'react-native';

/** The least that this framework can show: what the app's start is measured against. */
registerRootComponent(() => <Text testID="first screen">Hello</Text>);

import { NavigationContainer } from '@react-navigation/native';
import React from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { displayName, systemCode } from '@/platform/device';
import { Global } from './Global';
import { DialogHost } from './kit/DialogHost';
import { Navigators } from './navigation/Navigators';
import { navigationRef } from './navigation/openRoute';

export class AppRoot extends React.Component {
  constructor(props: object) {
    super(props);
    Global.APPNAME = displayName();
    Global.OS = systemCode();
  }

  render() {
    return (
      <SafeAreaProvider>
        <NavigationContainer ref={navigationRef}>
          <Navigators />
        </NavigationContainer>
        <DialogHost />
      </SafeAreaProvider>
    );
  }
}

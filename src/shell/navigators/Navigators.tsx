import type { StackNavigationOptions } from '@react-navigation/stack';
import { SplashScreen } from '../SplashScreen';
import { screens } from './screens';
import { Stack, stackOf, stackOptions } from './stackOf';

/** The navigators of the app. Each is built once, when it is first opened. */

const Splash = stackOf({ SplashScreen: () => SplashScreen });

/** On phones the home comes out of the splash picture; sliding in, it would move the picture over itself. */
const dissolving: StackNavigationOptions = {
  cardStyleInterpolator: ({ current }) => ({ cardStyle: { opacity: current.progress } }),
};

export function Navigators() {
  return (
    <Stack.Navigator screenOptions={stackOptions} initialRouteName="Splash">
      <Stack.Screen name="Splash" component={Splash} />
      <Stack.Screen name="Login" getComponent={() => screens.Login} />
      <Stack.Screen name="DisplayContent" getComponent={() => screens.DisplayContent} options={dissolving} />
    </Stack.Navigator>
  );
}

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { registerRootComponent } from 'expo';
import { Text } from 'react-native';

const Stack = createStackNavigator();
const Hello = () => <Text testID="first screen">Hello</Text>;

/** An empty screen in the framework that every such app loads: what the app's start is measured against. */
registerRootComponent(() => (
  <NavigationContainer>
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="Hello" component={Hello} />
    </Stack.Navigator>
  </NavigationContainer>
));

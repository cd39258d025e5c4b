import { useEffect, useState } from 'react';
import { Keyboard, Platform } from 'react-native';

/** Whether the phone's keyboard is up. */
export function useKeyboard(): boolean {
  const [isUp, setUp] = useState(() => Keyboard.isVisible());
  useEffect(() => {
    // iPhones say so before it moves: the page then moves with it. Android says it afterwards only.
    const moment = Platform.OS === 'ios' ? 'Will' : 'Did';
    const subscriptions = [
      Keyboard.addListener(`keyboard${moment}Show`, () => setUp(true)),
      Keyboard.addListener(`keyboard${moment}Hide`, () => setUp(false)),
    ];
    return () => subscriptions.forEach((each) => each.remove());
  }, []);
  return isUp;
}

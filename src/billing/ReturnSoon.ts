import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { allAnswered } from '@/core/dialogs';

/**
 * Drawn once a payment is over: the owner has three seconds to read how it ended. Whoever leaves the screen
 * meanwhile, or has another one over it, isn't taken away from there.
 */
export function ReturnSoon({ onReturn }: { onReturn: () => void }) {
  useFocusEffect(
    useCallback(() => {
      const timer = setTimeout(() => void allAnswered().then(onReturn), 3000);
      return () => clearTimeout(timer);
    }, [onReturn]),
  );
  return null;
}

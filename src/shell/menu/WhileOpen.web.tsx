import { useDrawerStatus } from '@react-navigation/drawer';
import React from 'react';
import { onHardwareBack } from '@/platform/hardwareBack';
import { closeSideMenu } from '@/core/navigation/openRoute';

interface Props {
  children: React.ReactNode;
}

/** In a browser the keyboard and searches would find a closed menu beside the page: it is taken away once it has slid out. */
export function WhileOpen({ children }: Props) {
  const open = useDrawerStatus() === 'open';
  const [shown, setShown] = React.useState(open);
  React.useEffect(() => {
    const timer = setTimeout(() => setShown(open), open ? 0 : 300);
    return () => clearTimeout(timer);
  }, [open]);
  // On phones the drawer itself listens to the back button.
  React.useEffect(() => {
    if (!open) return undefined;
    return onHardwareBack(() => {
      closeSideMenu();
      return true;
    }, true);
  }, [open]);
  return open || shown ? children : null;
}

import { useDrawerStatus } from '@react-navigation/drawer';
import React from 'react';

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
  return open || shown ? children : null;
}

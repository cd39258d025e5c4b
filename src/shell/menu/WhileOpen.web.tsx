import { useDrawerStatus } from '@react-navigation/drawer';
import React from 'react';
import { focusedPlace, returnFocus } from '@/platform/focus';
import { onHardwareBack } from '@/platform/hardwareBack';
import { closeSideMenu } from '@/core/navigation/openRoute';

interface Props {
  children: React.ReactNode;
}

const look = { display: 'flex', flexDirection: 'column', flex: 1, minHeight: 0, outline: 'none' } as const;

/**
 * In a browser the keyboard and searches would find a closed menu beside the page: it is taken away once it has slid
 * out. Whoever opens it stands in it, and goes back to where they were.
 */
export function WhileOpen({ children }: Props) {
  const open = useDrawerStatus() === 'open';
  const [shown, setShown] = React.useState(open);
  const menu = React.useRef<HTMLElement>(null);
  React.useEffect(() => {
    const timer = setTimeout(() => setShown(open), open ? 0 : 300);
    return () => clearTimeout(timer);
  }, [open]);
  React.useLayoutEffect(() => {
    if (!open) return undefined;
    const before = focusedPlace();
    const opened = menu.current;
    opened?.focus({ preventScroll: true });
    return () => {
      // The page takes the focus again once it is drawn as the one in front. The place beside the menu is disabled by then.
      setTimeout(() => {
        const last = document.activeElement as HTMLElement | null;
        if (opened?.contains(last) || last?.matches(':disabled')) last?.blur();
        returnFocus(before);
      });
    };
  }, [open]);
  // On phones the drawer itself listens to the back button.
  React.useEffect(() => {
    if (!open) return undefined;
    return onHardwareBack(() => {
      closeSideMenu();
      return true;
    }, true);
  }, [open]);
  if (!open && !shown) return null;
  return (
    <nav ref={menu} aria-label="Side menu" tabIndex={-1} inert={!open} style={look}>
      {children}
    </nav>
  );
}

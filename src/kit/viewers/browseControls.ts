import type { RefObject } from 'react';
import type { HeaderProps } from '..';
import type { WebPage } from '../WebPage';

/** The header's arrows through the pages of the web that were seen. */
export const browseControls = (page: RefObject<WebPage | null>): HeaderProps['right'] => [
  { icon: 'left', label: 'Previous page', onPress: () => page.current?.goBack() },
  { icon: 'right', label: 'Next page', onPress: () => page.current?.goForward() },
];

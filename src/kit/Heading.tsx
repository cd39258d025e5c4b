import { AppText } from './AppText';

/** The title of a part of a page. */
export const Heading = ({ children }: { children: string }) => (
  <AppText kind="heading" accessibilityRole="header">
    {children}
  </AppText>
);

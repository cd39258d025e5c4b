import { Card, SwitchRow } from '@/kit';

interface Props {
  on: boolean;
  onToggle: () => void;
}

/** Under the second brand homeowners are known by their identity number, everybody else by what they type. */
export function HomeownerSwitch({ on, onToggle }: Props) {
  return (
    <Card>
      <SwitchRow label="Are you a Cendana Homeowner?" on={on} onChange={onToggle} />
    </Card>
  );
}

import { dialogsHere } from '@/core/dialogs';
import { openIfServed } from '@/core/helpers/webAddress';
import { isIOS } from '@/core/phone/phone';
import type { Id } from '@/core/records';

/** Asks for a navigation app, which then leads to the place. */
export async function locate(latitude?: Id, longitude?: Id): Promise<void> {
  const place = `${latitude ?? ''},${longitude ?? ''}`;
  const waze = `https://waze.com/ul?ll=${place}&navigate=yes`;
  const [map, address] = isIOS()
    ? ['Apple Map', `https://maps.apple.com/?daddr=${place}`]
    : ['Google Map', `google.navigation:q=${place}`];
  const choice = await dialogsHere().chooseFrom('Select a navigation app.', [map, 'Waze', 'Cancel'], isIOS() ? undefined : 2);
  if (choice < 2) openIfServed([address, waze][choice] ?? '');
}

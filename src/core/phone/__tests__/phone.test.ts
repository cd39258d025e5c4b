import { Dimensions } from 'react-native';
import { isTablet, systemCode } from '@/platform/device';
import { openAddress } from '@/platform/links';
import { currentDialog } from '../../dialogs';
import { openIfServed } from '../../helpers/webAddress';
import { callPhone, getBarHeight, isIphoneX } from '../phone';

jest.mock('@/platform/device', () => ({ systemCode: jest.fn(), isTablet: jest.fn(), statusBarHeight: jest.fn(() => 20) }));
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(() => Promise.resolve()) }));

test.each([
  ['IOS', 375, 812, false, true, 50],
  ['IOS', 390, 844, false, true, 47],
  ['IOS', 414, 896, false, true, 20],
  ['IOS', 375, 667, false, false, 20],
  ['IOS', 1194, 834, true, true, 20],
  ['IOS', 810, 1080, true, false, 20],
  ['AND', 390, 844, false, false, 0],
] as const)('%s %dx%d', (system, width, height, tablet, notched, bar) => {
  jest.mocked(systemCode).mockReturnValue(system);
  jest.mocked(isTablet).mockReturnValue(tablet);
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height, scale: 2, fontScale: 1 });
  expect([isIphoneX(), getBarHeight()]).toEqual([notched, bar]);
});

test('a call opens the dialler, and a device without one says so', async () => {
  jest.mocked(systemCode).mockReturnValue('AND');
  callPhone(undefined);
  callPhone('+60 3 1234');
  jest.mocked(systemCode).mockReturnValue('IOS');
  jest.mocked(openAddress).mockRejectedValueOnce(new Error('no dialler'));
  callPhone(999);
  expect(jest.mocked(openAddress).mock.calls.flat()).toEqual(['tel:+6031234', 'tel://999']);
  await Promise.resolve();
  expect(currentDialog()).toMatchObject({ message: 'This device has no phone to call with.' });
});

test.each(['*21*0123456789#', '%2A21%2A0123456789%23'])('%s sets up the phone: it is never dialled', (code) => {
  jest.mocked(openAddress).mockClear();
  callPhone(code);
  openIfServed(`tel:${code}`);
  expect(openAddress).not.toHaveBeenCalled();
});

import * as ImagePicker from 'expo-image-picker';
import { PermissionsAndroid, Platform, type Permission } from 'react-native';
import { currentDialog } from '../../dialogs';
import { takePhoto } from '../takePhoto';

jest.mock('expo-image-picker', () => ({ launchCameraAsync: jest.fn() }));

const { CAMERA } = PermissionsAndroid.PERMISSIONS;

test('before Android 10 who may use the camera but not the storage reads what to allow', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  Object.defineProperty(Platform, 'Version', { get: () => 28 });
  jest
    .spyOn(PermissionsAndroid, 'request')
    .mockImplementation(async (permission: Permission) => (permission === CAMERA ? 'granted' : 'never_ask_again'));
  jest.mocked(ImagePicker.launchCameraAsync).mockRejectedValue(new Error('User rejected permissions'));
  expect(await takePhoto({ from: 'camera' })).toBeUndefined();
  expect(currentDialog()).toMatchObject({ title: 'Gallery permission denied' });
});

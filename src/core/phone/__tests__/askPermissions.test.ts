import { askForCamera, askForPhotos } from '@/platform/permissions';
import { closeDialog, currentDialog } from '../../dialogs';
import { Global } from '../../Global';
import { checkPermissionsForCamera, checkPermissionsForGallery } from '../askPermissions';

jest.mock('@/platform/permissions', () => ({ askForCamera: jest.fn(), askForPhotos: jest.fn() }));

test.each([
  ['granted', true, undefined, undefined],
  ['denied', false, undefined, 'Gallery permission denied'],
  ['limited', false, undefined, 'Gallery permission denied'],
  ['blocked', false, 'Camera permission denied', 'Gallery permission denied'],
] as const)('%s', async (result, allowed, cameraAlert, galleryAlert) => {
  jest.mocked(askForCamera).mockResolvedValue(result);
  jest.mocked(askForPhotos).mockResolvedValue(result);
  const shown = () => {
    const dialog = currentDialog();
    if (dialog) closeDialog(dialog.key);
    return dialog?.title;
  };
  expect([await checkPermissionsForCamera(), Global.BLN_CAMERA, shown()]).toEqual([allowed, allowed, cameraAlert]);
  expect([await checkPermissionsForGallery(), Global.BLN_GALLERY, shown()]).toEqual([allowed, allowed, galleryAlert]);
});

import { Global } from '@/core/Global';
import { forgetOldForms, keepForm } from '@/core/keptForms';
import { newPhotoName } from '@/platform/fileNames';
import { enteredAtStart } from '@/defects/enteredAtStart';
import { deleteForgottenPhotos } from '../deleteForgottenPhotos';
import { giveUp, hasDraft, keepDraft, readDraft } from '../draftStore';
import { addIssue_Offline, type QueuedIssueData } from '../queue';

const mockPhotos = new Set<string>();
jest.mock('@/platform/photoFiles', () => ({
  photoNames: async () => [...mockPhotos],
  removePhoto: async (name: string) => void mockPhotos.delete(name),
}));

const take = () => {
  const name = newPhotoName('png');
  mockPhotos.add(name);
  return { image: `file:///LUMO/${name}` };
};
const settle = () => new Promise((resolve) => setImmediate(resolve));

beforeEach(() => jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] }));
afterEach(() => jest.useRealTimers());

test('photos leave the phone when nothing needs them any more; what is queued or in a draft stays, whoever took it', async () => {
  jest.setSystemTime(new Date(2024, 2, 1));
  const [queued, begun, forgotten] = [take(), take(), take()];
  Object.assign(Global, { USER_ID: 1, SIDEMENU_EMAIL: 'owner@example.com' });
  await addIssue_Offline({ ref_code: 'A', comment: '' } as QueuedIssueData, true, [queued.image]);
  keepDraft({ ...enteredAtStart(8), arrayImage: [begun] });
  Object.assign(Global, { USER_ID: 2, SIDEMENU_EMAIL: 'tenant@example.com' });
  keepForm('booking', { entered: { identity: take().image } });

  jest.setSystemTime(new Date(2024, 7, 1));
  forgetOldForms();
  const entered = { ...enteredAtStart(7), arrayImage: [queued, take(), { id: 3, image: 'https://x/1.jpg' }] };
  await deleteForgottenPhotos();
  expect(mockPhotos.size).toBe(3);
  expect(mockPhotos).not.toContain(forgotten.image.split('/').pop());

  // The camera was opened, and nothing came of it.
  keepDraft({ ...entered, arrayImage: [] });
  expect(hasDraft(7)).toBe(false);
  keepDraft(entered);
  expect(hasDraft(7)).toBe(true);
  Global.USER_ID = 1;
  expect(readDraft(enteredAtStart(7).draft)).toBeUndefined();
  expect(readDraft(entered.draft)).toEqual(entered);
  giveUp(entered);
  await settle();
  expect([readDraft(entered.draft), [...mockPhotos]]).toEqual([
    undefined,
    [queued, begun].map(({ image }) => image.split('/').pop()),
  ]);
});

/*
 * Follows pictures that another app has shared through handleShareIntent: a single one is uploaded
 * at once, several are put into the store to wait, and a failure is told in an overlay. The
 * platform's shared items are mocked, while the store and the navigation requests are real apart
 * from the calls replaced below. The flag passed to the handler says whether several pictures may
 * be taken.
 */
import { apiGroups } from '@/lib/rest/apiGroups';
import { layer } from '@/navigation/layer/commands';
import { navigation } from '@/navigation/navigation';
import { placeCopy } from '@/platform/copies';
import * as sharedItems from '@/platform/sharedItems';
import { getShouldOpenBulkUploadFromShare } from '@/state/linking/selectors';
import { createTestApp } from '@test/renderWithApp';
import { handleShareIntent } from './handleShareIntent';

// Replaces the whole module with mocks that return undefined until share gives two of them
// something to answer.
jest.mock('@/platform/sharedItems');
jest.mock('@/navigation/waitingRequests', () => ({
  ...jest.requireActual<object>('@/navigation/waitingRequests'),
  // Runs the request at once, so the tests don't depend on what covers the screen.
  whenUncovered: (request: () => void) => request(),
}));

const toPicture = (name: string) => ({ uri: `file:///${name}`, type: 'image/jpeg', name, size: 10 });

/**
 * Sets up what the next call of handleShareIntent finds. The copy honours the limit it is asked
 * for: of a.jpg and b.jpg, a limit of 1 yields a.jpg alone. The mock is returned so that a test
 * can make it fail.
 */
function share(...names: string[]) {
  jest.mocked(sharedItems.getSharedTypes).mockReturnValue(names.map(() => 'image/jpeg'));
  const copy = jest.mocked(sharedItems.copySharedPictures);
  copy.mockImplementation((limit) => Promise.resolve(names.slice(0, limit).map(toPicture)));
  return copy;
}

let app: Awaited<ReturnType<typeof createTestApp>>;
/**
 * Clearing mocks before each test wipes their calls but keeps these return values, so setting them
 * once is enough.
 */
const navigate = jest.spyOn(navigation, 'navigate').mockReturnValue();
const showOverlay = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
const upload = jest.spyOn(apiGroups.retailSync, 'uploadAttachmentPayload');

beforeEach(async () => {
  jest.clearAllMocks();
  app = await createTestApp();
  // Has to be set anew each time, because the last test makes the upload fail.
  upload.mockResolvedValue({ id: 'file' });
});

test('one picture is uploaded at once, under the list, and leaves no copy', async () => {
  // Creates a real file, so that its removal after the upload can be seen.
  const copy = placeCopy('a.jpg');
  copy.create();
  share(copy.name);
  await handleShareIntent(true);
  expect(navigate).toHaveBeenCalledWith('MagicImports', { allowFiltering: false, showAddButton: false });
  expect(upload).toHaveBeenCalledTimes(1);
  expect(sharedItems.clearSharedItems).toHaveBeenCalled();
  expect(copy.exists).toBe(false);
  expect(showOverlay).not.toHaveBeenCalled();
});

test('several wait for the person, unless only one may be taken', async () => {
  share('a.jpg', 'b.jpg');
  await handleShareIntent(true);
  expect(getShouldOpenBulkUploadFromShare(app.store.getState())?.files).toHaveLength(2);
  expect(upload).not.toHaveBeenCalled();

  // A new app starts with an empty store, while the mocks still offer the same two pictures. No
  // upload had happened before, so the single call counted below belongs to this second run.
  app = await createTestApp();
  await handleShareIntent(false);
  expect(upload).toHaveBeenCalledTimes(1);
});

test('a picture that is lost on its way or can’t be read is told, and not found again', async () => {
  share('a.jpg');
  upload.mockRejectedValue(new Error('Offline'));
  await handleShareIntent(true);
  expect(showOverlay).toHaveBeenCalledTimes(1);

  // This time the reading fails, before there is a picture to upload. The counts below run on from
  // the first half, so 2 means one overlay and one clearing for each failure.
  share('a.jpg').mockRejectedValue(new Error('No such file'));
  await handleShareIntent(true);
  expect(showOverlay).toHaveBeenCalledTimes(2);
  expect(sharedItems.clearSharedItems).toHaveBeenCalledTimes(2);
});

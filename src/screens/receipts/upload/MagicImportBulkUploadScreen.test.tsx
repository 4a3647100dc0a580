/*
 * Exercises the bulk upload screen through its buttons, with the GraphQL answers and the
 * attachment upload replaced. The tests follow a picture through success, a failed start, a
 * refusal and a screen closed midway. They check which requests were sent as well as what is
 * shown, because reusing jobs and not resending pictures can't be seen on the screen.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { APIError } from '@/lib/errors/errors';
import { apiGroups } from '@/lib/rest/apiGroups';
import { placeCopy } from '@/platform/copies';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { answer, renderWithApp } from '@test/renderWithApp';
import { CREATE_BULK_RETAIL_SYNC_MUTATION, START_RETAIL_SYNC_MUTATION } from '../documents';
import { MagicImportBulkUploadScreen } from './MagicImportBulkUploadScreen';

/**
 * The default size of 1000 passes the size check, while the 11,000,000 given to huge.jpg makes it
 * "refused" before anything is sent.
 */
const toFile = (name: string, size = 1000) => ({ name, size, type: 'image/jpeg', uri: `file:///${name}` });

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('what fails stays with its job, and the screen closes when all have arrived', async () => {
  // The spy replaces only the sending of the picture, so its call count tells how many pictures
  // were sent, apart from how often a job was started.
  const send = jest.spyOn(apiGroups.retailSync, 'uploadAttachmentPayload').mockResolvedValue({ id: 'file' });
  const isBusy = { message: 'The server is busy.' };
  // A real copy is made for a.jpg so that the end of the test can tell when the hook deletes it.
  const copy = placeCopy('a.jpg');
  copy.create();
  const { close, requestsOf, setAnswer, unmount } = await renderWithApp(
    <MagicImportBulkUploadScreen
      entryPoint="gallery"
      files={[toFile('a.jpg'), toFile('b.jpg'), toFile('huge.jpg', 11_000_000)]}
    />,
    {
      answers: [
        answer(CREATE_BULK_RETAIL_SYNC_MUTATION, ({ input }) => ({
          createBulkRetailSync: {
            errors: null,
            retailSyncs: Array.from({ length: input.count }, (_, index) => ({ id: `job-${index}` })),
          },
        })),
        answer(START_RETAIL_SYNC_MUTATION, ({ syncId }) => ({
          startRetailSync: { retailSync: { id: syncId }, errors: syncId === 'job-1' ? isBusy : null },
        })),
      ],
    },
  );

  // Three files were given, but the one that is too large isn't counted, hence 2.
  await press('Upload 2 receipts');
  expect(await screen.findByText(isBusy.message)).toBeOnTheScreen();
  // The refused picture keeps the screen open, as it can never become "done". It has to be removed
  // before the others can close the screen.
  await press('Remove receipt 3');
  expect(close).not.toHaveBeenCalled();

  // From here on job-1 can be started too, so the second try differs from the first only in the
  // server's answer.
  setAnswer(
    answer(START_RETAIL_SYNC_MUTATION, ({ syncId }) => ({
      startRetailSync: { retailSync: { id: syncId }, errors: null },
    })),
  );
  await press('Try again');
  await waitFor(() => expect(close).toHaveBeenCalledWith('dismissModal'));
  expect(requestsOf(CREATE_BULK_RETAIL_SYNC_MUTATION)).toEqual([{ input: { count: 2 } }]);
  // job-0 is started once and job-1 twice. The retry sends b.jpg to the job it already has, which
  // is also why a single create request with a count of 2 was enough.
  expect(requestsOf(START_RETAIL_SYNC_MUTATION).map(({ syncId }) => syncId)).toEqual(['job-0', 'job-1', 'job-1']);
  // The picture had arrived with the first try.
  expect(send).toHaveBeenCalledTimes(2);

  // Closing alone doesn't delete the copy, since close is a mock here and the screen stays
  // mounted. Unmounting is what deletes it.
  expect(copy.exists).toBe(true);
  await unmount();
  expect(copy.exists).toBe(false);
});

test('a picture that the server refuses is not sent again', async () => {
  // Status 400 is what isRefusedPicture looks for, so the tile becomes "refused" rather than
  // "failed".
  const refusal = new APIError({ status: 400, data: { detail: 'This file is not a picture.' } });
  jest.spyOn(apiGroups.retailSync, 'uploadAttachmentPayload').mockRejectedValue(refusal);
  const created = { createBulkRetailSync: { errors: null, retailSyncs: [{ id: 'job-0' }] } };
  const { close } = await renderWithApp(
    <MagicImportBulkUploadScreen entryPoint="gallery" files={[toFile('a.jpg')]} />,
    { answers: [answer(CREATE_BULK_RETAIL_SYNC_MUTATION, created)] },
  );
  await press('Upload 1 receipt');
  expect(await screen.findByText('This file is not a picture.')).toBeOnTheScreen();
  // With nothing left to send, the main button reads "Done". The screen doesn't close by itself,
  // because its only picture was not uploaded.
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
  await press('Done');
  expect(close).toHaveBeenCalledWith('dismissModal');
});

// The first failure is a plain refusal, so the title counts the receipts. The second has no status
// and its outcome is unknown, so the title says that instead.
test.each([
  [new APIError({ status: 400, data: { detail: 'This file is not a picture.' } }), '1 receipt not uploaded'],
  [new APIError(), OUTCOME_UNKNOWN_MESSAGE],
])('what fails after the screen was closed is told all the same: %s', async (failure, title) => {
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  // The upload stays pending until the test rejects it, which guarantees that the screen is gone
  // before the failure arrives.
  const upload = Promise.withResolvers<{ id: string }>();
  jest.spyOn(apiGroups.retailSync, 'uploadAttachmentPayload').mockReturnValue(upload.promise);
  const created = { createBulkRetailSync: { errors: null, retailSyncs: [{ id: 'job-0' }] } };
  const { unmount } = await renderWithApp(
    <MagicImportBulkUploadScreen entryPoint="gallery" files={[toFile('a.jpg')]} />,
    { answers: [answer(CREATE_BULK_RETAIL_SYNC_MUTATION, created)] },
  );
  await press('Upload 1 receipt');
  await unmount();
  upload.reject(failure);
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe(title));
});

/*
 * Checks that uploading the same file object twice continues the first attempt instead of creating
 * a second receipt. Failures are placed at two different steps, and the request counts show where
 * each try resumed.
 */
import { APIError, NetworkError } from '@/lib/errors/errors';
import { apiGroups } from '@/lib/rest/apiGroups';
import { answer, createTestApp } from '@test/renderWithApp';
import { CREATE_RETAIL_SYNC_MUTATION, START_RETAIL_SYNC_MUTATION } from './documents';
import { uploadMagicImportAttachment } from './uploadReceipt';

const PHOTO = { name: 'photo.jpeg', size: 1000, type: 'image/jpeg', uri: 'file:///photo.jpeg' };

test('a photo whose upload is tried again belongs to the same receipt', async () => {
  // Only the first call fails, with an error that is repeated within the same try, so the picture
  // arrives on the second call.
  const send = jest.spyOn(apiGroups.retailSync, 'uploadAttachmentPayload').mockRejectedValueOnce(new APIError());
  send.mockResolvedValue({ id: 'file' });
  const { requestsOf, setAnswer } = await createTestApp({
    answers: [
      answer(CREATE_RETAIL_SYNC_MUTATION, { createRetailSync: { retailSync: { id: 'job' }, errors: null } }),
      answer(START_RETAIL_SYNC_MUTATION, new NetworkError()),
    ],
  });
  await expect(uploadMagicImportAttachment(PHOTO)).rejects.toThrow(NetworkError);
  setAnswer(answer(START_RETAIL_SYNC_MUTATION, { startRetailSync: { errors: null } }));
  expect(await uploadMagicImportAttachment(PHOTO)).toBe('job');
  expect(requestsOf(CREATE_RETAIL_SYNC_MUTATION)).toHaveLength(1);
  // The first try starts the job twice, as a lost request is repeated once, and the second try
  // starts it once more: 2 + 1 = 3. The picture isn't sent again, so its count stays at 2.
  expect(requestsOf(START_RETAIL_SYNC_MUTATION)).toEqual(Array(3).fill({ syncId: 'job' }));
  expect(send).toHaveBeenCalledTimes(2);
});

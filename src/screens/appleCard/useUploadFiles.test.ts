/*
 * Checks, with a mocked post, that the local copy of a statement outlives a refused upload and is
 * deleted after an accepted one.
 */
import { act, renderHook } from '@testing-library/react-native';
import { api } from '@/lib/rest/api';
import { placeCopy } from '@/platform/copies';
import { useUploadFiles } from './useUploadFiles';

test('a statement stays on the phone until the server has it', async () => {
  const post = jest.spyOn(api, 'post').mockRejectedValueOnce(new Error('Refused')).mockResolvedValueOnce({});
  const statement = placeCopy('Card.csv');
  statement.create();
  const answers = { onSuccess: jest.fn(), onError: jest.fn() };
  const { result } = await renderHook(() => useUploadFiles({ toPath: 'statements/', ...answers }));

  // The first pass meets the rejected post, the second the resolved one.
  for (const isLeft of [true, false]) {
    await act(() => result.current.uploadFiles([{ filepath: statement.uri }]));
    expect(statement.exists).toBe(isLeft);
  }
  // One call for each pass, so a refusal isn't repeated within an upload.
  expect(post).toHaveBeenCalledTimes(2);
  expect(answers.onSuccess).toHaveBeenCalledTimes(1);
});

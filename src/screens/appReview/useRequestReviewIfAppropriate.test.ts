import { act, renderHook, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { isStoreReviewAvailable, requestStoreReview } from '@/platform/storeReview';
import {
  GetCanRequestReviewDocument,
  Mobile_DidRequestReviewMutationDocument as DID_REQUEST,
} from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { RequestReviewTrigger, useRequestReviewIfAppropriate } from './useRequestReviewIfAppropriate';

jest.mock('@/platform/storeReview', () => ({ isStoreReviewAvailable: jest.fn(), requestStoreReview: jest.fn() }));

async function requestTwice({ isAllowed = true, hasStore = true, recordingFails = false }) {
  jest.mocked(isStoreReviewAvailable).mockResolvedValue(hasStore);
  jest.mocked(requestStoreReview).mockResolvedValue();
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const app = await createTestApp({
    answers: [
      answer(GetCanRequestReviewDocument, { me: { canRequestAppStoreReview: isAllowed } }),
      answer(DID_REQUEST, recordingFails ? new Error('Down') : {}),
    ],
  });
  const { result } = await renderHook(() => useRequestReviewIfAppropriate(RequestReviewTrigger.Dashboard), {
    wrapper: app.wrapper,
  });
  await waitFor(() => expect(app.client.readQuery({ query: GetCanRequestReviewDocument })).not.toBeNull());
  await act(() => Promise.all([result.current(), result.current()]));
  return { alert, recorded: app.requestsOf(DID_REQUEST).length };
}

test('asks once, after telling the server, and "Yes" opens the store’s review', async () => {
  const { alert, recorded } = await requestTwice({});
  expect(recorded).toBe(1);
  expect(alert).toHaveBeenCalledTimes(1);

  alert.mock.calls[0]?.[2]?.find(({ text }) => text === 'Yes')?.onPress?.();
  expect(requestStoreReview).toHaveBeenCalled();
});

test.each([
  [{ isAllowed: false }, 0],
  [{ hasStore: false }, 0],
  [{ recordingFails: true }, 1],
])('does not ask when %j', async (conditions, expectedRecords) => {
  const { alert, recorded } = await requestTwice(conditions);
  expect(recorded).toBe(expectedRecords);
  expect(alert).not.toHaveBeenCalled();
});

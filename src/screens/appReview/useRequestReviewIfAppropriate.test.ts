/*
 * Tests the review prompt with a mocked store module and prepared server answers. One helper sets
 * the conditions, mounts the hook and calls its function twice at once. It hands back the alert
 * spy, a way to press a button, the number of recorded requests and the screens opened, which the
 * tests then compare.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { register } from '@/navigation/routeRegistry';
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
  // The hook returns early until its query has data, so calling sooner would make every case look
  // like a refusal.
  await waitFor(() => expect(app.client.readQuery({ query: GetCanRequestReviewDocument })).not.toBeNull());
  // Both calls start before either has finished, so the second one meets the guard against
  // parallel requests.
  await act(() => Promise.all([result.current(), result.current()]));
  const press = (answered: string) => alert.mock.calls[0]?.[2]?.find(({ text }) => text === answered)?.onPress?.();
  return { alert, press, recorded: app.requestsOf(DID_REQUEST).length, opened: app.opened };
}

test('asks once, after telling the server: "Yes" opens the store’s review, and "No" a form for feedback', async () => {
  register({ routeName: 'ContactSupportScreen' });
  const { alert, press, recorded, opened } = await requestTwice({});
  expect(recorded).toBe(1);
  expect(alert).toHaveBeenCalledTimes(1);

  press('Yes');
  expect(requestStoreReview).toHaveBeenCalled();
  press('No');
  expect(opened).toMatchObject([
    { as: 'modal', routeName: 'ContactSupportScreen', props: { initialValues: { tags: ['app-review-request'] } } },
  ]);
});

// The first two conditions stop before the mutation, so nothing is recorded. In the third the
// mutation is sent and counted, but its failure comes before the alert.
test.each([
  [{ isAllowed: false }, 0],
  [{ hasStore: false }, 0],
  [{ recordingFails: true }, 1],
])('does not ask when %j', async (conditions, expectedRecords) => {
  const { alert, recorded } = await requestTwice(conditions);
  expect(recorded).toBe(expectedRecords);
  expect(alert).not.toHaveBeenCalled();
});

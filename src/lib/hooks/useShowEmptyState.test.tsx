/*
 * Checks when the hook asks for placeholder data, by reading it once while the mocked account
 * query is pending and once after the answer. Each case seeds the store, whose `hasAddedAccounts`
 * is read at the end: accounts that were found are remembered there, and an answer of none leaves
 * it undefined.
 */
import { MockedProvider } from '@apollo/client/testing/react';
import { passTime } from '@test/passTime';
import { renderHook } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { mockAnswer } from '@common/mocks/answerDocument';
import { createTestStore } from '@test/createTestStore';

import { GET_HAS_ACCOUNTS } from './useHasAccounts';
import { useShowEmptyState } from './useShowEmptyState';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// In the last row the store already remembers accounts, so an answer of false neither shows the
// placeholder nor clears the memory.
test.each([
  { hasAccounts: false, state: {}, shows: [false, true], remembered: undefined },
  { hasAccounts: true, state: {}, shows: [false, false], remembered: true },
  { hasAccounts: true, state: { employee: { forceEmptyState: true } }, shows: [true, true], remembered: true },
  { hasAccounts: false, state: { accounts: { hasAddedAccounts: true } }, shows: [false, false], remembered: true },
])(
  'with the answer $hasAccounts and $state it shows $shows before and after',
  async ({ hasAccounts, state, shows, remembered }) => {
    const store = createTestStore(state);
    // The 10 ms keep the answer out of the first reading, and the 50 ms passed later let it in.
    const mocks = [{ ...mockAnswer(GET_HAS_ACCOUNTS, { hasAccounts }), delay: 10 }];
    const { result } = await renderHook(useShowEmptyState, {
      wrapper: ({ children }) => (
        <Provider store={store}>
          <MockedProvider mocks={mocks}>{children}</MockedProvider>
        </Provider>
      ),
    });

    const [before] = result.current;
    await passTime(50);

    expect([before, result.current[0]]).toEqual(shows);
    expect(store.getState().accounts.hasAddedAccounts).toBe(remembered);
  },
);

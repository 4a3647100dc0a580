/*
 * Runs the hook that reads one household switch against a test app with prepared answers. One test
 * reads two different switches side by side and writes one of them, first with a refused update
 * and then with one that stays open. The other lets the query itself fail.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { uniq } from 'es-toolkit';
import { answer, createTestApp, never } from '@test/renderWithApp';
import {
  Common_GetHouseholdPreferencesDocument as PREFERENCES,
  Common_UpdateHouseholdPreferencesDocument as UPDATE,
} from '@common/generated/graphql';
import { useHouseholdPreference } from './useHouseholdPreference';
import { useHouseholdPreferences } from './useHouseholdPreferences';

const householdPreferences = { id: '1', aiAssistantEnabled: true, pendingTransactionsCanBeEdited: false };

test('a switch shows before the server has answered, is undone if refused, and draws only those who read it', async () => {
  const { wrapper, setAnswer } = await createTestApp({
    answers: [answer(PREFERENCES, { householdPreferences }), answer(UPDATE, new Error('Down'))],
  });
  // Each render pushes the value it read, so the length of the array counts the renders of this
  // reader.
  const seen: unknown[] = [];
  const other = await renderHook(() => seen.push(useHouseholdPreference('aiAssistantEnabled')), { wrapper });
  const { result } = await renderHook(
    () => ({ isOn: useHouseholdPreference('pendingTransactionsCanBeEdited'), ...useHouseholdPreferences() }),
    { wrapper },
  );
  await waitFor(() => expect(result.current.isOn).toBe(false));
  await waitFor(() => expect(seen.at(-1)).toBe(true));
  // Taken once both readers have loaded, so any later render of the other one would make the array
  // longer than this.
  const drawn = seen.length;

  const update = () => result.current.updateHouseholdPreferences({ pendingTransactionsCanBeEdited: true });
  await act(() => expect(update()).rejects.toThrow('Down'));
  await waitFor(() => expect(result.current.isOn).toBe(false));

  // With an answer that never comes, the true expected below can only be the optimistic value.
  setAnswer(answer(UPDATE, never));
  await act(() => void update());
  await waitFor(() => expect(result.current.isOn).toBe(true));
  // Neither the refused nor the running update has rendered the reader of the other switch again.
  expect(seen).toHaveLength(drawn);
  await other.unmount();
});

test('it tells loading from failed', async () => {
  const { wrapper } = await createTestApp({ answers: [answer(PREFERENCES, new Error('Down'))] });
  const seen: unknown[] = [];
  await renderHook(() => seen.push(useHouseholdPreference('aiAssistantEnabled')), { wrapper });
  // Repeated renders with the same value are dropped, which leaves the order: undefined while
  // loading, then null after the failure.
  await waitFor(() => expect(uniq(seen)).toEqual([undefined, null]));
});

/*
 * Checks that a value read from the cache is fetched anew once a change to its topic is announced.
 * Each row pairs a topic with its feature's root duties, the hook that reads the fact, and the
 * server's answers before and after. The duties are mounted first and the reader next, under one
 * wrapper, so both work on the same app.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { announceChanges } from '@/lib/graphQl/changes';
import { GET_HAS_ACCOUNTS, useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { accounts } from '@/screens/accounts/feature';
import { savingsGoals } from '@/screens/savingsGoals/feature';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { Common_LegacyGoalsMigrationQueryDocument as MIGRATION_QUERY } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';

const FLAGS = { 'feat-goals-v3-web_mobile': 'on' };

test.each([
  {
    topic: 'accounts' as const,
    duties: accounts.rootDuties,
    useFact: () => useHasAccounts().hasAccounts,
    before: [false, answer(GET_HAS_ACCOUNTS, { hasAccounts: false })] as const,
    after: [true, answer(GET_HAS_ACCOUNTS, { hasAccounts: true })] as const,
  },
  {
    topic: 'goals' as const,
    duties: savingsGoals.rootDuties,
    useFact: () => useSavingsGoalsFeatureStatus().status,
    before: [
      'on-not-migrated',
      answer(MIGRATION_QUERY, { migratedToSavingsGoals: false, legacyGoalsMigrationData: [{}] }),
    ] as const,
    after: ['on', answer(MIGRATION_QUERY, { migratedToSavingsGoals: true })] as const,
  },
])('what screens read from the cache follows a change of $topic that somebody made elsewhere', async (row) => {
  const { wrapper, setAnswer } = await createTestApp({ answers: [row.before[1]], flags: FLAGS });
  // A row's list of duties never changes, so the hooks keep their order from render to render.
  await renderHook(() => row.duties.forEach((useDuty) => useDuty()), { wrapper });
  const { result } = await renderHook<unknown, void>(row.useFact, { wrapper });
  await waitFor(() => expect(result.current).toBe(row.before[0]));

  // The answer is swapped before the announcement, or a refetch could still get the old one.
  setAnswer(row.after[1]);
  await act(() => announceChanges(row.topic));
  await waitFor(() => expect(result.current).toBe(row.after[0]));
});

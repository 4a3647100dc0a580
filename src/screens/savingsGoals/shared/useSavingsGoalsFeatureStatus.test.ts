/*
 * Runs the hook inside a test app with chosen flags and a canned answer to the migration query,
 * then checks the status it settles on. The table covers the settled statuses, and the last test
 * covers a failing query under fake timers.
 */
import { passTime } from '@test/passTime';
import { renderHook, waitFor } from '@testing-library/react-native';
import { Common_LegacyGoalsMigrationQueryDocument as MIGRATION_QUERY } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { useSavingsGoalsFeatureStatus } from './useSavingsGoalsFeatureStatus';

/**
 * Growth rates are on in each row, so `isGrowthRatesEnabled` can only differ from its flag through
 * the status.
 */
const ON = { 'feat-goals-v3-web_mobile': 'on', 'feat-savings-goals-growth-rates': 'on' };

// The last test switches to fake timers, which would otherwise stay in place for whatever runs
// next.
afterEach(() => jest.useRealTimers());

// The second row has not migrated but has no earlier goals either, and still counts as "on".
test.each([
  // status, flags, migrated, earlier goals
  ['on', ON, true, [{}]],
  ['on', ON, false, []],
  ['on-not-migrated', ON, false, [{}]],
  ['requires-migration', { ...ON, 'feat-savings-goals-require-migration': 'on' }, false, [{}]],
  ['off', { ...ON, 'feat-goals-v3-web_mobile': 'off' }, true, []],
])(
  'is %s with %j, migrated %s and the earlier goals %j',
  async (status, flags, migratedToSavingsGoals, legacyGoalsMigrationData) => {
    const answers = [answer(MIGRATION_QUERY, { migratedToSavingsGoals, legacyGoalsMigrationData })];
    const { wrapper } = await createTestApp({ flags, answers });
    const { result } = await renderHook(useSavingsGoalsFeatureStatus, { wrapper });

    await waitFor(() => expect(result.current.status).toBe(status));
    expect(result.current).toMatchObject({ isGrowthRatesFlagOn: true, isGrowthRatesEnabled: status === 'on' });
  },
);

test('a failed first answer is no answer: it stays loading and keeps asking', async () => {
  const app = await createTestApp({ flags: ON, answers: [answer(MIGRATION_QUERY, () => new Error('Down'))] });
  jest.useFakeTimers();
  const { result } = await renderHook(useSavingsGoalsFeatureStatus, { wrapper: app.wrapper });

  await passTime(100);
  await passTime(2100);
  expect(app.requestsOf(MIGRATION_QUERY)).toHaveLength(2);
  expect(result.current.status).toBe('loading');

  // Nothing calls `refetch` here: the hook's own next attempt has to pick up the new answer.
  app.setAnswer(answer(MIGRATION_QUERY, { migratedToSavingsGoals: true }));
  await passTime(4100);
  expect(result.current.status).toBe('on');
});

/*
 * Takes the goal off a split by way of the form, once for a rule and once for a transaction. The
 * goal picker isn't operated: the test calls the `onSave` that the form handed to it, then saves
 * the form. What matters is that the goal comes back as an explicit null.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { SplitAmountType } from '@common/generated/graphql';
import { GET_SAVINGS_GOALS, LEGACY_GOALS_MIGRATION_QUERY } from '@/screens/savingsGoals/shared/documents';
import { answer, renderWithApp } from '@test/renderWithApp';
import { AddTransactionSplitScreen } from './AddTransactionSplitScreen';
import type { Split } from './splitValues';

test.each([true, false])("a part's goal can be taken away; of a rule: %s", async (isRuleSplit) => {
  // Has a merchant and a category, so that it passes the stricter schema of a transaction's split
  // as well.
  const before: Split = { amount: 5, merchantName: 'Bakery', categoryId: 'food', savingsGoalId: 'trip' };
  const onSave = jest.fn<void, [Split]>();
  const { opened } = await renderWithApp(
    <AddTransactionSplitScreen
      amountType={SplitAmountType.ABSOLUTE}
      amountLeftToSplit={0}
      isRuleSplit={isRuleSplit}
      editData={before}
      onSave={onSave}
    />,
    {
      flags: { 'feat-goals-v3-web_mobile': 'on' },
      answers: [
        answer(GET_SAVINGS_GOALS, { savingsGoals: [{ id: 'trip', name: 'Trip' }] }),
        answer(LEGACY_GOALS_MIGRATION_QUERY, { legacyGoalsMigrationData: [], migratedToSavingsGoals: true }),
      ],
    },
  );
  await userEvent.press(await screen.findByRole('button', { name: /Link to goal/ }));
  // The first screen opened is the one behind "Link to goal"; its props hold the form's callback.
  const { onSave: choose } = opened[0]?.props as { onSave: (choice: object) => void };
  await act(() => choose({ goalId: '', accountId: '' }));
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  // Submitting validates asynchronously, so the callback comes some time after the press. If the
  // result simply lacked the goal, the spread below would bring "trip" back.
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  // The forms lay what comes back over what was there.
  expect({ ...before, ...onSave.mock.lastCall?.[0] }).toMatchObject({ amount: 5, savingsGoalId: null });
});

/*
 * Tests the small parts that show or change an amount or a bucket: when an edit is sent, what
 * stays on screen if that fails, and which words explain a total. The parts run inside the app's
 * wrapper with prepared answers, and `requestsOf` tells what was really sent. Alerts are mocked,
 * so a failure can be counted.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { showAlert } from '@/platform/alert';
import { NetworkError } from '@/lib/errors/errors';
import {
  BudgetVariability,
  CategoryGroupType,
  Common_CreateOrUpdateGoalV2PlannedContributionMutationDocument as PLAN,
  Common_UpdateCategoryBudgetVariabilityDocument as UPDATE_VARIABILITY,
} from '@common/generated/graphql';
import { passTime } from '@test/passTime';
import { answer, renderWithApp } from '@test/renderWithApp';
import { useUpdateGoalV2PlannedContribution } from '../list/useUpdateGoalV2PlannedContribution';
import { BudgetAmountInput } from './BudgetAmountInput';
import { BudgetOverviewProgressBar } from './BudgetOverviewProgressBar';
import { OnboardingBudgetVariabilityButton } from './OnboardingBudgetVariabilityButton';
import { OverPlan } from './OverPlan';

jest.mock('@/platform/alert');
// The mock is shared by the whole module. Without this, alerts of an earlier test would count in
// the next one.
beforeEach(() => jest.mocked(showAlert).mockClear());
// The test of the taps turns on fake timers, which would otherwise stay on for the tests after it.
afterEach(() => jest.useRealTimers());

test('an amount that is edited in place is saved once, and an unchanged one never', async () => {
  const save = jest.fn(() => Promise.resolve());
  const { rerender } = await renderWithApp(
    <BudgetAmountInput title="Boat" budgetAmount={300} onChangeBudgetAmount={save} />,
  );
  const input = screen.getByLabelText('Boat, planned');
  // Typing alone saves nothing. It is leaving the field that does, so each entry ends with a blur.
  const enter = async (text: string) => {
    await fireEvent.changeText(input, text);
    await fireEvent(input, 'blur', {});
  };

  // This equals the stored 300, so nothing is to be saved.
  await enter('$300');
  // What was typed is gone, so leaving the field again doesn't save it over a newer amount.
  await rerender(<BudgetAmountInput title="Boat" budgetAmount={400} onChangeBudgetAmount={save} />);
  await fireEvent(input, 'blur', {});
  expect(save).not.toHaveBeenCalled();
  expect(input).toHaveDisplayValue('$400');

  // An emptied field counts as 0. The list of calls also proves that it was saved just once.
  await enter('');
  expect(save.mock.calls).toEqual([[0]]);
});

test('an amount whose answer was lost stays in its field, and is sent again when that closes', async () => {
  const setIsSaving = jest.fn();
  function Boat() {
    const plan = useUpdateGoalV2PlannedContribution();
    return (
      <BudgetAmountInput
        title="Boat"
        budgetAmount={300}
        onChangeBudgetAmount={(amount) => plan('2026-05-01', 'boat', amount)}
        setSavingEditedAmount={setIsSaving}
      />
    );
  }
  // The first request fails as if the connection broke, so nobody can tell whether the amount was
  // stored.
  const { setAnswer, requestsOf, unmount } = await renderWithApp(<Boat />, {
    answers: [answer(PLAN, new NetworkError())],
  });
  const input = screen.getByLabelText('Boat, planned');
  await fireEvent.changeText(input, '$250');
  await fireEvent(input, 'blur', {});
  // One attempt reports true when it starts and false when it ends, even if it failed.
  await waitFor(() => expect(setIsSaving.mock.calls).toEqual([[true], [false]]));
  expect(showAlert).toHaveBeenCalledTimes(1);
  expect(input).toHaveDisplayValue('$250');

  // The answer must change before the unmount, since it is the unmount that sends the amount
  // again.
  setAnswer(answer(PLAN, {}));
  await unmount();
  // Two attempts with two reports each make four calls.
  await waitFor(() => expect(setIsSaving).toHaveBeenCalledTimes(4));
  expect(requestsOf(PLAN)).toHaveLength(2);
});

// A line appears only if the amount shown hides something. Income at -406 shows as $0, so "$406
// over" explains it, and -50.2 is rounded to $50. An expense at -24 shows its own minus and needs
// no line.
test.each([
  // left, type, what stands below the amount
  [-406, 'income', '$406 over'],
  [-50.2, 'savings', '$50 over'],
  [120, 'savings', null],
  [-24, 'expense', null],
] as const)('%d left of %s', async (available, type, text) => {
  await renderWithApp(<OverPlan available={available} type={type} />);
  if (text) expect(screen.getByText(text)).toBeOnTheScreen();
  else expect(screen.queryByText(/over|remaining/)).toBeNull();
});

test('the last of several taps on a bucket is saved, and makes way for the stored one when that fails', async () => {
  const onSave = jest.fn<void, [Promise<boolean>]>();
  const { requestsOf } = await renderWithApp(
    <OnboardingBudgetVariabilityButton
      id="pets"
      title="Pets"
      initialBudgetVariability={BudgetVariability.FIXED}
      onSave={onSave}
    />,
    { answers: [answer(UPDATE_VARIABILITY, { updateCategory: null })] },
  );
  // Fake timers start after the render, so only the wait that follows the taps depends on them.
  jest.useFakeTimers();
  const tap = () => fireEvent.press(screen.getByRole('button'));

  // Three taps go once round the buckets and end at Fixed again. That is what is stored, so no
  // request follows.
  await tap();
  await tap();
  await tap();
  await passTime(600);
  expect(requestsOf(UPDATE_VARIABILITY)).toEqual([]);

  // Two more taps from Fixed lead to Non-Monthly, which shows before anything is sent.
  await tap();
  await tap();
  expect(screen.getByRole('button')).toHaveTextContent('Non-Monthly');
  await passTime(600);
  // Lets the refused answer, which comes as a promise, reach the button before the checks.
  await act(() => Promise.resolve());
  expect(requestsOf(UPDATE_VARIABILITY)).toEqual([{ input: { id: 'pets', budgetVariability: 'non_monthly' } }]);
  expect(screen.getByRole('button')).toHaveTextContent('Fixed');
  expect(showAlert).toHaveBeenCalledTimes(1);
  // `onSave` is handed a promise of the outcome, which gives false when the save was refused.
  expect(await onSave.mock.lastCall?.[0]).toBe(false);
});

test.each([
  [720, '$720 came from earlier months'],
  [-50, '$50 was overspent in earlier months'],
])(
  'a total with %d from earlier months says so, since planned and spent don’t come to what is left',
  async (rollover, words) => {
    // With 720 carried over, 4009 remain of 3289 planned though nothing was spent. With -50 it is
    // 3239.
    const amounts = { budgeted: 3289, actual: 0, remaining: 3289 + rollover, rollover };
    await renderWithApp(<BudgetOverviewProgressBar type={CategoryGroupType.EXPENSE} title="Expenses" {...amounts} />);
    expect(screen.getByText(words)).toBeOnTheScreen();
  },
);

import { act, fireEvent, screen } from '@testing-library/react-native';
import { showAlert } from '@/platform/alert';
import {
  BudgetVariability,
  Common_UpdateCategoryBudgetVariabilityDocument as UPDATE_VARIABILITY,
} from '@common/generated/graphql';
import { passTime } from '@test/passTime';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BudgetAmountInput } from './BudgetAmountInput';
import { OnboardingBudgetVariabilityButton } from './OnboardingBudgetVariabilityButton';
import { OverPlan } from './OverPlan';

jest.mock('@/platform/alert');
afterEach(() => jest.useRealTimers());

test('an amount that is edited in place is saved once, and an unchanged one never', async () => {
  const save = jest.fn(() => Promise.resolve());
  const { rerender } = await renderWithApp(
    <BudgetAmountInput title="Boat" budgetAmount={300} onChangeBudgetAmount={save} />,
  );
  const input = screen.getByLabelText('Boat, planned');
  const enter = async (text: string) => {
    await fireEvent.changeText(input, text);
    await fireEvent(input, 'blur', {});
  };

  await enter('$300');
  // What was typed is gone, so leaving the field again doesn't save it over a newer amount.
  await rerender(<BudgetAmountInput title="Boat" budgetAmount={400} onChangeBudgetAmount={save} />);
  await fireEvent(input, 'blur', {});
  expect(save).not.toHaveBeenCalled();
  expect(input).toHaveDisplayValue('$400');

  await enter('');
  expect(save.mock.calls).toEqual([[0]]);
});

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
  jest.useFakeTimers();
  const tap = () => fireEvent.press(screen.getByRole('button'));

  await tap();
  await tap();
  await tap();
  await passTime(600);
  expect(requestsOf(UPDATE_VARIABILITY)).toEqual([]);

  await tap();
  await tap();
  expect(screen.getByRole('button')).toHaveTextContent('Non-Monthly');
  await passTime(600);
  await act(() => Promise.resolve());
  expect(requestsOf(UPDATE_VARIABILITY)).toEqual([{ input: { id: 'pets', budgetVariability: 'non_monthly' } }]);
  expect(screen.getByRole('button')).toHaveTextContent('Fixed');
  expect(showAlert).toHaveBeenCalledTimes(1);
  expect(await onSave.mock.lastCall?.[0]).toBe(false);
});

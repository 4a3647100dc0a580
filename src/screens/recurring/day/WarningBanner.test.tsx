/*
 * Checks the wording of the banner for spending and for income, where the same sign of the
 * difference means opposite things.
 */
import { screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { WarningBanner } from './WarningBanner';

// In the first row the actual amount is -50 + 10 = -40, a smaller payment, hence lower; in the
// third it is 100 - 10 = 90, a smaller income, also lower.
test.each([
  // expected, difference, text
  [-50, 10, '$10.00 lower than the expected amount of $50.00'],
  [-50, -10, '$10.00 higher than the expected amount of $50.00'],
  [100, -10, '$10.00 lower than the expected amount of +$100.00'],
  [100, 10, '$10.00 higher than the expected amount of +$100.00'],
])('%d that differs by %d was %s', async (expectedAmount, amountDiff, text) => {
  await renderWithApp(<WarningBanner {...{ expectedAmount, amountDiff }} isIncome={expectedAmount > 0} />);
  expect(screen.getByText(`This transaction was ${text} for this merchant`)).toBeTruthy();
});

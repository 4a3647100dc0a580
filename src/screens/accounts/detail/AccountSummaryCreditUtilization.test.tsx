/*
 * Checks that privacy mode hides the balance, the limit and the percentage alike. The same 250 of
 * 1000 is rendered twice, and only the stored setting differs.
 */
import { screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { AccountSummaryCreditUtilization } from './AccountSummaryCreditUtilization';

test.each([
  [false, '$250.00', '$1,000.00', '25%'],
  [true, '$****', '$****', '**.*%'],
])('with privacy mode %j the balance reads %s of %s, or %s', async (isPrivacyMode, balance, limit, percent) => {
  await renderWithApp(<AccountSummaryCreditUtilization displayBalance={250} limit={1000} />, {
    state: { persistentUi: { isPrivacyMode } },
  });
  // Matches the start of the label only, because the label goes on with the figure.
  expect(screen.getByLabelText(/^Current balance/)).toHaveTextContent(balance);
  expect(screen.getByLabelText(/^Credit limit/)).toHaveTextContent(limit);
  expect(screen.getByLabelText(/^Credit utilization percentage/)).toHaveTextContent(percent);
});

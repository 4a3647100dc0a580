/*
 * Checks the sign and the decimals: a plus only for a credit with formatting on, no minus for -20,
 * and zero when no amount is given.
 */
import { screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { MoneyText } from './MoneyText';

test.each([
  [{ amount: 1234.5 }, '+$1,234.50'],
  [{ amount: 1234.5, enableCreditFormatting: false }, '$1,234.50'],
  [{ amount: -20, decimalCount: 0 }, '$20'],
  [{}, '$0.00'],
])('%j reads %s', async (props, text) => {
  await renderWithApp(<MoneyText {...props} />);
  expect(screen.getByText(text)).toBeOnTheScreen();
});

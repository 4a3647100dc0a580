import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { renderWithApp } from '@test/renderWithApp';
import { CurrencyInput } from './CurrencyInput';
import { readMaskedNumber, type NumberMask } from './numberMask';
import { cleanQuantity } from './NumericField';
import { PercentageInput } from './PercentageInput';
import { TextInput } from './TextInput';

const CENTS = { prefix: '$', precision: 2, minValue: 0 };
const SIGNED = { prefix: '$', precision: 2 };
const PERCENT = { suffix: '%', minValue: 0, maxValue: 100 };

test.each<[string, string, NumberMask, number | null | undefined]>([
  // shown, edited, mask, number
  ['$1.23', '$1.234', CENTS, 12.34],
  ['$1.23', '$1.2', CENTS, 0.12],
  ['$0.00', '$0.0', CENTS, null],
  ['$0.00', '5$0.00', CENTS, 0.05],
  ['$1.23', '4$1.23', CENTS, 12.34],
  ['$0.00', '12.5', CENTS, 12.5],
  ['$0.00', '$0.0012.5', CENTS, 12.5],
  ['$0', '1,299.99', { prefix: '$' }, 1300],
  ['$1.23', '$1.23-', CENTS, 1.23],
  ['$1.23', '$1.23-', SIGNED, -1.23],
  ['$1.23', '-$1.23', SIGNED, -1.23],
  ['$0.00', '5', CENTS, 0.05],
  ['-$1.23', '-$1.23-', SIGNED, 1.23],
  ['-', '-5', SIGNED, -0.05],
  ['-$1.23', '-$1.234', { ...SIGNED, prefix: '-$' }, 12.34],
  ['25%', '25', PERCENT, 2],
  ['2%', '2%5', PERCENT, 25],
  ['25%', '255%', PERCENT, 100],
  ['$999,999,999,999,999', '$999,999,999,999,9999', { prefix: '$' }, undefined],
])('"%s" edited to "%s"', (shown, edited, mask, expected) => {
  expect(readMaskedNumber(edited, shown, mask)?.value).toBe(expected);
});

test.each([
  ['12.123456789', '12.12345678'],
  ['1.2.3', '1.2'],
  ['-5', ''],
  ['1000000000', '999999999'],
  ['.', '.'],
])('the quantity "%s" is kept as "%s"', (typed, kept) => {
  expect(cleanQuantity(typed)).toBe(kept);
});

test.each([
  [{}, 0],
  [{ allowNullableValues: true }, null],
])('an emptied amount with %j reports %s, once', async (props, reported) => {
  const onChange = jest.fn();
  await renderWithApp(<CurrencyInput value={5} prefix="-" onChange={onChange} {...props} />);
  await fireEvent.changeText(screen.getByDisplayValue('-$5'), '-$');
  expect(onChange.mock.calls).toEqual([[reported]]);
});

test('the keyboard has a minus key where negative amounts are allowed', async () => {
  await renderWithApp(<CurrencyInput value={-5} allowCents allowNegativeValues />);
  // On iOS the only keyboard of digits with one.
  expect(screen.getByDisplayValue('-$5.00')).toHaveProp('keyboardType', 'numbers-and-punctuation');
});

test('a percentage is shown and reported without float dust', async () => {
  const onChange = jest.fn();
  await renderWithApp(<PercentageInput value={0.07} precision={2} onChange={onChange} />);
  await fireEvent.changeText(screen.getByDisplayValue('7.00%'), '1.10%');
  expect(onChange).toHaveBeenCalledWith(0.011);
});

test('typing over the privacy mask keeps every digit, and the mask returns afterwards', async () => {
  function Money() {
    const [dollars, setDollars] = useState(120);
    return <TextInput isMoneyInput value={dollars} onChangeText={setDollars} />;
  }
  await renderWithApp(<Money />, { state: { persistentUi: { isPrivacyMode: true } } });

  await fireEvent.changeText(screen.getByDisplayValue('$****'), '$****5');
  await fireEvent.changeText(screen.getByDisplayValue('$5'), '$50');
  await fireEvent(screen.getByDisplayValue('$50'), 'blur');
  expect(screen.getByDisplayValue('$****')).toBeOnTheScreen();
});

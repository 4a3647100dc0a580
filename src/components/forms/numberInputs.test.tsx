/*
 * Checks number entry at two levels. The tables feed pairs of shown and edited text straight to
 * the pure mask functions, where a case costs one line. The later tests render the inputs and type
 * into them, to check what only a mounted field can show: when a value is reported, when the text
 * is reformatted, and which keyboard is asked for.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Button } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { CurrencyInput } from './CurrencyInput';
import { formatTypedNumber, readDecimalComma, readEdit, type NumberMask } from './numberMask';
import { cleanQuantity } from './NumericField';
import { PercentageInput } from './PercentageInput';
import { TextInput } from './TextInput';

/**
 * Without a `minValue` a minus can be typed. The masks below start at 0, so `readEdit` refuses a
 * lone "-" and never reports a negative number.
 */
const SIGNED = { prefix: '$', precision: 2 };
const CENTS = { ...SIGNED, minValue: 0 };
const DOLLARS = { prefix: '$', minValue: 0 };
const PERCENT = { suffix: '%', precision: 2, minValue: 0 };

describe('a number that is edited', () => {
  // Erasing and typing treat zeros differently: "$,000" keeps all three, because nothing was
  // inserted, while "$08" drops its leading one. In "7.5%" only the suffix was erased, so the last
  // digit goes in its place and "7.%" is left.
  test.each<[string, string, NumberMask, string | undefined]>([
    // shown, edited, mask, shown next
    ['$800', '$8000', CENTS, '$8,000'],
    ['$12', '$12.', CENTS, '$12.'],
    ['$12.34', '$12.345', CENTS, '$12.34'],
    ['$12.34', '$12.34.', CENTS, undefined],
    ['$80', '$80.', DOLLARS, '$80.'],
    ['$80.', '$80.5', DOLLARS, '$80.'],
    ['$8,000', '$8,00', CENTS, '$800'],
    ['$8,000', '$,000', CENTS, '$000'],
    ['$0', '$08', CENTS, '$8'],
    ['$8', '$', CENTS, ''],
    ['$1,250.00', '$1,234.56', CENTS, '$1,234.56'],
    ['$1.23', 'a', CENTS, undefined],
    ['$1.23', '-', CENTS, undefined],
    ['$1.23', '-', SIGNED, '-'],
    ['-', '-5', SIGNED, '-$5'],
    ['-$1.23', '-$1.23-', SIGNED, '$1.23'],
    ['-$1.23', '-$1.2', { ...CENTS, prefix: '-$' }, '-$1.2'],
    ['7.5%', '7.5', PERCENT, '7.%'],
    ['$99,999,999,999,999', '$99,999,999,999,9999', DOLLARS, '$999,999,999,999,999'],
    ['$999,999,999,999,999', '$999,999,999,999,9999', DOLLARS, undefined],
  ])('from "%s" to "%s"', (shown, edited, mask, expected) => {
    // A refused edit stays `undefined` through the `&&`, which keeps it apart from an emptied
    // field, expected as ''.
    const typed = readEdit(edited, shown, mask);
    expect(typed && formatTypedNumber(typed, mask)).toBe(expected);
  });

  // With `isUntouched` set, a digit typed beside the old number replaces it: "$80.005" gives "5".
  // One typed inside it, as in "$180.00", edits it. Without decimals a digit at the end also
  // counts as an edit, so "$805" gives "805".
  test.each<[string, string, NumberMask, string]>([
    ['$80.00', '5$80.00', CENTS, '5'],
    ['$80.00', '$80.005', CENTS, '5'],
    ['$80.00', '$180.00', CENTS, '180.00'],
    ['$80', '$805', DOLLARS, '805'],
  ])('which was an old one, from "%s" to "%s"', (shown, edited, mask, digits) => {
    expect(readEdit(edited, shown, mask, true)?.digits).toBe(digits);
  });

  // Only a comma that was just inserted can become a point. "$8,00" is what erasing a zero leaves,
  // so its comma stays; "1,200" has three digits after the comma, which makes it a thousands
  // separator.
  test.each([
    ['$80', '$80,', '$80.'],
    ['$1,250.00', '80,50', '80.50'],
    ['$8,000', '$8,00', '$8,00'],
    ['$0.00', '$1,234.56', '$1,234.56'],
    ['$0.00', '1,200', '1,200'],
  ])('where a comma stands before the decimals, from "%s" to "%s"', (shown, edited, expected) => {
    expect(readDecimalComma(edited, shown)).toBe(expected);
  });
});

// Too many decimals are cut off, but too large a quantity becomes the largest one: cutting
// 1000000000 to nine digits would have given 100000000.
test.each([
  ['12.123456789', '12.12345678'],
  ['1.2.3', '1.2'],
  ['-5', ''],
  ['1000000000', '999999999'],
  ['.', '.'],
])('the quantity "%s" is kept as "%s"', (typed, kept) => {
  expect(cleanQuantity(typed)).toBe(kept);
});

// The minus belongs to the prefix, so the "-$" that is left must count as empty and not as the
// start of a negative number.
test.each([
  [{}, 0],
  [{ allowNullableValues: true }, null],
])('an emptied amount with %j reports %s, once', async (props, reported) => {
  const onChange = jest.fn();
  await renderWithApp(<CurrencyInput value={5} prefix="-" onChange={onChange} {...props} />);
  await fireEvent.changeText(screen.getByDisplayValue('-$5'), '-$');
  expect(onChange.mock.calls).toEqual([[reported]]);
});

test('an amount shows what is typed until it is left or changed from outside', async () => {
  const onChange = jest.fn();
  function Amount() {
    const [amount, setAmount] = useState<number | null>(80);
    return (
      <>
        <CurrencyInput
          allowCents
          aria-label="Amount"
          value={amount}
          onChange={(changed) => {
            onChange(changed);
            setAmount(changed);
          }}
        />
        <Button title="Use the rest" onPress={() => setAmount(42)} />
      </>
    );
  }
  await renderWithApp(<Amount />);
  const input = screen.getByLabelText('Amount');

  // The emptied field reports 0 to its owner, which passes it back as `value`. The field must
  // still stay empty and not jump to "$0.00".
  await fireEvent.changeText(input, '');
  expect(input).toHaveDisplayValue('');
  await fireEvent.changeText(input, '7.5');
  expect(input).toHaveDisplayValue('$7.5');
  await fireEvent(input, 'blur');
  expect(input).toHaveDisplayValue('$7.50');

  // No blur comes before the press, so the outside value has to win over a text that is still
  // being typed.
  await fireEvent.changeText(input, '9');
  await fireEvent.press(screen.getByText('Use the rest'));
  expect(input).toHaveDisplayValue('$42.00');
  // Neither the blur nor the change from outside is reported back.
  expect(onChange.mock.calls).toEqual([[0], [7.5], [9]]);
});

test('the keyboard has a minus key where negative amounts are allowed', async () => {
  await renderWithApp(<CurrencyInput value={-5} allowCents allowNegativeValues />);
  // On iOS the only keyboard of digits with one.
  expect(screen.getByDisplayValue('-$5.00')).toHaveProp('keyboardType', 'numbers-and-punctuation');
});

test('a percentage is reported without float dust, and held within its bounds', async () => {
  const onChange = jest.fn();
  await renderWithApp(<PercentageInput value={0.07} precision={2} onChange={onChange} />);
  const input = screen.getByDisplayValue('7.00%');
  expect(input).toHaveProp('keyboardType', 'decimal-pad');
  // Plain division turns 1.1 into 0.011000000000000001, which `toEqual` would tell from 0.011. The
  // 255 lies above 100% and is reported as 1.
  await fireEvent.changeText(input, '1.1');
  await fireEvent.changeText(input, '255');
  expect(onChange.mock.calls).toEqual([[0.011], [1]]);
});

test('whole dollars: typing over the privacy mask keeps every digit, and cents are no dollars', async () => {
  function Money() {
    const [dollars, setDollars] = useState(120);
    return <TextInput isMoneyInput value={dollars} onChangeText={setDollars} />;
  }
  await renderWithApp(<Money />, { state: { persistentUi: { isPrivacyMode: true } } });

  // Each lookup by display value also checks the edit before it, since it throws when the field
  // shows anything else. The 9 of "$50.9" is dropped, and leaving the field brings the mask back.
  await fireEvent.changeText(screen.getByDisplayValue('$****'), '$****5');
  await fireEvent.changeText(screen.getByDisplayValue('$5'), '$50');
  await fireEvent.changeText(screen.getByDisplayValue('$50'), '$50.');
  await fireEvent.changeText(screen.getByDisplayValue('$50.'), '$50.9');
  await fireEvent(screen.getByDisplayValue('$50.'), 'blur');
  expect(screen.getByDisplayValue('$****')).toBeOnTheScreen();
});

/*
 * Checks the trend's texts and colours as pure functions, then drives the rendered row through its
 * handle.
 */
import { act, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { lightTheme } from '@/theme/Theme';
import { renderWithApp } from '@test/renderWithApp';
import { TimeframeTrendIndicator, type TimeframeTrendIndicatorHandle } from './TimeframeTrendIndicator';
import { getTrendFigures, getTrendIndicatorLineColor } from './trend';

// A start of 0 makes the fraction infinite, and 10 to 110 gives exactly 10, the excluded upper
// bound, so neither has a percentage. From -200 to -300 is -100 / 200, as the divisor is the
// start's magnitude. An empty title leaves the percentage without brackets.
test.each([
  [{ startAmount: 0, endAmount: 500 }, '$500', ''],
  [{ startAmount: 1000, endAmount: 1000.4 }, '$0', '(0.04%)'],
  [{ startAmount: 1000, endAmount: 1000.04 }, '$0', ''],
  [{ startAmount: 10, endAmount: 110 }, '$100', ''],
  [{ startAmount: -200, endAmount: -300 }, '$100', '(-50.00%)'],
  [{ startAmount: 100, endAmount: 150, showPercentage: false }, '$50', ''],
  [{ startAmount: NaN, endAmount: 150 }, '$0', ''],
  [{ customTitle: '', percentChange: 0.05 }, '', '5.00%'],
])('%j reads "%s" "%s"', (input, amountText, percentText) => {
  expect(getTrendFigures(input)).toMatchObject({ amountText, percentText });
});

// A change of 0.001 rounds to zero cents, so it is neither good nor bad.
test.each([
  [true, 5, 'success'],
  [true, -5, 'danger'],
  [false, 5, 'danger'],
  [false, -5, 'success'],
  [true, 0.001, 'secondary'],
] as const)('isAsset %s with a change of %d is %s', (isAsset, balance, color) => {
  expect(getTrendIndicatorLineColor({ isAsset, balance, theme: lightTheme })).toBe(
    lightTheme.variables.color.content[color],
  );
});

test('follows a drag through its handle, and comes back', async () => {
  const ref = createRef<TimeframeTrendIndicatorHandle>();
  await renderWithApp(
    <TimeframeTrendIndicator ref={ref} startAmount={100} endAmount={150} timeframeDisplay="1 month" />,
  );

  // The handle sets state, so `act` is needed for the new text to be there. The start stays 100:
  // 80 - 100 is -20, shown as an unsigned amount with a signed percentage.
  await act(() => ref.current?.setEndAmount(80, 'Mar 3'));
  expect(screen.root).toHaveTextContent('$20(-20.00%)MAR 3');
  expect(screen.getByLabelText('Down')).toBeOnTheScreen();

  // The props count again: 150 - 100 is 50, half of the start.
  await act(() => ref.current?.reset());
  expect(screen.root).toHaveTextContent('$50(50.00%)1 MONTH');
});

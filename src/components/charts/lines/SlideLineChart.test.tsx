/*
 * Renders SlideLineChart within the app's state and checks what it shows and says: the texts of
 * its labels, and the value its slider gives a screen reader. Both tests pass a width, so the plot
 * is drawn without waiting for a measured layout.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { getVerticalRange } from './slideLine';
import { SlideLineChart } from './SlideLineChart';

/**
 * The ends lie in two calendar years, so the day labels carry their year whenever the test runs.
 */
const YEAR = { '2024-11-30': 18_400.5, '2025-02-01': 19_000, '2025-11-30': 18_198.2 };

test.each([
  ['a year', YEAR, false, ['$19,000', '$18,198', 'Nov 30, 2024', 'Nov 30, 2025']],
  [
    'values within a dollar',
    { '2024-01-01': 18.1, '2024-01-02': 18.4 },
    false,
    ['$18.40', '$18.10', 'Jan 1, 2024', 'Jan 2, 2024'],
  ],
  ['a level line', { '2024-01-01': 80, '2024-01-02': 80 }, false, ['$80.00', 'Jan 1, 2024', 'Jan 2, 2024']],
  ['a single day', { '2024-01-01': 80 }, false, ['$80.00', 'Jan 1, 2024']],
  ['privacy mode', YEAR, true, ['$****', '$****', 'Nov 30, 2024', 'Nov 30, 2025']],
])('names the extremes and the ends of %s', async (_case, balances, isPrivacyMode, texts) => {
  // The time part makes Date.parse read local midnight. A date alone is read as UTC and could show
  // as the day before.
  const points = Object.entries(balances).map(([day, y]) => ({ x: Date.parse(`${day}T00:00`), y }));
  await renderWithApp(
    <SlideLineChart points={points} range={getVerticalRange(points)} width={300} height={190} color="blue" />,
    { state: { persistentUi: { isPrivacyMode } } },
  );
  // Compares in render order: highest, lowest, first day, last day. A level line has one value
  // label, and a single day has one day label.
  expect(screen.getAllByText(/./).map(({ props }) => props.children)).toEqual(texts);
});

test('a screen reader hears the day and the amount of each point', async () => {
  const points = Object.entries(YEAR).map(([day, y]) => ({ x: Date.parse(`${day}T00:00`), y }));
  await renderWithApp(
    <SlideLineChart points={points} range={getVerticalRange(points)} width={300} height={190} color="blue" />,
  );
  const slider = screen.getByRole('slider');
  expect(slider).toHaveAccessibilityValue({ text: 'Nov 30, 2025, $18,198.20' });
  // With nothing marked yet the slider stands at the last point, so one step back reaches the
  // middle one.
  await fireEvent(slider, 'accessibilityAction', { nativeEvent: { actionName: 'decrement' } });
  expect(slider).toHaveAccessibilityValue({ text: 'Feb 1, 2025, $19,000.00' });
});

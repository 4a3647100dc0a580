/*
 * Tests the selection controls through what a user meets: roles, names, checked or expanded states
 * and the values reported. Each test renders a control in the app's wrapper, presses it and checks
 * the callback or the screen. Timers are fake, so a test itself moves time past an animation.
 */
import { passTime } from '@test/passTime';
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { QelAccordion } from './QelAccordion';
import { QelCheckbox } from './QelCheckbox';
import { QelSegmentedControl } from './QelSegmentedControl';
import { QelText } from './QelText';
import { QelToggleButton } from './QelToggleButton';
import { QelToggleButtonGroup } from './QelToggleButtonGroup';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Finds the control by role and accessible name, so a press also fails when either one is wrong.
 */
const press = (role: string, name: string) => fireEvent.press(screen.getByRole(role, { name }));

/**
 * The first value is 0, so a control that took a falsy value for no selection would fail here.
 */
const ITEMS = [
  { value: 0, label: 'Totals' },
  { value: 1, label: 'Percent' },
  { value: 2, label: 'Income', disabled: true },
];

test.each([
  ['uncontrolled', { defaultValue: 0 }, 'Percent'],
  ['controlled', { value: 0 }, 'Totals'],
])('a segmented control reports only real changes (%s)', async (_mode, props, checked) => {
  const onValueChange = jest.fn();
  await renderWithApp(<QelSegmentedControl items={ITEMS} onValueChange={onValueChange} {...props} />);
  // Totals is already selected and Income is disabled, so of the three presses only Percent may
  // report.
  for (const name of ['Totals', 'Income', 'Percent']) await press('radio', name);

  expect(onValueChange.mock.calls).toEqual([[1]]);
  // The controlled case keeps `value` at 0 after the report, so Totals stays checked until the
  // owner passes a new value.
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent(checked);
});

// The selection starts as ['list']. A single group replaces it with ['grid'], a multiple one
// appends grid, and pressing list again in a multiple group leaves an empty array.
test.each([
  [false, 'grid', ['grid']],
  [true, 'grid', ['list', 'grid']],
  [true, 'list', []],
])('a toggle group (multiple: %s) answers a press on %s with %j', async (multiple, pressed, selection) => {
  const onValueChange = jest.fn();
  await renderWithApp(
    <QelToggleButtonGroup multiple={multiple} value={['list']} onValueChange={onValueChange}>
      <QelToggleButton value="list">list</QelToggleButton>
      <QelToggleButton value="grid">grid</QelToggleButton>
    </QelToggleButtonGroup>,
  );
  await press('button', pressed);
  expect(onValueChange).toHaveBeenCalledWith(selection);
});

// `checked` is already true here, so simply inverting it would report false; the mixed state has
// to win.
test('a mixed checkbox becomes checked', async () => {
  const onCheckedChange = jest.fn();
  await renderWithApp(<QelCheckbox label="All" checked indeterminate onCheckedChange={onCheckedChange} />);
  await press('checkbox', 'All');
  expect(onCheckedChange).toHaveBeenCalledWith(true);
});

test('a single accordion closes the other item, whose content leaves once it has folded', async () => {
  await renderWithApp(
    <QelAccordion defaultValue={['a']}>
      {['a', 'b'].map((value) => (
        <QelAccordion.Item key={value} value={value}>
          <QelAccordion.Trigger>{`Question ${value}`}</QelAccordion.Trigger>
          <QelAccordion.Content>
            <QelText>{`Answer ${value}`}</QelText>
          </QelAccordion.Content>
        </QelAccordion.Item>
      ))}
    </QelAccordion>,
  );
  await press('button', 'Question b');
  // Right after the press both answers are mounted: b has entered while a is still folding.
  expect(screen.getAllByText(/Answer/)).toHaveLength(2);

  await passTime(2000);
  // `getByText` throws on more than one match, so this also proves that answer a has left.
  expect(screen.getByText(/Answer/)).toHaveTextContent('Answer b');
  expect(screen.getByRole('button', { expanded: true })).toHaveTextContent('Question b');
});

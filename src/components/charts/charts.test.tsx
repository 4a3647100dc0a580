/*
 * Renders charts with the real engine and reads the result as text. The engine and its parts load
 * asynchronously, so each drawing is waited for before anything is pressed or compared. The
 * tooltip screen is tested by itself, with rows passed in directly.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { lightTheme } from '@/theme/Theme';
import { renderWithApp } from '@test/renderWithApp';
import { ChartTooltipScreen } from './tooltip/ChartTooltipScreen';
import { EChart } from './EChart';
import type { PieSeriesOption } from './engine/types';
import { layOutStackedBars } from './bars/stackedBarOption';

// Takes the real hook in place of a mock, since these tests need an engine that draws.
jest.unmock('./engine/useChartCanvas');

/**
 * Each total is the sum of its bars, 900 - 300 = 600 and 1000 - 250 = 750, so '$750' in the
 * drawing stands for the second month.
 */
const BARS = {
  data: [
    { month: 'Jan', cash: 900, loan: -300, net: 600 },
    { month: 'Feb', cash: 1000, loan: -250, net: 750 },
  ],
  xDataKey: 'month',
  totalDataKey: 'net',
  barDataKeys: [
    { name: 'cash', color: 'green' },
    { name: 'loan', color: 'red' },
  ],
};

const drawing = () => JSON.stringify(screen.toJSON());

test('the engine draws on a phone, and reports the pressed segment', async () => {
  const onClick = jest.fn();
  const { option } = layOutStackedBars(BARS, 300, lightTheme);
  await renderWithApp(<EChart option={{ ...option, animation: false }} width={300} height={200} onClick={onClick} />);
  await waitFor(() => expect(drawing()).toContain('$750'));

  // The point lies in the cash segment of the second month, hence data index 1 and series index 0.
  await fireEvent.press(screen.getByTestId('component'), { nativeEvent: { locationX: 235, locationY: 80 } });
  expect(onClick).toHaveBeenCalledWith(
    expect.objectContaining({ componentSubType: 'bar', dataIndex: 1, seriesIndex: 0 }),
  );
});

test('a chart waits for the parts that only it needs', async () => {
  const pie: PieSeriesOption = { type: 'pie', data: [{ name: 'Rent', value: 900 }] };
  // The first option needs neither pie nor legend. Asking for both afterwards shows that a mounted
  // chart fetches what a new option lacks.
  const { rerender } = await renderWithApp(<EChart option={{ animation: false }} width={300} height={200} />);
  await rerender(<EChart option={{ animation: false, legend: {}, series: pie }} width={300} height={200} />);
  // Once beside its slice, and once in the legend.
  await waitFor(() => expect(drawing().match(/"Rent"/g)).toHaveLength(2));
});

test('privacy mode leaves no amount on a bar chart', async () => {
  // The privacy state has to be in place before the bars are laid out, because that call already
  // writes the amounts into the labels and names.
  const { rerender } = await renderWithApp(<></>, { state: { persistentUi: { isPrivacyMode: true } } });
  const { option, names } = layOutStackedBars(BARS, 300, lightTheme);
  await rerender(<EChart option={option} width={300} height={200} />);

  await waitFor(() => expect(drawing()).toContain('$****'));
  expect(drawing()).not.toMatch(/\$\d/);
  expect(names).toEqual(['Jan, $****', 'Feb, $****']);
});

test('the tooltip screen closes on a pick and reports the row by its own number', async () => {
  const onSelectIndex = jest.fn();
  // The numbers differ from the positions in the list: the first row carries 7, so reporting its
  // position would give 0 and fail. The second row isn't marked as pressable and must not appear
  // as a button.
  const rows = [
    { i: 7, label: 'Rent', color: 'red', formattedValue: '$900', pressable: true },
    { i: 0, label: 'Other', color: 'gray', formattedValue: '$40' },
  ];
  const { close } = await renderWithApp(<ChartTooltipScreen rows={rows} onSelectIndex={onSelectIndex} />);
  expect(screen.queryByRole('button', { name: /Other/ })).toBeNull();

  await fireEvent.press(screen.getByRole('button', { name: /Rent/ }));
  expect(close).toHaveBeenCalledWith('dismissModal');
  expect(onSelectIndex).toHaveBeenCalledWith(7);
});

/*
 * Checks the two kinds of option: plain texts that report their position, and objects that report
 * their own value, here -1 and 7 so that neither can pass for a position.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { SegmentedControl } from './SegmentedControl';

test.each([
  { options: ['Debit', 'Credit'], value: 0, reported: 1 },
  {
    options: [
      { title: 'Debit', value: -1 },
      { title: 'Credit', value: 7 },
    ],
    value: -1,
    reported: 7,
  },
])('reports $reported for the other option, and nothing for the active one', async ({ options, value, reported }) => {
  const onChange = jest.fn();
  await renderWithApp(<SegmentedControl options={options} value={value} onChange={onChange} />);
  await fireEvent.press(screen.getByRole('radio', { name: 'Debit', checked: true }));
  await fireEvent.press(screen.getByRole('radio', { name: 'Credit' }));
  // Comparing the whole list of calls proves that the press on the active "Debit" added none.
  expect(onChange.mock.calls).toEqual([[reported]]);
});

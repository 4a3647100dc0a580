/*
 * Feeds two texts in turn to `OTPInput` and checks the last code it reports.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { OTPInput } from './OTPInput';

// In the last row, 8 digits reach the 2 held plus 6, so the cut starts after "98". In the second,
// 7 fall short of 12.
test.each([
  ['a pasted code loses its separators', '', '12 34-56', '123456'],
  ['no more than the cells hold is taken', '123456', '1234567', '123456'],
  ['a pasted code takes the place of a refused one', '123456', '123456987 654', '987654'],
  ['a pasted code takes the place of a begun one', '98', '98987654', '987654'],
])('%s', async (_, before, text, code) => {
  const handleChange = jest.fn();
  await renderWithApp(<OTPInput onChange={handleChange} />);
  const input = screen.getByLabelText('Verification code input');
  await fireEvent.changeText(input, before);
  await fireEvent.changeText(input, text);
  expect(handleChange).toHaveBeenLastCalledWith(code);
});

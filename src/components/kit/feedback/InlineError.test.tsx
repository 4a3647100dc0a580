/*
 * Checks that the retry button of the inline error ignores presses while an attempt is pending and
 * works again once it has failed.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { InlineError } from './InlineError';

test('a retry cannot be asked for twice at once, and can again after it has failed', async () => {
  // Held open by the test, so that the second press surely comes while the first attempt is
  // pending.
  const attempt = Promise.withResolvers();
  const onRetry = jest.fn(() => attempt.promise);
  await renderWithApp(<InlineError onRetry={onRetry} />);

  await fireEvent.press(screen.getByRole('button'));
  await fireEvent.press(screen.getByRole('button'));
  expect(onRetry).toHaveBeenCalledTimes(1);

  // The rejection runs inside act, so that the state update that ends the busy state is done
  // before the button is checked.
  await act(() => attempt.reject(new Error('Still offline')));
  expect(screen.getByRole('button', { name: 'Try again' })).toBeEnabled();
});

/*
 * Checks what the tooltip's button does from press to end: it is disabled while the action is
 * pending, then either closes the tooltip or, after a rejection, reports the error and can be
 * pressed again. Both tests start from `pressButton`, so they differ only in the action.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { errorAlert } from '@/lib/errors/alerts';
import { renderWithApp } from '@test/renderWithApp';
import { TooltipModal } from './TooltipModal';

jest.mock('@/lib/errors/alerts');

async function pressButton(onPress: () => Promise<void>) {
  const app = await renderWithApp(
    <TooltipModal button={{ displayText: 'Restore', dismissAfterPress: true, onPress }} />,
  );
  const button = screen.getByRole('button', { name: 'Restore' });
  await fireEvent.press(button);
  return { ...app, button };
}

test('the button is disabled while its action runs, and closes the tooltip afterwards', async () => {
  // The promise's resolver is kept out here, so the test can look at the button before it lets the
  // action finish.
  let finish = () => {};
  const { button, close } = await pressButton(() => new Promise((resolve) => (finish = resolve)));
  expect(button).toBeDisabled();
  expect(close).not.toHaveBeenCalled();

  // Inside `act`, so the updates that follow the resolved promise are applied before the next
  // check.
  await act(() => Promise.resolve(finish()));
  expect(close).toHaveBeenCalledWith('dismissModal');
});

test('a failed action is told, and leaves the tooltip open for another try', async () => {
  const { button, close } = await pressButton(() => Promise.reject(new Error('Offline')));
  expect(errorAlert).toHaveBeenCalled();
  expect(button).toBeEnabled();
  expect(close).not.toHaveBeenCalled();
});

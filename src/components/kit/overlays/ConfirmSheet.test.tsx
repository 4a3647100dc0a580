import { screen, userEvent } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { ConfirmSheet } from './ConfirmSheet';

test('what a sheet confirms is done by the screen below, from where it may have to be repeated', async () => {
  const onConfirm = jest.fn();
  const onCancel = jest.fn();
  const { close, unmount } = await renderWithApp(
    <ConfirmSheet title="Save?" action="Save" onConfirm={onConfirm} onCancel={onCancel} />,
  );
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(onConfirm).toHaveBeenCalledTimes(1);
  expect(close.mock.invocationCallOrder[0]).toBeLessThan(onConfirm.mock.invocationCallOrder[0]!);
  await unmount();
  expect(onCancel).not.toHaveBeenCalled();
});

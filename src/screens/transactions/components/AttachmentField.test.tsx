/*
 * Renders the field with one attached file, once below its limit and once at it. The opened route
 * must receive the file itself and the item's own `remove`, so that the detail screen can take the
 * file out of the form.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { AttachmentField } from './AttachmentField';

test('a picked file opens in the viewer, which can remove it, and a full field takes no more', async () => {
  const item = { value: { name: 'lamp.jpg', size: 1234, type: 'image/jpeg', uri: 'file:///lamp' }, remove: jest.fn() };
  const field = (max: number) => <AttachmentField value={[item]} maxAttachments={max} onAddAttachment={jest.fn()} />;
  const { opened, rerender } = await renderWithApp(field(2));
  expect(screen.getByRole('button', { name: 'Add an attachment' })).toBeEnabled();

  await userEvent.press(screen.getByRole('button', { name: /lamp\.jpg/ }));
  expect(opened).toMatchObject([
    { routeName: 'AttachmentDetailScreen', props: { attachment: item.value, handleDelete: item.remove } },
  ]);

  // One file against a limit of one: the add button stays on screen but is disabled.
  await rerender(field(1));
  expect(screen.getByRole('button', { name: 'Add an attachment' })).toBeDisabled();
});

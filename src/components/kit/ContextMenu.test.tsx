/*
 * Checks the tap-opened menu through its accessible roles: the button opens it, a disabled item
 * ignores a press and an enabled one runs its callback once.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { ContextMenu } from './ContextMenu';
import { DefaultButton } from './DefaultButton';

test('its child opens it, and only an enabled action can be chosen', async () => {
  const [edit, refresh] = [jest.fn(), jest.fn()];
  await renderWithApp(
    <ContextMenu
      actions={[
        { title: 'Edit', onPress: edit },
        { title: 'Refresh', enabled: false, onPress: refresh },
      ]}
    >
      <DefaultButton>More</DefaultButton>
    </ContextMenu>,
  );
  await fireEvent.press(screen.getByRole('button', { name: 'More' }));
  // The disabled item is pressed before Edit, so the menu is still open whatever choosing an
  // enabled action does to it.
  await fireEvent.press(screen.getByRole('menuitem', { name: 'Refresh' }));
  await fireEvent.press(screen.getByRole('menuitem', { name: 'Edit' }));
  expect(refresh).not.toHaveBeenCalled();
  expect(edit).toHaveBeenCalledTimes(1);
});

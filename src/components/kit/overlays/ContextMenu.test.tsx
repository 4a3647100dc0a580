import { fireEvent, screen } from '@testing-library/react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { renderWithApp } from '@test/renderWithApp';
import { DefaultButton } from '../buttons/DefaultButton';
import { ContextMenu, toScreenReaderActions } from './ContextMenu';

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
  await fireEvent.press(screen.getByRole('menuitem', { name: 'Refresh' }));
  await fireEvent.press(screen.getByRole('menuitem', { name: 'Edit' }));
  expect(refresh).not.toHaveBeenCalled();
  expect(edit).toHaveBeenCalledTimes(1);
});

test('a screen reader is offered the enabled actions, and can choose one', async () => {
  const edit = jest.fn();
  const actions = [
    { title: 'Refresh', enabled: false },
    { title: 'Edit', onPress: edit },
  ];
  await renderWithApp(<QelPressable role="button" {...toScreenReaderActions(actions)} />);

  expect(screen.getByRole('button')).toHaveProp('accessibilityActions', [{ name: 'Edit', label: 'Edit' }]);
  await fireEvent(screen.getByRole('button'), 'accessibilityAction', { nativeEvent: { actionName: 'Edit' } });
  expect(edit).toHaveBeenCalledTimes(1);
});

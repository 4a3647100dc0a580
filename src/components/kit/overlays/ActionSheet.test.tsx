import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { DefaultButton } from '../buttons/DefaultButton';
import { useActionSheet } from './useActionSheet';

function PhotoMenu({ onRemove }: { onRemove: () => void }) {
  const [renderSheet, show] = useActionSheet();
  return renderSheet({
    options: [{ title: 'Remove', onPress: onRemove }],
    children: <DefaultButton onPress={show}>Edit</DefaultButton>,
  });
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('a choice closes the sheet and runs once; cancelling later does not repeat it', async () => {
  const onRemove = jest.fn();
  await renderWithApp(<PhotoMenu onRemove={onRemove} />);
  await press('Edit');
  await press('Remove');
  expect(screen.queryByText('Remove')).toBeNull();

  await press('Edit');
  await press('Cancel');
  expect(onRemove).toHaveBeenCalledTimes(1);
});

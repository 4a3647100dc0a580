/*
 * Checks that rows can be moved through accessibility actions, without any drag.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { Text } from '../text/Text';
import { DraggableList } from './DraggableList';

// The first row cannot go up nor the last one down, so those cases expect no call at all.
test.each([
  ['b', 'moveUp', [{ data: ['b', 'a', 'c'], from: 1, to: 0 }]],
  ['b', 'moveDown', [{ data: ['a', 'c', 'b'], from: 1, to: 2 }]],
  ['a', 'moveUp', []],
  ['c', 'moveDown', []],
])('row %s answers %s without a gesture', async (row, actionName, drops) => {
  const onDragEnd = jest.fn();
  await renderWithApp(
    <DraggableList
      data={['a', 'b', 'c']}
      keyExtractor={(item) => item}
      renderItem={({ item }) => <Text>{item}</Text>}
      onDragEnd={onDragEnd}
    />,
  );
  // The actions sit on the view around the rendered row, hence the text's parent.
  await fireEvent(screen.getByText(row).parent!, 'accessibilityAction', { nativeEvent: { actionName } });
  // Flattening turns the list of calls into a list of their single arguments.
  expect(onDragEnd.mock.calls.flat()).toEqual(drops);
});

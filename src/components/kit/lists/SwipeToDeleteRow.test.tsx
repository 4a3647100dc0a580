/*
 * Checks that the delete button can be found by its spoken name and calls `onDelete`, both for a
 * swipeable row and with a screen reader on. No test drags the row, since the button is rendered
 * before it is uncovered.
 */
import { fireEvent, screen, userEvent } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { SwipeToDeleteRow } from './SwipeToDeleteRow';

test('an icon button is named and deletes; a row that cannot be swiped has none', async () => {
  const onDelete = jest.fn();
  const { rerender } = await renderWithApp(<SwipeToDeleteRow name="Travel" icon="trash-2" onDelete={onDelete} />);
  // A covered button takes no touches; a click is how a keyboard presses it.
  await fireEvent(screen.getByRole('button', { name: 'Delete Travel' }), 'click', { nativeEvent: {} });
  expect(onDelete).toHaveBeenCalledTimes(1);

  // Disabling swipes leaves the row without a function to render its actions, so the button is
  // absent and not merely covered.
  await rerender(<SwipeToDeleteRow name="Travel" enabled={false} onDelete={onDelete} />);
  // `queryByRole` gives null when nothing matches, where `getByRole` would throw.
  expect(screen.queryByRole('button', { name: 'Delete Travel' })).toBeNull();
});

test('with a screen reader the button is there without a swipe', async () => {
  // Queued before the render, because the answer decides which of the two layouts is drawn. It
  // serves a single call, so it doesn't linger as the mock's default.
  jest.mocked(AccessibilityInfo.isScreenReaderEnabled).mockResolvedValueOnce(true);
  const onDelete = jest.fn();
  await renderWithApp(<SwipeToDeleteRow name="Travel" onDelete={onDelete} />);
  await userEvent.press(screen.getByRole('button', { name: 'Delete Travel' }));
  expect(onDelete).toHaveBeenCalledTimes(1);
});

/*
 * Checks the bottom padding that `AboveKeyboard` takes from the keyboard's height and the room
 * below the view. The keyboard library is mocked, so the test sets both numbers itself, then reads
 * the animated style.
 */
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import * as keyboard from 'react-native-keyboard-controller';
import { makeMutable } from 'react-native-reanimated';

import { AboveKeyboard } from './AboveKeyboard';

jest.mock('react-native-keyboard-controller', () => ({
  useReanimatedKeyboardAnimation: jest.fn(),
  KeyboardEvents: { addListener: () => ({ remove: jest.fn() }) },
  KeyboardControllerNative: { viewPositionInWindow: jest.fn() },
}));

test.each([
  // A tab bar of 84 points lies between the screen and the window's edge.
  ['the screen in front ends at the keyboard', true, 300 - 84],
  ['a covered one keeps its height', false, 0],
])('%s', async (_name, isActive, paddingBottom) => {
  const native = jest.requireActual<{ findNodeHandle: object }>('react-native');
  // The property is replaced through its getter. Any tag but 0 will do, since without one the
  // component skips measuring and takes the room below as 0.
  jest.spyOn(native, 'findNodeHandle', 'get').mockReturnValue(() => 1);
  const height = makeMutable(0);
  jest.mocked(keyboard.useReanimatedKeyboardAnimation).mockReturnValue({ height, progress: makeMutable(0) });
  // The lower edge is at 100 + 1150 = 1250, which leaves 84 of a window 1334 high.
  const position = { x: 0, y: 100, width: 750, height: 1334 - 100 - 84 };
  jest.mocked(keyboard.KeyboardControllerNative.viewPositionInWindow).mockResolvedValue(position);

  await render(
    <AboveKeyboard isActive={isActive}>
      <Text>Save</Text>
    </AboveKeyboard>,
  );
  // An open keyboard counts as negative: 300 - 84 = 216 of padding in front, while a covered
  // screen stays at 0.
  await act(() => height.set(-300));
  const frame = screen.getByText('Save').parent;
  await waitFor(() => expect(frame?.props.jestAnimatedStyle).toMatchObject({ value: { paddingBottom } }));
});

/*
 * Checks with simple fakes of a list and a field whether the list scrolls once the keyboard is
 * there, and how far.
 */
import { Keyboard, TextInput } from 'react-native';

import { isIOS } from './device';
import { followFocusedField } from './focusedField';

test.each([
  // The field ends at 944 of a list whose window shows 400.
  ['covered', 0, [[{ y: 560 }]]],
  ['in sight', 700, []],
])('a field that is %s when the keyboard has come', (_name, scrolled, expected) => {
  // Unscrolled, the content starts at 100 like the window, and 944 + 16 - 400 = 560 is more than
  // 0. Scrolled by 700 it starts at -600, and 560 is less than 700.
  const content = { measureInWindow: (tell: (x: number, y: number) => void) => tell(0, 100 - scrolled) };
  const area = {
    getInnerViewRef: () => content,
    measureInWindow: (tell: (...frame: number[]) => void) => tell(0, 100, 390, 400),
    scrollTo: jest.fn(),
  };
  const field = { measureLayout: (_to: unknown, tell: (...frame: number[]) => void) => tell(0, 900, 390, 44) };
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(field as never);
  const listen = jest.spyOn(Keyboard, 'addListener');

  followFocusedField(() => area as never);
  // Where no listener was added, there is no last call and this does nothing.
  listen.mock.lastCall?.[1]({} as never);
  // Android scrolls by itself.
  expect(area.scrollTo.mock.calls).toEqual(isIOS ? expected : []);
  listen.mockRestore();
});

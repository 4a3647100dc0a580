/*
 * Checks where the loading area puts its spinner as the screen's size changes. Measurements are
 * faked on the mocked native View, and each layout event makes the area measure again from the
 * current numbers.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import type { View } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { Screen } from '../layout/Screen';
import { LoadingArea } from './LoadingArea';

/**
 * The mocked class itself is needed, since the fake measuring methods go on its prototype.
 */
const native = jest.requireMock<{ default: typeof View }>('react-native/Libraries/Components/View/View');

test('the spinner stands in the middle of the screen, also once that was turned', async () => {
  // The fakes read this object at each call, so changing it is enough to turn the phone.
  const phone = { height: 820, top: 100 };
  Object.assign(native.default.prototype, {
    measure: (tell: (...frame: number[]) => void) => tell(0, 0, 390, phone.height),
    measureLayout: (_outer: unknown, tell: (...frame: number[]) => void) =>
      tell(0, phone.top, 390, phone.height - phone.top),
  });
  await renderWithApp(
    <Screen>
      <LoadingArea />
    </Screen>,
  );
  const area = screen.getByRole('img').parent!;
  // (820 - 20) / 2 - 100 = 300, with 20 as the spinner's size.
  expect(area).toHaveStyle({ paddingTop: 300 });

  phone.height = 420;
  await fireEvent(area, 'layout');
  // (420 - 20) / 2 - 100 = 100.
  expect(area).toHaveStyle({ paddingTop: 100 });
  // Where what stands above reaches the middle, it is in the middle of what is left.
  Object.assign(phone, { height: 400, top: 200 });
  // The height has to differ from the last one, or the area would skip the new measurement. Here
  // (400 - 20) / 2 - 200 = -10, so no padding is set.
  await fireEvent(area, 'layout');
  expect(area).toHaveStyle({ paddingTop: undefined });
});

/*
 * Follows Android's path down to the native module, whose calls are noted in order. The last one
 * decides what the screen does, since a request to hide also asks to show first.
 */
import ExpoScreenCapture from 'expo-screen-capture/build/ExpoScreenCapture';
import { setContentProtected } from './screenshots';

jest.mock('./device', () => ({ isIOS: false }));

test("hides Android's screen again when it may be a new one, and shows it when asked", async () => {
  const calls: string[] = [];
  jest.spyOn(ExpoScreenCapture, 'preventScreenCapture').mockImplementation(() => calls.push('hide'));
  jest.spyOn(ExpoScreenCapture, 'allowScreenCapture').mockImplementation(() => calls.push('show'));

  await setContentProtected(true);
  // Otherwise the first request's "hide" could pass for the second's.
  calls.length = 0;
  await setContentProtected(true);
  expect(calls.at(-1)).toBe('hide');
  await setContentProtected(false);
  expect(calls.at(-1)).toBe('show');
});

/*
 * Runs `shrinkPicture` against a fake image library and checks which side it asks to resize and
 * which file name comes back. No picture is decoded: the sizes in the table are simply what the
 * fake render reports.
 */
import { ImageManipulator } from 'expo-image-manipulator';
import { shrinkPicture } from './smallPicture';

jest.mock('expo-image-manipulator', () => ({ ImageManipulator: { manipulate: jest.fn() }, SaveFormat: {} }));

test.each([
  ['a photo', 4032, 3024, 'image/heic', { width: 512 }, 'Me.jpeg'],
  ['a high drawing', 600, 1200, 'image/png', { height: 512 }, 'Me.png'],
  ['a small one', 512, 300, 'image/jpeg', undefined, 'Me.HEIC'],
])('%s is sent small', async (_, width, height, type, size, fileName) => {
  // Returns the context itself, because `shrinkPicture` chains `renderAsync` onto the result of
  // `resize`.
  const resize = jest.fn().mockReturnThis();
  const saveAsync = () => Promise.resolve({ uri: 'file:///cache/small' });
  const context = { resize, renderAsync: () => Promise.resolve({ width, height, saveAsync }) };
  jest.mocked(ImageManipulator.manipulate).mockReturnValue(context as never);

  const sent = await shrinkPicture({ uri: 'file:///cache/Me.HEIC', fileName: 'Me.HEIC', type }, 512);
  expect(resize.mock.calls).toEqual(size ? [[size]] : []);
  expect(sent.fileName).toBe(fileName);
});

/*
 * Renders a picture once to learn its size. Only when the longer side is over the limit does it
 * resize, encode and save a copy.
 */
import { File } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { nameSmallCopy, type PickedFile } from './pickedFile';

/** Gives a picture that is at most this many pixels wide and high. */
export async function shrinkPicture(picture: PickedFile, side: number): Promise<PickedFile> {
  const context = ImageManipulator.manipulate(picture.uri);
  const { width, height } = await context.renderAsync();
  if (Math.max(width, height) <= side) return picture;

  const copy = nameSmallCopy(picture);
  // One side is enough, as the other follows in proportion: 4032 by 3024 with a limit of 512
  // becomes 512 by 384.
  const small = await context.resize(width > height ? { width: side } : { height: side }).renderAsync();
  const format = copy.type === 'image/png' ? SaveFormat.PNG : SaveFormat.JPEG;
  const { uri } = await small.saveAsync({ format, compress: 0.8 });
  return { ...copy, uri, fileSize: new File(uri).size };
}

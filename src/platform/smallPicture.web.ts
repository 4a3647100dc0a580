/*
 * Decodes a picture in the browser and draws it on a canvas at a reduced scale, unless it is
 * already small and of a listed type.
 */
import { nameSmallCopy, type PickedFile } from './pickedFile';

const SENT_AS_THEY_ARE = ['image/jpeg', 'image/png', 'image/webp', 'image/gif'];

/** Rejects when the browser can't read the picture. */
export async function shrinkPicture(picture: PickedFile, side: number): Promise<PickedFile> {
  const { uri, type = '' } = picture;
  const image = new Image();
  image.src = uri;
  await image.decode();
  const { naturalWidth, naturalHeight } = image;
  // Capped at 1 so that a small picture is not enlarged: 1024 by 768 with a side of 512 gives 0.5,
  // while 300 by 200 gives 1.
  const scale = Math.min(1, side / Math.max(naturalWidth, naturalHeight));
  // A small picture of another type, or of none, still goes through the canvas to be encoded anew.
  if (scale === 1 && SENT_AS_THEY_ARE.includes(type)) return picture;

  const canvas = document.createElement('canvas');
  // A long strip still has a line of pixels.
  canvas.width = Math.ceil(naturalWidth * scale);
  canvas.height = Math.ceil(naturalHeight * scale);
  canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height);
  const copy = nameSmallCopy(picture);
  const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, copy.type));
  if (!content) throw new Error('The picture has no size');
  return { ...copy, uri: URL.createObjectURL(content), fileSize: content.size };
}

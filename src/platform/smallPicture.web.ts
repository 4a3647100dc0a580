import type { PickedFile } from './pickedFile';

const SENT_AS_THEY_ARE = ['image/jpeg', 'image/png', 'image/webp', 'image/gif'];
/** Only a camera's formats can do without transparency. */
const FROM_CAMERA = /jpe?g|hei[cf]/;

/** Rejects when the browser can't read the picture. */
export async function shrinkPicture(picture: PickedFile, side: number): Promise<PickedFile> {
  const { uri, fileName = 'picture', type: givenType = '' } = picture;
  const image = new Image();
  image.src = uri;
  await image.decode();
  const { naturalWidth, naturalHeight } = image;
  const scale = Math.min(1, side / Math.max(naturalWidth, naturalHeight));
  if (scale === 1 && SENT_AS_THEY_ARE.includes(givenType)) return picture;

  const canvas = document.createElement('canvas');
  // A long strip still has a line of pixels.
  canvas.width = Math.ceil(naturalWidth * scale);
  canvas.height = Math.ceil(naturalHeight * scale);
  canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height);
  const type = FROM_CAMERA.test(givenType) ? 'image/jpeg' : 'image/png';
  const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type));
  if (!content) throw new Error('The picture has no size');
  const name = `${fileName.replace(/\.\w+$/, '')}.${type === 'image/jpeg' ? 'jpg' : 'png'}`;
  return { uri: URL.createObjectURL(content), fileName: name, fileSize: content.size, type };
}

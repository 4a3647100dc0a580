import sharp, { type Sharp } from 'sharp';
import { answerServer } from './helperProcess.ts';

const MAX_PIXELS = 50_000_000;
/** What a 12-megapixel camera takes. */
const MAX_LENGTH = 4032;
const THUMBNAIL_LENGTH = 320;

interface StoredPicture {
  content: Uint8Array;
  contentType: 'image/jpeg' | 'image/png';
  extension: 'jpg' | 'png';
}

export interface PreparedPicture {
  picture: StoredPicture;
  thumbnail: StoredPicture;
}

const toJpeg = async (image: Sharp): Promise<StoredPicture> => ({
  content: await image.flatten({ background: '#fff' }).jpeg({ quality: 85 }).toBuffer(),
  contentType: 'image/jpeg',
  extension: 'jpg',
});

/** Sharp keeps no metadata unless it is told to. */
async function prepare(file: Uint8Array): Promise<PreparedPicture> {
  const upright = sharp(file, { limitInputPixels: MAX_PIXELS, failOn: 'error' }).autoOrient();
  const { format } = await upright.metadata();
  const within = (length: number) =>
    upright.clone().resize(length, length, { fit: 'inside', withoutEnlargement: true });
  const thumbnail = await toJpeg(within(THUMBNAIL_LENGTH));
  if (format !== 'png') return { picture: await toJpeg(within(MAX_LENGTH)), thumbnail };
  const content = await within(MAX_LENGTH).png().toBuffer();
  return { picture: { content, contentType: 'image/png', extension: 'png' }, thumbnail };
}

answerServer(prepare);

import { PICTURE_TOO_LARGE_MESSAGE } from '../../../common/rules/texts.ts';
import { MAX_FILE_SIZE_BYTES } from '../../../common/rules/limits.ts';
import { Refusal } from '../../frame/refusal.ts';
import { createHelpers, FailedWork } from './helperProcess.ts';
import type { PreparedPicture } from './pictureProcess.ts';

/** A picture is what its first bytes say, whatever its name claims. */
const READABLE = [/^\x89PNG/, /^\xff\xd8\xff/, /^GIF8/, /^RIFF.{4}WEBP/s];
const HEIC = /^.{4}ftyp(hei[cmsx]|hev|mif1|msf1)/s;

const prepare = createHelpers<Uint8Array, PreparedPicture>('./pictureProcess.ts');

/**
 * Makes an upload fit to keep: upright, without the place where it was taken, and with a thumbnail. Refuses what is no
 * picture. It takes a second or two, so call it outside transactions.
 */
export async function prepareReceiptPicture(file: Uint8Array, householdId: string) {
  const start = Buffer.from(file.subarray(0, 16)).toString('latin1');
  if (file.length > MAX_FILE_SIZE_BYTES) throw new Refusal(PICTURE_TOO_LARGE_MESSAGE);
  if (HEIC.test(start)) throw new Refusal("HEIC pictures can't be read here. Please save this one as a JPEG first.");
  if (!READABLE.some((format) => format.test(start))) throw new Refusal('This file is not a picture.');
  try {
    return await prepare(file, { householdId });
  } catch (error) {
    if (!(error instanceof FailedWork)) throw error;
    throw new Refusal(
      error.message.includes('pixel limit')
        ? 'This picture has more than 50 megapixels. Please choose a smaller one.'
        : "This picture is damaged and can't be opened.",
    );
  }
}

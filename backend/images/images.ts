import type { Context, Scope, Visit } from '../frame/context.ts';
import { HOUR_MS, stampAfter } from '../frame/dates.ts';
import { Refusal } from '../frame/refusal.ts';
import { hashToken, newToken } from '../frame/secrets.ts';

export const UPLOAD_PATH = '/images/upload';

/** The one folder that takes documents as well as pictures. */
export const ATTACHMENTS_FOLDER = 'attachments';

/** Lets the caller upload into a folder for an hour. Gives the `info` of the upload mutations. */
export async function signUpload({ db }: Context, folder: string) {
  const now = new Date();
  const signature = newToken();
  // Each upload clears away what earlier ones left: their grants, and files whose form was never saved.
  await db.deleteFrom('uploadGrant').where('expiresAt', '<', now.toISOString()).execute();
  await db.deleteFrom('image').where('expiresAt', '<', now.toISOString()).execute();
  await db
    .insertInto('uploadGrant')
    .values({ signatureHash: hashToken(signature), folder, expiresAt: stampAfter(now, HOUR_MS) })
    .execute();
  const timestamp = Math.floor(now.getTime() / 1000);
  return {
    path: UPLOAD_PATH,
    requestParams: { timestamp, folder, signature, api_key: 'household-server', upload_preset: folder },
  };
}

/** Keeps an upload of this household for the record that is about to use it. Any other public id is refused. */
export async function claimImage({ db }: Scope, publicId: string, field?: string) {
  const image = await db
    .updateTable('image')
    .set({ expiresAt: null })
    .where('id', '=', publicId)
    .returning(['id', 'contentType', 'extension', 'sizeBytes'])
    .executeTakeFirst();
  if (!image) throw new Refusal('This upload could not be found.', { field });
  return image;
}

export async function deleteImage({ db }: Scope, publicId: string | null) {
  if (publicId) await db.deleteFrom('image').where('id', '=', publicId).execute();
}

export const imageUrl = ({ baseUrl }: Pick<Visit, 'baseUrl'>, publicId: string | null) =>
  publicId && `${baseUrl}/images/${publicId}`;

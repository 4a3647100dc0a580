import { sql } from 'kysely';
import type { Context, Scope, Visit } from '../frame/context.ts';
import { HOUR_MS, stampAfter } from '../frame/dates.ts';
import { defineJob } from '../frame/jobs.ts';
import { Refusal } from '../frame/refusal.ts';
import { hashToken, newToken } from '../frame/secrets.ts';

export const UPLOAD_PATH = '/images/upload';

/** The one folder that takes documents as well as pictures. */
export const ATTACHMENTS_FOLDER = 'attachments';

/** Lets the caller upload one file into a folder, within an hour and this session. Gives the `info` of the mutations. */
export async function signUpload({ db, now, caller: { sessionId } }: Context, folder: string) {
  const signature = newToken();
  await db
    .insertInto('uploadGrant')
    .values({ signatureHash: hashToken(signature), folder, sessionId, expiresAt: stampAfter(now(), HOUR_MS) })
    .execute();
  const timestamp = Math.floor(now().getTime() / 1000);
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

/** A query to delete files that no record uses. Each use has a foreign key, so the database itself knows them all. */
async function deleteUnused({ db }: Scope) {
  const { rows: uses } = await sql<{ table: string; column: string }>`
    select tables.name as "table", keys."from" as "column"
    from sqlite_schema as tables, pragma_foreign_key_list(tables.name) as keys
    where keys."table" = ${'image'}
  `.execute(db);
  return uses.reduce((query, use) => {
    // To the type checker, one column that holds the id of a file is like another.
    const { table, column } = use as { table: 'attachment'; column: 'publicId' };
    return query.where('id', 'not in', db.selectFrom(table).select(column).where(column, 'is not', null));
  }, db.deleteFrom('image'));
}

/** Deletes a file unless another record uses it. Call it once the record that did so has let go of it. */
export async function deleteImage(scope: Scope, publicId: string | null) {
  if (publicId) await (await deleteUnused(scope)).where('id', '=', publicId).execute();
}

/** Deletes the files that nothing uses, but gives a form that is still open a day to be saved. */
export const forgetUnusedImages = defineJob({
  name: 'images.forgetUnused',
  everyMs: HOUR_MS,
  run: ({ transact }) =>
    transact(async (scope) => {
      const now = scope.now().toISOString();
      await scope.db.deleteFrom('uploadGrant').where('expiresAt', '<', now).execute();
      const images = await deleteUnused(scope);
      await images.where(({ or, eb }) => or([eb('expiresAt', 'is', null), eb('expiresAt', '<', now)])).execute();
    }),
});

export const imageUrl = <Id extends string | null>({ baseUrl }: Pick<Visit, 'baseUrl'>, publicId: Id) =>
  publicId && `${baseUrl}/images/${publicId}`;

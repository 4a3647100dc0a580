import { sql } from 'kysely';
import type { Context, Scope, Visit } from '../frame/context.ts';
import { DAY_MS, HOUR_MS, stampAfter } from '../frame/dates.ts';
import { defineJob } from '../frame/jobs.ts';
import { Refusal } from '../frame/refusal.ts';
import { hashToken, newToken } from '../frame/secrets.ts';

const UPLOAD_PATH = '/images/upload';

/** The address tells which signature is to come, without giving it away. */
export const UPLOAD_ROUTE = `${UPLOAD_PATH}/:signatureHash`;

/** How long a file waits for the record that is to use it. */
export const UNUSED_LIFE_MS = DAY_MS;
const MAX_UNUSED_BYTES = 50_000_000;

/** The one folder that takes documents as well as pictures. */
export const ATTACHMENTS_FOLDER = 'attachments';

/** Lets the caller upload one file into a folder, within an hour and this session. Gives the `info` of the mutations. */
export async function signUpload({ db, now, caller: { sessionId } }: Context, folder: string) {
  const signature = newToken();
  const signatureHash = hashToken(signature);
  await db
    .insertInto('uploadGrant')
    .values({ signatureHash, folder, sessionId, expiresAt: stampAfter(now(), HOUR_MS) })
    .execute();
  const timestamp = Math.floor(now().getTime() / 1000);
  return {
    path: `${UPLOAD_PATH}/${signatureHash}`,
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

/** Refuses an upload while the household has too much that nothing uses. What has waited for an hour makes room. */
export async function requireRoomForUpload({ unscopedDb: db }: Visit, householdId: string, now: Date) {
  const unused = db.selectFrom('image').where('householdId', '=', householdId).where('expiresAt', 'is not', null);
  const hasRoom = async () => {
    const { bytes } = await unused
      .select(({ fn }) => fn.sum<number | null>('sizeBytes').as('bytes'))
      .executeTakeFirstOrThrow();
    return (bytes ?? 0) < MAX_UNUSED_BYTES;
  };
  if (await hasRoom()) return;
  await db
    .deleteFrom('image')
    .where('householdId', '=', householdId)
    .where('expiresAt', '<', stampAfter(now, UNUSED_LIFE_MS - HOUR_MS))
    .execute();
  if (!(await hasRoom())) throw new Refusal('Your household has uploaded a lot just now. Please try again in an hour.');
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

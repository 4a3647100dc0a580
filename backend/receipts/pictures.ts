import type { Scope } from '../frame/context.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { newToken } from '../frame/secrets.ts';
import type { PreparedPicture } from './reading/pictureProcess.ts';

/** Puts a picture on the image host and gives its public id. */
export async function storePicture({ db }: Scope, { content, contentType, extension }: PreparedPicture['picture']) {
  const id = newToken();
  const values = { id, content, contentType, extension, sizeBytes: content.length };
  await db.insertInto('image').values(values).execute();
  return id;
}

/** Keeps a picture a second time, since a file belongs to one transaction at most. */
export async function copyPicture(scope: Scope, id: string | null) {
  const picture = await scope.db
    .selectFrom('image')
    .select(['content', 'contentType', 'extension'])
    .where('id', '=', id ?? '')
    .executeTakeFirst();
  return picture ? storePicture(scope, picture as PreparedPicture['picture']) : null;
}

/** What is known of a picture without its content. */
export const loadPictureFacts = defineRowLoader(({ db }, ids) =>
  db.selectFrom('image').select(['id', 'extension', 'sizeBytes']).where('id', 'in', ids).execute(),
);

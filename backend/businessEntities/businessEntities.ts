import type { Updateable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { changedText, optionalColor, optionalText, requiredText } from '../frame/input.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { mergeNotes } from '../frame/merging.ts';
import { moveReferences } from '../frame/references.ts';
import { found } from '../frame/refusal.ts';
import { requireRoom } from '../frame/room.ts';
import type { Tables } from '../frame/tables.ts';
import type { UpsertBusinessEntityInput } from '../generated/resolvers.ts';
import { claimImage, deleteImage } from '../images/images.ts';

const MAX_NAME_LENGTH = 100;
const MAX_BUSINESSES = 100;
const MAX_NOTES_LENGTH = 5000;

/** A business as the schema's `BusinessEntity`; null for an absent id, which stands for the household itself. */
export const loadBusinessEntity = defineRowLoader(({ db }, ids) =>
  db.selectFrom('businessEntity').selectAll().where('id', 'in', ids).execute(),
);

export const listBusinessEntities = ({ db }: Scope) =>
  db.selectFrom('businessEntity').selectAll().orderBy('id').execute();

export async function updateBusinessEntity(scope: Scope, id: string, changes: Updateable<Tables['businessEntity']>) {
  const before = found(await loadBusinessEntity(scope, id), 'business');
  const after = await scope.db
    .updateTable('businessEntity')
    .set({ ...changes, updatedAt: scope.now().toISOString() })
    .where('id', '=', id)
    .returningAll()
    .executeTakeFirstOrThrow();
  if (after.logoId !== before.logoId) await deleteImage(scope, before.logoId);
  return after;
}

export async function upsertBusinessEntity(scope: Scope, input: UpsertBusinessEntityInput) {
  const before = await loadBusinessEntity(scope, input.id);
  const values = {
    description: optionalText(input.description, 'description', MAX_NOTES_LENGTH),
    notes: optionalText(mergeNotes(before?.notes, input.previousNotes, input.notes), 'notes', MAX_NOTES_LENGTH),
    color: optionalColor(input.color, 'color'),
    structure: input.structure,
    // The input's `logoUrl` is the public id of an upload.
    logoId: optionalText(input.logoUrl, 'logoUrl'),
  };
  if (values.logoId) await claimImage(scope, values.logoId, 'logoUrl');
  if (input.id) {
    return updateBusinessEntity(scope, input.id, { ...values, name: changedText(input.name, 'name', MAX_NAME_LENGTH) });
  }

  await requireRoom(scope, 'businessEntity', MAX_BUSINESSES, 'businesses');
  const createdAt = scope.now().toISOString();
  const name = requiredText(input.name, 'name', MAX_NAME_LENGTH);
  return scope.db
    .insertInto('businessEntity')
    .values({ ...values, id: newId(), name, createdAt, updatedAt: createdAt })
    .returningAll()
    .executeTakeFirstOrThrow();
}

/** What was assigned to the business goes back to the household: transactions at once, the rest by its foreign keys. */
export async function deleteBusinessEntity(scope: Scope, id: string) {
  await moveReferences(scope, 'businessEntity', id);
  const deleted = await scope.db
    .deleteFrom('businessEntity')
    .where('id', '=', id)
    .returning('logoId')
    .executeTakeFirst();
  await deleteImage(scope, found(deleted, 'business').logoId);
}

import { MAX_TAG_NAME_LENGTH } from '../../common/rules/limits.ts';
import { toNameKey } from '../../common/rules/names.ts';
import { TAG_NAME_TAKEN_MESSAGE } from '../../common/rules/texts.ts';
import { deleteInBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { changedText, optionalColor, requiredText } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { moveReferences } from '../frame/references.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { requireRoom } from '../frame/room.ts';
import type { Row } from '../frame/tables.ts';
import type { CreateTransactionTagInput, UpdateTransactionTagInput } from '../generated/resolvers.ts';

export type Tag = Row<'tag'>;

const MAX_TAGS = 1000;

const DEFAULT_TAGS = [
  { name: 'Tax', color: '#0090ff' },
  { name: 'Reimburse', color: '#30a46c' },
  { name: 'Vacation', color: '#e07a35' },
  { name: 'Subscription', color: '#8e4ec6' },
] as const;

export type DefaultTag = (typeof DEFAULT_TAGS)[number]['name'];

export const addDefaultTags = ({ db }: Scope) =>
  insertMany(
    db,
    'tag',
    DEFAULT_TAGS.map((tag, order) => ({ ...tag, id: newId(), order })),
  );

export const listTags = ({ db }: Scope) => db.selectFrom('tag').selectAll().orderBy('order').execute();

const findTag = (tags: Tag[], id: string) =>
  found(
    tags.find((tag) => tag.id === id),
    'tag',
  );

function refuseTakenName(others: Tag[], name: string) {
  if (others.some((tag) => toNameKey(tag.name) === toNameKey(name))) {
    throw new Refusal(TAG_NAME_TAKEN_MESSAGE, { field: 'name' });
  }
}

async function saveOrder(scope: Scope, tags: Tag[]) {
  for (const [order, tag] of tags.entries()) {
    if (tag.order !== order) await scope.db.updateTable('tag').set({ order }).where('id', '=', tag.id).execute();
  }
  return listTags(scope);
}

export async function createTag(scope: Scope, input: CreateTransactionTagInput) {
  await requireRoom(scope, 'tag', MAX_TAGS, 'tags');
  const tags = await listTags(scope);
  const name = requiredText(input.name, 'name', MAX_TAG_NAME_LENGTH);
  const color = requiredText(optionalColor(input.color, 'color'), 'color');
  refuseTakenName(tags, name);
  return scope.db
    .insertInto('tag')
    .values({ id: newId(), name, color, order: tags.length })
    .returningAll()
    .executeTakeFirstOrThrow();
}

export async function updateTag(scope: Scope, input: UpdateTransactionTagInput) {
  const tags = await listTags(scope);
  const tag = findTag(tags, input.id);
  const name = changedText(input.name, 'name', MAX_TAG_NAME_LENGTH) ?? tag.name;
  const color = changedText(optionalColor(input.color, 'color'), 'color') ?? tag.color;
  refuseTakenName(tags.toSpliced(tags.indexOf(tag), 1), name);
  await scope.db.updateTable('tag').set({ name, color }).where('id', '=', tag.id).execute();
  return { ...tag, name, color };
}

/** Puts a tag at a position counted from 0, and gives all tags in their new order. */
export async function moveTag(scope: Scope, id: string, position: number) {
  const tags = await listTags(scope);
  const tag = findTag(tags, id);
  return saveOrder(scope, tags.toSpliced(tags.indexOf(tag), 1).toSpliced(Math.max(0, position), 0, tag));
}

export async function deleteTag(scope: Scope, id: string) {
  const { db } = scope;
  await moveReferences(scope, 'tag', id);
  const links = db.selectFrom('transactionTag').select('transactionId').where('tagId', '=', id);
  await deleteInBatches((max) =>
    db
      .deleteFrom('transactionTag')
      .where('tagId', '=', id)
      .where('transactionId', 'in', links.limit(max))
      .executeTakeFirstOrThrow(),
  );
  found(await db.deleteFrom('tag').where('id', '=', id).returning('id').executeTakeFirst(), 'tag');
  await saveOrder(scope, await listTags(scope));
}

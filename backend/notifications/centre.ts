import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { toPage } from '../frame/input.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { QueryActivityEventsArgs } from '../generated/resolvers.ts';
import { definitionOf, TYPE_NAMES } from './types.ts';

type Notification = Row<'notification'>;

const selectOwn = ({ db, userId }: Scope) => db.selectFrom('notification').selectAll().where('userId', '=', userId);

const updateOwn = ({ db, userId }: Scope) =>
  db.updateTable('notification').where('userId', '=', userId).where('dismissedAt', 'is', null);

/** An item's place in the order, which stays when others come or go. */
const toCursor = ({ isPinned, createdAt, id }: Notification) =>
  Buffer.from([Number(isPinned), createdAt, id].join(' ')).toString('base64url');

function readCursor(cursor: string) {
  const [, isPinned, createdAt, id] = /^([01]) (\S+) (\S+)$/.exec(Buffer.from(cursor, 'base64url').toString()) ?? [];
  if (!id) throw new Refusal('This place in the list is not known. Please load it again.');
  return sql`(${Number(isPinned)}, ${createdAt}, ${id})`;
}

/** A page of what the member hasn't dismissed: what is pinned, and then the rest, each with the newest first. */
export async function listNotifications(scope: Scope, { first, after, excludeEventTypes }: QueryActivityEventsArgs) {
  const size = toPage({ limit: first }).size;
  const types = TYPE_NAMES.filter((type) => !excludeEventTypes?.includes(definitionOf(type).eventType));
  const rows = await selectOwn(scope)
    .where('dismissedAt', 'is', null)
    .where('type', 'in', types)
    .$if(Boolean(after), (query) => query.where(sql<boolean>`(isPinned, createdAt, id) < ${readCursor(after ?? '')}`))
    .orderBy('isPinned', 'desc')
    .orderBy('createdAt', 'desc')
    .orderBy('id', 'desc')
    .limit(size + 1)
    .execute();
  const edges = rows.slice(0, size).map((node) => ({ node, cursor: toCursor(node) }));
  return {
    edges,
    pageInfo: {
      hasNextPage: rows.length > size,
      hasPreviousPage: Boolean(after),
      startCursor: edges[0]?.cursor ?? null,
      endCursor: edges.at(-1)?.cursor ?? null,
    },
  };
}

/** Also one that has left the centre: a phone may still show it. */
export const findNotification = async (scope: Scope, id: string) =>
  (await selectOwn(scope).where('id', '=', id).executeTakeFirst()) ?? null;

const requireNotification = async (scope: Scope, id: string) =>
  found(await findNotification(scope, id), 'notification');

export async function markRead(scope: Scope, id: string) {
  const { readAt } = await requireNotification(scope, id);
  const now = scope.now().toISOString();
  if (!readAt) {
    await scope.db.updateTable('notification').set({ readAt: now }).where('id', '=', id).execute();
  }
  return requireNotification(scope, id);
}

export async function markAllRead(scope: Scope) {
  await updateOwn(scope).set({ readAt: scope.now().toISOString() }).where('readAt', 'is', null).execute();
}

export async function dismiss(scope: Scope, id: string) {
  await requireNotification(scope, id);
  await updateOwn(scope).set({ dismissedAt: scope.now().toISOString() }).where('id', '=', id).execute();
  return requireNotification(scope, id);
}

/** What is pinned asks for something to be done, and stays. */
export async function dismissAll(scope: Scope) {
  await updateOwn(scope).set({ dismissedAt: scope.now().toISOString() }).where('isPinned', '=', false).execute();
}

export async function markSeen(scope: Scope) {
  await updateOwn(scope).set({ seenAt: scope.now().toISOString() }).where('seenAt', 'is', null).execute();
}

export async function hasUnseen({ db }: Scope, userId: string) {
  const unseen = db.selectFrom('notification').select('id').where('userId', '=', userId).where('seenAt', 'is', null);
  return (await unseen.where('dismissedAt', 'is', null).limit(1).executeTakeFirst()) !== undefined;
}

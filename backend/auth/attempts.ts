import type { Visit } from '../frame/context.ts';
import { stampAfter } from '../frame/dates.ts';
import { Refusal } from '../frame/refusal.ts';
import { hashToken } from '../frame/secrets.ts';

export const tooManyTries = () =>
  new Refusal('Too many attempts. Please try again later.', { code: 'TOO_MANY_REQUESTS' });

/**
 * A count that lapses `lifeMs` after it began. The key is stored as a hash, since it holds what people typed into
 * the address field, which now and then is their password.
 */
export function attempts({ unscopedDb: db, now }: Visit, key: string, lifeMs: number) {
  const keyHash = hashToken(key);

  async function count() {
    const row = await db
      .selectFrom('attemptCount')
      .select('count')
      .where('keyHash', '=', keyHash)
      .where('expiresAt', '>', now().toISOString())
      .executeTakeFirst();
    return row?.count ?? 0;
  }

  async function clear() {
    await db.deleteFrom('attemptCount').where('keyHash', '=', keyHash).execute();
  }

  /** Counts one more and gives the new count. */
  async function add() {
    const before = await count();
    if (before === 0) await clear();
    await db
      .insertInto('attemptCount')
      .values({ keyHash, count: 1, expiresAt: stampAfter(now(), lifeMs) })
      .onConflict((conflict) => conflict.doUpdateSet({ count: before + 1 }))
      .execute();
    return before + 1;
  }

  /** Uncounts one that was counted before its outcome was known. */
  async function takeBack() {
    await db
      .updateTable('attemptCount')
      .set(({ eb }) => ({ count: eb('count', '-', 1) }))
      .where('keyHash', '=', keyHash)
      .where('count', '>', 0)
      .execute();
  }

  return { count, add, takeBack, clear };
}

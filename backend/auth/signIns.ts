/*
 * Keeps the rows that say how a member signs in, and reads the providers linked to them. A row is
 * added within a scope, while the later changes and lookups take a plain database handle and name
 * the member themselves.
 */
import type { Updateable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import type { Db, Tables } from '../frame/tables.ts';

/**
 * Without the two ids, no change can hand a row over to another member or household.
 */
type SignInChanges = Omit<Updateable<Tables['signIn']>, 'userId' | 'householdId'>;

export async function addSignIn({ db }: Scope, userId: string, values: SignInChanges) {
  await db
    .insertInto('signIn')
    .values({ ...values, userId })
    .execute();
}

export async function updateSignIn(db: Db, userId: string, changes: SignInChanges) {
  await db.updateTable('signIn').set(changes).where('userId', '=', userId).execute();
}

/** A member with all that decides whether they may sign in. */
export function findSignIn(db: Db, by: { email: string } | { userId: string }) {
  const query = db
    .selectFrom('signIn')
    .innerJoin('user', 'user.id', 'signIn.userId')
    .innerJoin('household', 'household.id', 'user.householdId')
    .selectAll('signIn')
    .select(['user.email', 'household.isBlocked', 'household.isDemo']);
  return (
    'email' in by ? query.where('user.email', '=', by.email) : query.where('user.id', '=', by.userId)
  ).executeTakeFirst();
}

export type SignIn = NonNullable<Awaited<ReturnType<typeof findSignIn>>>;

export async function listProviders(db: Db, userId: string) {
  // One member may hold several identities of the same provider, as the table's key is provider
  // and subject, so duplicates are dropped.
  const rows = await db
    .selectFrom('providerIdentity')
    .select('provider')
    .distinct()
    .where('userId', '=', userId)
    .orderBy('provider')
    .execute();
  return rows.map(({ provider }) => provider);
}

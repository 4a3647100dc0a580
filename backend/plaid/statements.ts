import type { LiabilitiesObject } from 'plaid';
import type { Scope } from '../frame/context.ts';
import { loadAccount } from '../accounts/accounts.ts';
import { isAtPlaid, loadCredential } from '../institutions/institutions.ts';
import { optionalCents } from './accountTypes.ts';
import type { Accounts } from './bankTransactions.ts';

declare module '../frame/feature.ts' {
  interface Feature {
    /** Called when a card has a new statement. */
    onStatementsTold?: (scope: Scope) => Promise<void>;
  }
}

/** Keeps the latest statement of each card. */
export async function takeInStatements(scope: Scope, accounts: Accounts, { credit }: LiabilitiesObject) {
  let isAnyNew = false;
  for (const card of credit ?? []) {
    const accountId = accounts.get(card.account_id ?? '')?.id;
    const { last_statement_issue_date: closesOn, next_payment_due_date: dueDate } = card;
    const cents = optionalCents(card.last_statement_balance);
    if (!accountId || !closesOn || !dueDate || cents === null) continue;
    const { numInsertedOrUpdatedRows } = await scope.db
      .insertInto('plaidStatement')
      .values({ accountId, closesOn, dueDate, cents })
      .onConflict((conflict) => conflict.doNothing())
      .executeTakeFirstOrThrow();
    isAnyNew ||= (numInsertedOrUpdatedRows ?? 0n) > 0n;
  }
  if (isAnyNew) for (const feature of scope.features) await feature.onStatementsTold?.(scope);
}

/** What a card's own bank has told, the earliest first; nothing for a card that isn't linked with a real one. */
export async function readStatements(scope: Scope, accountId: string) {
  const account = await loadAccount(scope, accountId);
  const credential = await loadCredential(scope, account?.credentialId);
  if (!credential || !isAtPlaid(credential.institutionId)) return undefined;
  return scope.db
    .selectFrom('plaidStatement')
    .selectAll()
    .where('accountId', '=', accountId)
    .orderBy('closesOn')
    .execute();
}

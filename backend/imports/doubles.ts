import { loadAccount, type Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { listWithSame } from '../transactions/doubles.ts';
import type { FileImport } from './imports.ts';
import { selectNew } from './steps.ts';

/** Finds the accounts that have what a file would bring into another one. */
export async function listDoublesOfFile(scope: Scope, { id, choices, hasBalances }: FileImport) {
  if (hasBalances) return [];
  const doubles: { account: Account; chosenName: string }[] = [];
  for (const [accountName, choice] of Object.entries(choices.accounts)) {
    if (!choice) continue;
    const chosen = typeof choice === 'string' ? await loadAccount(scope, choice) : choice;
    const accounts = await listWithSame(scope, ([first, last], count) =>
      selectNew(scope, id)
        .select(['transactionId as id', 'date', 'cents', 'words'])
        .where('accountName', '=', accountName)
        .where('date', '>=', first)
        .where('date', '<=', last)
        .orderBy('date', 'desc')
        .limit(count)
        .execute(),
    );
    for (const account of accounts) {
      if (account.id !== choice) doubles.push({ account, chosenName: chosen?.name ?? accountName });
    }
  }
  return doubles;
}

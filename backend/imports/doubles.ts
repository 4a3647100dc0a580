import { once, sortBy } from 'es-toolkit';
import { loadAccount, type Account } from '../accounts/accounts.ts';
import { isForAllAccounts } from '../../common/rules/statements/nameList.ts';
import type { Scope } from '../frame/context.ts';
import { createDoubleFinder } from '../transactions/doubles.ts';
import type { FileImport } from './imports.ts';
import { readAll, selectNew } from './steps.ts';

const readSome = (scope: Scope, importId: string, limit: number, after = 0) =>
  selectNew(scope, importId)
    .select(['line', 'accountName', 'transactionId as id', 'date', 'cents', 'words'])
    .where('line', '>', after)
    .orderBy('line')
    .limit(limit)
    .execute();

type NewRow = Awaited<ReturnType<typeof readSome>>[number];

/** Gives the new rows of an account by its name in the file, the latest first. */
async function readByAccount(scope: Scope, importId: string) {
  const rows = await readAll(
    async (work) => work(scope),
    (_, limit, last?: NewRow) => readSome(scope, importId, limit, last?.line),
  );
  const byAccount = Map.groupBy(sortBy(rows, ['date']).reverse(), ({ accountName }) => accountName);
  return (accountName: string) => byAccount.get(accountName) ?? [];
}

/**
 * Finds possible duplicates among accounts: those that have the transactions that a file would bring into another one.
 */
export async function listDoublesOfFile(scope: Scope, { id, choices, hasBalances, names }: FileImport) {
  if (hasBalances) return [];
  const findSame = await createDoubleFinder(scope, { isForAll: isForAllAccounts(names) });
  const readFile = once(() => readByAccount(scope, id));
  const doubles: { account: Account; isSelfKept: boolean; listName: string | null; chosenName: string }[] = [];
  for (const [accountName, choice] of Object.entries(choices.accounts)) {
    if (!choice) continue;
    const chosen = typeof choice === 'string' ? await loadAccount(scope, choice) : choice;
    for (const same of await findSame(async () => (await readFile())(accountName))) {
      if (same.account.id !== choice) doubles.push({ ...same, chosenName: chosen?.name ?? accountName });
    }
  }
  return doubles;
}

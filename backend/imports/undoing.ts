import type { Scope, Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import { deleteAccount } from '../accounts/editing.ts';
import { removeTransactions } from '../transactions/writes.ts';
import { restoreHistory } from './balances.ts';
import { changeImport, forgetImport, requireImport } from './imports.ts';
import { removeMade } from './madeNames.ts';
import { inSteps, isAmongLines, selectNew } from './steps.ts';

/** Takes back what the rows of these lines have brought. */
async function takeBack(scope: Scope, importId: string, lines: readonly number[]) {
  const rows = await selectNew(scope, importId).where(isAmongLines(lines)).select('transactionId').execute();
  // Budgets go back to what they had before, as if the rows had never come.
  await removeTransactions(
    scope,
    rows.map(({ transactionId }) => transactionId),
  );
  await scope.db.deleteFrom('fileImportRow').where('importId', '=', importId).where(isAmongLines(lines)).execute();
}

/**
 * Takes back all that a file has brought, whatever was changed since, with the accounts, categories and tags that it made and
 * that nothing else uses.
 */
export async function undo(transact: Transact<JobScope>, importId: string) {
  await inSteps(
    transact,
    (scope) => selectNew(scope, importId).where('entry', 'is', null),
    (scope, lines) => takeBack(scope, importId, lines),
  );
  await transact(async (scope) => {
    const { choices, changedHistories } = await requireImport(scope, importId);
    for (const changed of changedHistories ?? []) await restoreHistory(scope, changed);
    for (const id of choices.madeIds) {
      const account = scope.db.selectFrom('account').select('id').where('id', '=', id).where('deletedAt', 'is', null);
      const other = scope.db.selectFrom('transaction').select('id').where('accountId', '=', id).limit(1);
      if ((await account.executeTakeFirst()) && !(await other.executeTakeFirst())) await deleteAccount(scope, id);
    }
    await removeMade(scope, choices.madeNames);
  });
  await transact(async (scope) => {
    // One that has failed by itself is still to be told of.
    const { errorMessage } = await requireImport(scope, importId);
    if (errorMessage) await changeImport(scope, importId, { status: 'failed' });
    else await forgetImport(scope, importId);
  });
}

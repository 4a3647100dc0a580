import { groupBy } from 'es-toolkit';
import { toNameKey } from '../../common/rules/names.ts';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import type { Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import { isAmong } from '../frame/search.ts';
import { keepOtherNames } from '../merchants/merchants.ts';
import { nameOf } from '../transactions/sorting.ts';
import type { MarkEntry } from './references.ts';
import { readAll, selectEntries } from './steps.ts';

/**
 * What an account has already shows where names end: if a file calls a purchase at Tunebox "Tunebox Portland Me", all that it calls
 * so is Tunebox. Names that lead to a merchant go on to it.
 */
export async function keepLongerNames(transact: Transact<JobScope>, importId: string, mark: MarkEntry) {
  const merchants = new Map<string, string | null>();
  await readAll(transact, async (scope, limit, last?: { line: number }) => {
    const page = await selectEntries(scope, importId, limit, last)
      .innerJoin('transaction', 'transaction.id', 'knownId')
      .select('merchantId')
      .execute();
    return page.map(({ line, merchantId, entry }) => {
      const nameKey = toNameKey(nameOf(mark(JSON.parse(entry) as Entry), false));
      merchants.set(nameKey, merchants.has(nameKey) && merchants.get(nameKey) !== merchantId ? null : merchantId);
      return { line };
    });
  });
  const told = [...merchants].flatMap(([nameKey, merchantId]) => (merchantId ? { nameKey, merchantId } : []));
  await transact(async (scope) => {
    const known = await scope.db
      .selectFrom('merchantAlias')
      .select(['merchantId', 'nameKey'])
      .where(isAmong('merchantId', [...new Set(told.map(({ merchantId }) => merchantId))]))
      .execute();
    const namesOf = groupBy(
      known.filter(({ nameKey }) => !readName(nameKey).isNobody),
      ({ merchantId }) => merchantId,
    );
    const longer = told.filter(({ nameKey, merchantId }) =>
      namesOf[merchantId]?.some((name) => nameKey.startsWith(`${name.nameKey} `)),
    );
    await keepOtherNames(scope, longer);
  });
}

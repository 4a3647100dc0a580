import { groupBy } from 'es-toolkit';
import { toNameKey } from '../../common/rules/names.ts';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import type { Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import { isAmong } from '../frame/search.ts';
import { keepOtherNames } from '../merchants/merchants.ts';
import { nameOf } from './sorting.ts';
import { readAll } from './steps.ts';

/**
 * What an account has already shows where names end: if a file calls a purchase at Tunebox "Tunebox Portland Me", all that it calls
 * so is Tunebox. Names that lead to a merchant go on to it.
 */
export async function keepLongerNames(transact: Transact<JobScope>, importId: string) {
  const merchants = new Map<string, string | null>();
  await readAll(transact, async ({ db }, limit, last?: { line: number }) => {
    const page = await db
      .selectFrom('fileImportRow')
      .innerJoin('transaction', 'transaction.id', 'knownId')
      .select(['line', 'merchantId', (eb) => eb.ref('entry').$notNull().as('entry')])
      .where('importId', '=', importId)
      .where('line', '>', last?.line ?? 0)
      .where('entry', 'is not', null)
      .orderBy('line')
      .limit(limit)
      .execute();
    for (const { merchantId, entry } of page) {
      const nameKey = toNameKey(nameOf(JSON.parse(entry) as Entry, false));
      merchants.set(nameKey, (merchants.get(nameKey) ?? merchantId) === merchantId ? merchantId : null);
    }
    return page;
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

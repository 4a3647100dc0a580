import { sum, sumBy, uniq } from 'es-toolkit';
import { listAccounts, toCounted } from '../accounts/accounts.ts';
import { readBalanceCents, readSnapshotsByType } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents, toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type { QueryBusinessEntityFinancialsArgs } from '../generated/resolvers.ts';
import { readReport } from './reports.ts';

/** Each has reports of its own. */
const MAX_BUSINESSES = 100;

/** What the accounts of a business are worth, now and at the end of each month, as their screens tell it. */
async function readNetAssets(scope: Scope, id: string, { startDate, endDate }: QueryBusinessEntityFinancialsArgs) {
  const filters = { businessEntitySet: { businessEntityIds: [id] } };
  const accounts = toCounted(scope, await listAccounts(scope, filters));
  const balances = await Promise.all(accounts.map((account) => readBalanceCents(scope, account)));
  const snapshots = await readSnapshotsByType(scope, { filters, startDate, timeframe: 'month' });
  const byMonth = Map.groupBy(snapshots, ({ month }) => `${month}-01`);
  return {
    netAssets: fromCents(sum(balances)),
    monthlyNetAssets: [...byMonth]
      .filter(([month]) => month <= endDate)
      .map(([month, types]) => ({
        month,
        netAssets: fromCents(sumBy(types, ({ balance }) => toCents(balance))),
      })),
  };
}

/** The income and expenses of each business in a range of days, as its report has them, and its net assets. */
export async function readBusinessFinancials(scope: Scope, args: QueryBusinessEntityFinancialsArgs) {
  const { startDate, endDate } = args;
  const entityIds = uniq(args.entityIds);
  if (entityIds.length > MAX_BUSINESSES) throw new Refusal(`Please choose at most ${MAX_BUSINESSES} businesses.`);
  return Promise.all(
    entityIds.map(async (entityId) => {
      const filters = { startDate, endDate, businessEntitySet: { businessEntityIds: [entityId] } };
      const [total] = await readReport(scope, { filters });
      const months = await readReport(scope, { filters, groupByTimeframe: 'month' });
      return {
        entityId,
        sumIncome: total?.summary.sumIncome ?? 0,
        sumExpense: total?.summary.sumExpense ?? 0,
        monthlyBreakdown: months.map(({ groupBy, summary }) => ({
          month: groupBy.date,
          sumIncome: summary.sumIncome,
          sumExpense: summary.sumExpense,
        })),
        ...(await readNetAssets(scope, entityId, args)),
      };
    }),
  );
}

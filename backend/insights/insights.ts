import { minBy, sum } from 'es-toolkit';
import { MAX_DENIAL_REASON_LENGTH } from '../../common/rules/limits.ts';
import { getCountedSaving } from '../../common/rules/insights.ts';
import type { Scope } from '../frame/context.ts';
import { defineLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type {
  InsightStatusEnum,
  QueryFinancialInsightSummaryArgs,
  UpdateFinancialInsightStatusInput,
} from '../generated/resolvers.ts';
import { readExpenses } from './expenses.ts';
import { costOf, type Expense } from './opportunity.ts';

export const isOpen = ({ status }: { status: InsightStatusEnum }) => status !== 'completed' && status !== 'denied';

/** An open one follows what is paid today; what was completed keeps the cost that it had then. */
function toInsight(row: Row<'insight'>, expense: Expense | undefined) {
  const costCents = expense && isOpen(row) ? costOf(expense) : row.costCents;
  return {
    ...row,
    expense,
    costCents,
    lowCents: Math.min(row.lowCents, costCents),
    highCents: Math.min(row.highCents, costCents),
  };
}

/** An insight as the schema's `FinancialInsightType`. */
export type Insight = ReturnType<typeof toInsight>;

/** Loaded whole, so that a query for the list and its sums works them out once. */
const loadAll = defineLoader(async (scope, keys) => {
  const rows = await scope.db
    .selectFrom('insight')
    .selectAll()
    .where('deletedAt', 'is', null)
    .orderBy('createdAt')
    .orderBy('id')
    .execute();
  const expenses = rows.length > 0 ? await readExpenses(scope) : [];
  const byMerchant = Map.groupBy(expenses, ({ merchantId }) => merchantId);
  const insights = rows.map((row) => {
    // Of several that a merchant has by now, it was found for the one that cost about as much.
    const ofMerchant = byMerchant.get(row.merchantId ?? '') ?? [];
    return toInsight(
      row,
      minBy(ofMerchant, (expense) => Math.abs(costOf(expense) - row.costCents)),
    );
  });
  return new Map(keys.map((key) => [key, insights]));
});

export async function listInsights(scope: Scope, statuses?: readonly InsightStatusEnum[] | null) {
  const insights = (await loadAll(scope, 'all')) ?? [];
  return statuses ? insights.filter(({ status }) => statuses.includes(status)) : insights;
}

export const findInsight = async (scope: Scope, id: string) =>
  (await listInsights(scope)).find((insight) => insight.id === id) ?? null;

const requireInsight = async (scope: Scope, id: string) => found(await findInsight(scope, id), 'opportunity');

const savingOf = ({ status, capturedCents, lowCents }: Insight) => getCountedSaving(status, lowCents, capturedCents);

const toDollars = (amounts: number[]) => sum(amounts) / 100;

/** Of the insights that were found in these days; of all without them. */
export async function summarize(scope: Scope, { startDate, endDate }: QueryFinancialInsightSummaryArgs) {
  if (startDate && endDate && startDate > endDate) {
    throw new Refusal('Please choose an end date after the start date.', { field: 'endDate' });
  }
  const insights = (await listInsights(scope)).filter(({ createdAt }) => {
    const day = scope.dayOf(createdAt);
    return (!startDate || day >= startDate) && (!endDate || day <= endDate);
  });
  const having = (status: InsightStatusEnum) => insights.filter((insight) => insight.status === status);
  return {
    totalCapturedSavings: toDollars(having('completed').map(savingOf)),
    totalIdentifiedSavingsLow: toDollars(insights.map(savingOf)),
    totalIdentifiedSavingsHigh: toDollars(insights.map(({ highCents }) => highCents)),
    completedCount: having('completed').length,
    acceptedCount: having('accepted').length,
    inProgressCount: having('in_progress').length,
    newCount: having('new').length,
  };
}

export async function updateStatus(scope: Scope, { id, status, denialReason }: UpdateFinancialInsightStatusInput) {
  const { costCents, lowCents } = await requireInsight(scope, id);
  const reason = denialReason?.trim() ?? '';
  if (reason.length > MAX_DENIAL_REASON_LENGTH) {
    throw new Refusal(`Please use at most ${MAX_DENIAL_REASON_LENGTH} characters.`, { field: 'denialReason' });
  }
  await scope.db
    .updateTable('insight')
    .set({
      status,
      costCents,
      capturedCents: status === 'completed' ? lowCents : null,
      denialReason: status === 'denied' ? reason || null : null,
    })
    .where('id', '=', id)
    .execute();
  return requireInsight(scope, id);
}

export async function deleteInsight(scope: Scope, id: string) {
  await requireInsight(scope, id);
  await scope.db.updateTable('insight').set({ deletedAt: scope.now().toISOString() }).where('id', '=', id).execute();
}

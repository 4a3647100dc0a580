import type { AggregatedSummary } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';
import { formatCurrency, formatCurrencyCentsOptional } from '@/lib/privacy/formatCurrency';

type Summary = Maybe<Partial<Pick<AggregatedSummary, 'count' | 'pendingAmountCount' | 'total'>>>;

/** Whether some, or all, of the statements have no amount yet. */
export function getStatementsPendingInfo(summary: Summary) {
  const count = summary?.count ?? 0;
  const pending = summary?.pendingAmountCount ?? 0;
  return { isAllPending: count > 0 && count === pending, somePending: pending > 0 };
}

/** "2 / 3 statements pending" until every amount is known, then "$250.00 total". */
export function getPendingStatementsLabel(summary: Summary): string {
  const count = summary?.count ?? 0;
  return getStatementsPendingInfo(summary).somePending
    ? `${summary?.pendingAmountCount} / ${count} ${pluralize('statement', count)} pending`
    : `${formatCurrency(Math.abs(summary?.total ?? 0))} total`;
}

/** The dashboard card's subtitle. The amount due comes as a negative number. */
export const getWidgetDescription = (amount: Maybe<number>) =>
  `${formatCurrencyCentsOptional(-(amount ?? 0))} remaining due`;

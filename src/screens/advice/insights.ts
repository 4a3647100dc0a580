/*
 * Derives what is shown from raw insights: savings, logos, the days until a charge and an order by
 * those days. The sort relies on getDaysUntilCharge, which gives nothing for a date that has no
 * coming charge.
 */
import { orderBy, uniqBy } from 'es-toolkit';
import { DateTime } from 'luxon';
import { type Common_GetFinancialInsightsQuery } from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';
import { sumCurrencyAmounts } from '@common/lib/money';
import { getCountedSaving } from '@common/rules/insights';
import { isActive } from './constants';

export type FinancialInsight = Common_GetFinancialInsightsQuery['financialInsights'][number];

type Saving = Pick<FinancialInsight, 'status' | 'savingsEstimateLow' | 'capturedSavingsLow'>;

/** What it saves in a year. */
export const getSavingsForInsight = ({ status, savingsEstimateLow, capturedSavingsLow }: Saving) =>
  getCountedSaving(status, savingsEstimateLow, capturedSavingsLow);

/**
 * Takes the low estimates of active insights and leaves the rest out: active ones of 120 and 60
 * beside a completed one of 200 give 180.
 */
export const getRemainingPotentialFromActiveInsights = (insights: readonly Saving[]) =>
  sumCurrencyAmounts(insights.filter(isActive).map(({ savingsEstimateLow }) => savingsEstimateLow));

type Merchants = Pick<FinancialInsight, 'merchantNameDisplay' | 'merchantLogoUrl' | 'relatedMerchants'>;

/** Its own merchant first, then the related ones; none without a name, and each name once. */
export function getInsightDisplayMerchants(insight: Merchants | null | undefined) {
  if (!insight) return [];
  const own = { name: insight.merchantNameDisplay, logoUrl: insight.merchantLogoUrl };
  const named = [own, ...insight.relatedMerchants].flatMap(({ name, logoUrl }) => {
    // Names are compared trimmed and in lower case, so "City Gym" and " city gym " count as one. A
    // name of blanks ends up empty and is left out like a missing one.
    const key = name?.trim().toLowerCase();
    return key ? { key, logoUrl: logoUrl ?? null } : [];
  });
  // uniqBy keeps the first, so the insight's own logo wins over that of a related merchant with
  // the same name, even when it is null.
  return uniqBy(named, ({ key }) => key).map(({ logoUrl }) => ({ logoUrl }));
}

/** Whole days until the next charge; nothing when it has passed or isn't known. */
export function getDaysUntilCharge(nextChargeDate: string | null | undefined) {
  const date = parseISODate(nextChargeDate ?? '');
  const days = Math.round(date.diff(DateTime.now().startOf('day'), 'days').days);
  // Today gives 0 and passes, yesterday gives -1 and doesn't. An invalid date gives NaN, which
  // fails the comparison too.
  return days >= 0 ? days : undefined;
}

/**
 * Insights without a coming charge go last: days of 5, unknown and 0 become 0, 5, unknown. It has
 * to be ??, as || would turn the 0 of today into Infinity.
 */
export const sortInsightsByNextChargeDate = <Insight extends Pick<FinancialInsight, 'nextChargeDate'>>(
  insights: readonly Insight[],
) => orderBy(insights, [({ nextChargeDate }) => getDaysUntilCharge(nextChargeDate) ?? Infinity], ['asc']);

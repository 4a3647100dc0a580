import { DateTime } from 'luxon';
import { useMemo } from 'react';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { isoDateToAbbreviatedMonthAndFullYear, parseISODate } from '@common/lib/dates';
import { isNotNil, type Maybe } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';
import type { DebtPaydownPlan } from '../documents';

type Plan = Maybe<DebtPaydownPlan>;

export const UNKNOWN = '-';

/** `formatKnown(null)` is "-". */
export const formatKnown = (amount: Maybe<number>) => (isNotNil(amount) ? formatCurrency(amount) : UNKNOWN);

const getDebtFreeDate = (kind: 'base' | 'adjusted', plan: Plan) =>
  kind === 'base' ? plan?.debtFreeDate : plan?.adjustedDebtFreeDate;

/** A debt without a known payment has no months to draw. */
const hasForecast = (plan: Plan) => !!plan?.debtAccountProjections?.some((debt) => debt.debtPaydownChart?.length);

/** Whether paying off takes longer than is forecast: with the planned payments, or with what the calculator adds. */
function isProjectionBeyondForecastLimit(kind: 'base' | 'adjusted', years: Maybe<number>, plan: Plan) {
  const date = getDebtFreeDate(kind, plan);
  if (!date) return hasForecast(plan);
  return !!years && parseISODate(date) > DateTime.now().plus({ years });
}

/** "1 year, 3 months earlier", or nothing unless the debts are paid off sooner. */
function formatTimeSaved(baseDate: string, adjustedDate: string) {
  const { years, months } = parseISODate(baseDate).diff(parseISODate(adjustedDate), ['years', 'months']);
  const wholeMonths = Math.ceil(months);
  const counts = { year: years + Math.floor(wholeMonths / 12), month: wholeMonths % 12 };
  const texts = Object.entries(counts).flatMap(([unit, count]) =>
    count > 0 ? pluralize(unit, count, { inclusive: true }) : [],
  );
  return texts.length > 0 ? `${texts.join(', ')} earlier` : undefined;
}

/** What the calculator saves; 0 where one of the two isn't known. */
const getSaving = (base: Maybe<number>, adjusted: Maybe<number>) => (base && adjusted ? base - adjusted : 0);

const ifSaved = (saving: number, format: (amount: string) => string) =>
  saving > 0 ? format(formatCurrency(saving)) : undefined;

export interface DisplayOptions {
  debtPaydownPlan: Plan;
  /** In years. */
  debtProjectionForecastLimit: Maybe<number>;
}

/** The plan's figures and what the calculator saves, as the summary and the charts show them. */
export function useDebtPaydownDisplayValues({ debtPaydownPlan: plan, debtProjectionForecastLimit }: DisplayOptions) {
  const isBaseBeyond = isProjectionBeyondForecastLimit('base', debtProjectionForecastLimit, plan);
  const areAllProjectionsBeyondForecastLimit =
    isBaseBeyond && isProjectionBeyondForecastLimit('adjusted', debtProjectionForecastLimit, plan);
  const hasInsufficientData = !hasForecast(plan);

  return useMemo(() => {
    const { debtFreeDate, adjustedDebtFreeDate } = plan ?? {};
    const interestSaving = isBaseBeyond ? 0 : getSaving(plan?.projectedInterest, plan?.adjustedProjectedInterest);
    const totalSaving = isBaseBeyond ? 0 : getSaving(plan?.projectedTotal, plan?.adjustedProjectedTotal);
    const inSavings = (amount: string) => `${amount} in savings`;
    const asReduction = (amount: string) => `-${amount}`;
    const shown = areAllProjectionsBeyondForecastLimit ? undefined : plan;
    const shownDate = shown?.adjustedDebtFreeDate ?? shown?.debtFreeDate;
    /** Null where the server can't tell it, since a debt's terms are missing. */
    const getShown = (adjusted: Maybe<number>, base: Maybe<number>) => (shown ? (adjusted ?? base ?? null) : 0);

    return {
      currentDebtPrincipal: plan?.currentDebtPrincipal ?? 0,
      projectedInterest: getShown(shown?.adjustedProjectedInterest, shown?.projectedInterest),
      projectedTotal: getShown(shown?.adjustedProjectedTotal, shown?.projectedTotal),
      debtFreeDate: shownDate ? isoDateToAbbreviatedMonthAndFullYear(shownDate) : UNKNOWN,
      areAllProjectionsBeyondForecastLimit,
      hasInsufficientData,
      projectedInterestSavings: ifSaved(interestSaving, inSavings),
      projectedTotalSavings: ifSaved(totalSaving, inSavings),
      projectedInterestSavingsMobile: ifSaved(interestSaving, asReduction),
      projectedTotalSavingsMobile: ifSaved(totalSaving, asReduction),
      debtFreeDateSavings:
        debtFreeDate && adjustedDebtFreeDate && !isBaseBeyond
          ? formatTimeSaved(debtFreeDate, adjustedDebtFreeDate)
          : undefined,
    };
  }, [plan, isBaseBeyond, areAllProjectionsBeyondForecastLimit, hasInsufficientData]);
}

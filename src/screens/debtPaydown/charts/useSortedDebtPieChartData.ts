/*
 * Makes the pie's slices from the projections, for either kind of amount. Projections without an
 * account are left out, and null projections give an empty list. The result is the same array
 * until the projections, the theme or the kind change.
 */
import { orderBy } from 'es-toolkit';
import { useMemo } from 'react';
import { useTheme } from '@/theme/useTheme';
import { isNotNil, type Maybe } from '@common/lib/guards';
import type { DebtAccountProjection } from '../documents';
import { assignChartColorsToDebtAccountProjections, sortDebtAccountProjectionsByMaxPrincipal } from './projections';

export type DebtChartType = 'principal' | 'interest';

/** A slice for each debt, the largest first: what is owed today, or the interest still to come. */
export function useSortedDebtPieChartData(projections: Maybe<readonly DebtAccountProjection[]>, kind: DebtChartType) {
  const theme = useTheme();
  return useMemo(() => {
    // Colours follow the order by principal even for interest. Take a loan of 900 with 10 interest
    // and a card of 200 with 40: the interest pie puts the card first, yet the loan keeps the
    // first colour.
    const colors = assignChartColorsToDebtAccountProjections(
      sortDebtAccountProjectionsByMaxPrincipal(projections ?? []),
      theme,
    );
    const slices = (projections ?? []).flatMap(({ account, principal, projectedInterest }) => {
      if (!account) return [];
      const { id, displayName, icon, logoUrl, type, subtype } = account;
      // A missing amount becomes a value of 0, and isKnown tells it from a real 0.
      const amount = kind === 'principal' ? principal : projectedInterest;
      return {
        id,
        label: displayName,
        value: amount ?? 0,
        isKnown: isNotNil(amount),
        icon,
        logoUrl,
        type,
        subtype,
        color: colors[id],
      };
    });
    return orderBy(slices, [({ value }) => value], ['desc']);
  }, [projections, theme, kind]);
}

export type DebtPieSlice = ReturnType<typeof useSortedDebtPieChartData>[number];

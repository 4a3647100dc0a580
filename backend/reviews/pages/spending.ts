import { sum } from 'es-toolkit';
import { roundToCents } from '../../../common/rules/money.ts';
import type { PieChartSlice } from '../../generated/resolvers.ts';
import { fromCents } from '../../frame/money.ts';
import { block } from '../blocks.ts';
import { COLORS } from '../colors.ts';
import type { CategorySpending } from '../figures.ts';
import { linkToList, money, percent, type MakePage } from './page.ts';

const MAX_SLICES = 6;

const sumOf = (spending: CategorySpending[]) => fromCents(sum(spending.map(({ amount }) => roundToCents(amount))));

/** Where the money went. What no slice of its own shows, refunds included, is in the last one. */
export const spendingPage: MakePage = ({ spending, totals }, period) => {
  const [largest] = spending;
  if (!largest || largest.amount <= 0) return undefined;

  const hasRest = spending.length > MAX_SLICES + 1;
  const own = spending.slice(0, hasRest ? MAX_SLICES : undefined).filter(({ amount }) => amount > 0);
  const rest = spending.slice(own.length);
  const slices = own.map(({ category, amount }, index): PieChartSlice => ({
    label: category.name,
    value: amount,
    color: COLORS.series[index],
    link: linkToList(category.name, [category], period),
  }));
  if (sumOf(rest) > 0) {
    const categories = rest.map(({ category }) => category);
    const label = 'Everything else';
    slices.push({ label, value: sumOf(rest), color: COLORS.rest, link: linkToList(label, categories, period) });
  }

  return {
    analyticsName: 'spending',
    header: block('PageTitleBlock', {
      header: 'Where it went',
      title: `${largest.category.name} came first.`,
      subtitle:
        totals.spending > 0
          ? `It took ${percent(Math.min(1, largest.amount / totals.spending))} of the ${money(totals.spending)} that you spent.`
          : null,
    }),
    blocks: [block('PieChartBlock', { slices })],
  };
};

import { partition, sum } from 'es-toolkit';
import { roundToCents } from '../../../common/rules/money.ts';
import type { PieChartSlice } from '../../generated/resolvers.ts';
import { fromCents } from '../../frame/money.ts';
import { block } from '../blocks.ts';
import { COLORS } from '../colors.ts';
import type { CategorySpending } from '../figures.ts';
import { linkToList, money, percent, type MakePage } from './page.ts';

const MAX_SLICES = 6;

const sumOf = (spending: CategorySpending[]) => fromCents(sum(spending.map(({ amount }) => roundToCents(amount))));

/**
 * Where the money went: shares of all that was spent. Where more came back than was paid there is no share to draw, and
 * the title tells it.
 */
export const spendingPage: MakePage = ({ spending }, period) => {
  const [spent, refunded] = partition(spending, ({ amount }) => amount > 0);
  const [largest] = spent;
  if (!largest) return undefined;

  const own = spent.slice(0, spent.length > MAX_SLICES + 1 ? MAX_SLICES : undefined);
  const rest = spent.slice(own.length);
  const slices = own.map(({ category, amount }, index): PieChartSlice => ({
    label: category.name,
    value: amount,
    color: COLORS.series[index],
    link: linkToList(category.name, [category], period),
  }));
  if (rest.length > 0) {
    const categories = rest.map(({ category }) => category);
    const label = 'Everything else';
    slices.push({ label, value: sumOf(rest), color: COLORS.rest, link: linkToList(label, categories, period) });
  }

  const total = sumOf(spent);
  const cameBack = -sumOf(refunded);
  const share = `It took ${percent(largest.amount / total)} of the ${money(total)} that you spent.`;
  return {
    analyticsName: 'spending',
    header: block('PageTitleBlock', {
      header: 'Where it went',
      title: `${largest.category.name} came first.`,
      subtitle: cameBack > 0 ? `${share} Refunds brought back ${money(cameBack)}.` : share,
    }),
    blocks: [block('PieChartBlock', { slices })],
  };
};

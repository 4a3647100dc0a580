import type { HorizontalBarChartBar } from '../../generated/resolvers.ts';
import { block } from '../blocks.ts';
import { TINTS } from '../colors.ts';
import type { Totals } from '../figures.ts';
import type { Period } from '../period.ts';
import { linkToTypes, money, percent, type MakePage } from './page.ts';

/** Beside a month with hardly any spending, a percentage says nothing. */
const MAX_TOLD_RATIO = 5;

function compare({ spending }: Totals, before: Totals | undefined, whenBefore: string) {
  if (!before || before.spending <= 0 || spending < 0) return { title: 'What came in, and what went out' };
  const change = spending - before.spending;
  const ratio = Math.abs(change) / before.spending;
  const share = ratio > MAX_TOLD_RATIO ? 'far' : percent(ratio);
  if (share === '0%') return { title: `You spent about as much as ${whenBefore}.` };
  const word = change < 0 ? 'less' : 'more';
  return {
    title: `You spent ${share} ${word} than ${whenBefore}.`,
    subtitle: `That’s ${money(Math.abs(change))} ${word}.`,
  };
}

const SIDES = [
  { type: 'income', key: 'income', label: 'Income' },
  { type: 'expense', key: 'spending', label: 'Spending' },
] as const;

/** Income and spending, beside those of the period before if they compare. */
export const cashFlowPage: MakePage = (figures, period) => {
  const { totals, before } = figures;
  if (totals.count === 0) return undefined;
  const largest = Math.max(...[totals, before].flatMap((of) => (of ? [of.income, of.spending] : [])));

  const bars = SIDES.flatMap(({ type, key, label }) => {
    const toBar = (of: Period, amount: number, barColor: string): HorizontalBarChartBar => {
      const barPercent = largest > 0 ? Math.max(0, amount / largest) : 0;
      const link = linkToTypes(label, [type], figures, of);
      return { label: `${label}, ${of.name}`, leftLabel: null, rightLabel: money(amount), barPercent, barColor, link };
    };
    return [
      toBar(period, totals[key], TINTS[type].now),
      ...(before ? [toBar(period.before, before[key], TINTS[type].before)] : []),
    ];
  });

  return {
    analyticsName: 'cash_flow',
    header: block('PageTitleBlock', { header: 'In and out', ...compare(totals, before, period.before.when) }),
    blocks: [block('HorizontalBarChartBlock', { bars })],
  };
};

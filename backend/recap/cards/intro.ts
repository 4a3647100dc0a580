import type { Figures } from '../figures.ts';
import { money, type MakeCard } from './card.ts';
import { missingBlock } from './missing.ts';

/** Whatever took this much of the spending explains the week. */
const MOST = 0.5;

function compare(now: number, before: number) {
  const difference = Math.round((now - before) * 100) / 100;
  if (difference === 0) return 'You spent just as much the week before.';
  return `You spent ${money(Math.abs(difference))} ${difference > 0 ? 'more' : 'less'} than the week before.`;
}

/** What came in or back, beside what was spent. Where nothing did, the headline says it all. */
function describe({ income, spending }: Figures['totals']) {
  // Refunds can outweigh everything that was bought.
  const refunds = `brought ${money(-spending)} more than you spent.`;
  if (income <= 0) return spending < 0 && `Refunds ${refunds}`;
  return `${money(income)} came in and ${spending < 0 ? `refunds ${refunds}` : `${money(spending)} went out.`}`;
}

/** What came in, what went out and what was left. */
export const intro: MakeCard = ({ totals, before, spending: [first], missing }) => {
  const { count, income, spending, savings } = totals;
  const metrics = { income, spending, savings, spendingBefore: before?.spending ?? 0 };
  if (count === 0) {
    return { headline: 'Last week was quiet.', message: ['No money came in or went out.'], metrics };
  }
  const isExplained = savings < 0 && first && first.amount > MOST * spending;
  return {
    headline:
      savings < 0
        ? // Most weeks have no payday, and where wages come with the next file, nobody knows yet.
          `You spent ${money(spending)} last week.`
        : savings > 0
          ? `You kept ${money(savings)} last week.`
          : 'You came out even last week.',
    message: [
      describe(totals),
      isExplained && `${first.category.name} alone took ${money(first.amount)}.`,
      before && compare(spending, before.spending),
    ],
    sentiment: savings < 0 ? 'neutral' : 'positive',
    blocks: missingBlock(missing),
    metrics,
  };
};

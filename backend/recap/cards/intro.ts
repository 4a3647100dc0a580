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

function describe({ income, spending }: Figures['totals']) {
  const cameIn = income > 0 ? `${money(income)} came in and` : 'No income came in, and';
  // Refunds can outweigh everything that was bought.
  if (spending < 0) return `${cameIn} refunds brought ${money(-spending)} more than you spent.`;
  return `${cameIn} ${money(spending)} went out.`;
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
        ? `You spent ${money(-savings)} more than came in.`
        : savings > 0
          ? `You kept ${money(savings)} last week.`
          : 'You came out even last week.',
    message: [
      describe(totals),
      isExplained && `${first.category.name} alone took ${money(first.amount)}.`,
      before && compare(spending, before.spending),
    ],
    sentiment: savings < 0 ? 'slightly_negative' : 'positive',
    blocks: missingBlock(missing),
    metrics,
  };
};

import { sum } from 'es-toolkit';
import { roundToCents } from '../../../common/rules/money.ts';
import { entity, tableBlock, text, type Cell } from '../../assistant/blocks/blocks.ts';
import { fromCents } from '../../frame/money.ts';
import type { CategorySpending } from '../../reviews/figures.ts';
import type { Period } from '../../reviews/period.ts';
import type { Figures } from '../figures.ts';
import { weekdayOf } from '../week.ts';
import { money, type MakeCard } from './card.ts';
import { missingBlock } from './missing.ts';

const MAX_ROWS = 5;

/** The largest categories, and the others in one row, refunds included: the rows add up to all spending. */
function toRows(spending: CategorySpending[], week: Period): Cell[][] {
  const own = spending.slice(0, spending.length > MAX_ROWS + 1 ? MAX_ROWS : undefined);
  const rest = spending.slice(own.length);
  return [
    ...own.map(({ category, amount }) => [entity('category', category.id, category.name, week), text(money(amount))]),
    ...(rest.length > 0
      ? [[text('Everything else'), text(money(fromCents(sum(rest.map(({ amount }) => roundToCents(amount))))))]]
      : []),
  ];
}

function explain(first: CategorySpending, largest: Figures['largest']) {
  if (!largest || first.amount <= 0) return [];
  const when = `${largest.merchant} on ${weekdayOf(largest.date)}`;
  // A category may be a single payment, such as the rent.
  if (largest.amount === first.amount) return [`${first.category.name} came first: ${money(first.amount)} to ${when}.`];
  return [
    `${first.category.name} came first, with ${money(first.amount)}.`,
    `The largest single payment was ${money(largest.amount)} to ${when}.`,
  ];
}

export const spending: MakeCard = ({ week, totals, spending: categories, largest, missing }) => {
  const [first] = categories;
  if (!first) return { headline: 'You spent nothing.', message: ['Not one expense last week.'], sentiment: 'positive' };
  return {
    headline:
      totals.spending < 0
        ? `${money(-totals.spending)} more came back than you spent.`
        : `You spent ${money(totals.spending)}.`,
    message: explain(first, largest),
    blocks: [...tableBlock([], toRows(categories, week)), ...missingBlock(missing)],
    metrics: { spending: totals.spending },
  };
};

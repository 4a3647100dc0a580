import { omit, upperFirst } from 'es-toolkit';
import { isRecorded } from '../../../../transactions/records.ts';
import { entity, formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import type { NameKind } from '../../../tools/lookUpName.ts';
import { listRecurring } from '../../../tools/listRecurring.ts';
import { DIMENSIONS, type Dimension, type Money, type MoneyRow } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer } from '../../../types.ts';
import { describePeriod, type Period } from '../../periods.ts';
import { tellOfGap } from '../../records.ts';
import { bold, compose, countOf, judgeSum, listAmounts, tellFigure } from '../../sentences.ts';
import { pickThings } from '../things.ts';
import type { Ask } from '../../ask.ts';
import {
  choosePeriod,
  EARNING,
  SHOWN_ROWS,
  tellOfNothing,
  tellOfShared,
  toOne,
  toSpan,
  toWords,
  type MoneyAsk,
} from './side.ts';

const OWN_DIMENSIONS: Partial<Record<NameKind, Dimension>> = { merchant: 'merchant', group: 'group', member: 'member' };

/** What a sum is made of: the things that were named, or what wasn't asked for already. */
function chooseDimension({ kind, matches }: Pick<MoneyAsk, 'kind' | 'matches'>): Dimension {
  if (kind === 'saved') return 'month';
  const [match, ...others] = matches.filter(({ kind }) => !EARNING.includes(kind));
  // "Groceries at one shop or the other" are told apart by shop.
  const several = matches.find((each) => matches.some(({ kind, id }) => kind === each.kind && id !== each.id));
  if (several) return OWN_DIMENSIONS[several.kind] ?? 'category';
  return match?.kind === 'category' && others.length === 0 ? 'merchant' : 'category';
}

/** What a question wants a sum split up by, if it does. "Where" leaves that open. */
export function toDimension({ by, order, matches }: Ask): Dimension | undefined {
  if (by === 'anything')
    return order === 'often' || matches.some(({ kind }) => kind === 'category') ? 'merchant' : 'category';
  return DIMENSIONS.find((each) => each === by);
}

/** What was saved is told with what it is left of. */
const tellBothSides = ({ income, spending, saved }: Money) =>
  `${formatDollars(income)} came in and ${formatDollars(spending)} went out.${saved > 0 && income > 0 ? ` That is ${((100 * saved) / income).toFixed(1)}% of the income.` : ''}`;

/** A press opens what the figure beside it counts, as long as nothing else narrows that. */
function toCell(ask: MoneyAsk, { id, name }: MoneyRow, span: { startDate?: string; endDate?: string }) {
  const by = toDimension(ask) ?? chooseDimension(ask);
  const isWhole = ask.matches.length === 0 && !ask.without;
  return isWhole && (by === 'category' || by === 'merchant') ? entity(by, id, name, span) : undefined;
}

/** "In May 2026 it was $80.00, and in 2026 so far $900.00." */
async function tellBeside({ kind, filters, today, runTool }: MoneyAsk, { beside = [] }: Period, told: number) {
  const sums = [];
  for (const period of beside) {
    const { total } = (await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), kind })).data;
    if (total.count > 0 && total[kind] !== told)
      sums.push(`${describePeriod(period, today)}${sums.length > 0 ? '' : ' it was'} ${bold(total[kind])}`);
  }
  return sums.length > 0 && `${upperFirst(sums.join(', and '))}.`;
}

async function hasBillsToCome({ kind, filters: { categories, merchants }, runTool }: MoneyAsk) {
  if (kind !== 'spending' || !(categories ?? merchants)) return false;
  const open = { categories, merchants, kind, isOpen: true } as const;
  return (await useTool(runTool, listRecurring, open)).data.items.length > 0;
}

/** A sum, and what it is made of: "How much did we spend on food?", "What do we spend the most on?" */
export async function addUp(ask: MoneyAsk, given?: Period): Promise<Answer | undefined> {
  const { kind, matches, periods, limits, order, place = 1, count, today, runTool } = ask;
  // "Shops where we spent more than $500" limits their sums.
  const isOfRows = ask.by !== undefined && limits !== undefined && limits.min !== limits.max;
  const filters = isOfRows ? omit(ask.filters, ['minAmount', 'maxAmount']) : ask.filters;
  const { tell: say, phrase, title } = toWords(isOfRows ? { ...ask, limits: undefined } : ask);
  const period = given ?? choosePeriod(ask, !order && ask.by !== 'weekday');
  const by = toDimension(ask);
  const search = { ...filters, ...toSpan(period), kind };
  const { data, blocks } = await useTool(runTool, sumMoney, {
    ...search,
    by: by ?? chooseDimension(ask),
    isByCount: order === 'often' || undefined,
  });
  const { total, recordsBegin } = data;
  // Taxes, say, aren't paid each month, and of the phones one may still be to come.
  const [next, ...others] = periods[0] ? [] : (period.beside ?? []);
  if (next && (total.count === 0 || (!given && (await hasBillsToCome(ask)))))
    return addUp(ask, { ...next, beside: given || total.count === 0 ? others : [toSpan(period), ...others] });
  const isKnown = isRecorded(period.startDate, recordsBegin);
  if (total.count === 0) {
    const nothing = await tellOfNothing(ask, period);
    return nothing && { ...nothing, recordsBegin: isKnown ? undefined : recordsBegin };
  }
  const when = describePeriod(period, today);
  if (isOfRows && by) {
    const things = data.rows.map((row) => ({ name: row.name, amount: row[kind] }));
    return compose(title, [pickThings(ask, { things, noun: by, which: `${phrase} ${when}` }).sentence]);
  }
  const amountOf = (row: MoneyRow) => (order === 'often' ? countOf(row.count, 'transaction') : row[kind]);
  const ranked = order === 'least' ? data.rows.toReversed() : data.rows;
  const top = ranked.slice(place - 1, place - 1 + (count ?? (place > 1 ? 1 : SHOWN_ROWS)));
  // Of two shops, one may have had nothing.
  const only = matches.find(({ id }) => id === top[0]?.id);
  const isSplit =
    kind !== 'saved' && (data.rows.length > 1 || matches.filter((match) => match.kind === only?.kind).length > 1);
  const isPlace = !by || by === 'category' || by === 'group' || by === 'merchant';
  const isAll = top.length === data.rows.length && !order;
  const rank = order === 'least' ? 'smallest' : 'largest';
  const lead =
    place > 1
      ? `Number ${place} is`
      : isPlace
        ? `${isAll ? 'It' : `The ${rank} parts`} ${kind === 'income' ? 'came from' : 'went to'}`
        : // Not everything has a tag.
          `By ${by} ${isAll && by !== 'tag' ? 'that is' : `the ${rank} are`}`;
  const split = (isSplit || by) && `${lead} ${listAmounts(top, amountOf)}.`;
  // One slice tells nothing; the transactions themselves do.
  const listed =
    isSplit || by || kind === 'saved' ? undefined : await useTool(runTool, findTransactions, { ...search, kind });
  const payments = listed?.data.transactions ?? [];
  const one = top[0] && (order || (by && data.rows.length === 1)) ? `“${top[0].name}”` : undefined;
  if (order === 'often')
    return { ...compose(title, [`Most often${phrase} ${when}: ${listAmounts(top, amountOf)}.`]), one };
  const [verdict, distance] = judgeSum(total[kind], ask.sumLimits);
  const figure = { amount: total[kind], say, when };
  const beside = await tellBeside({ ...ask, filters }, period, total[kind]);
  const shared = await tellOfShared(ask, period);
  const answer = compose(
    title,
    [
      // "Who spent the most?"
      order && split,
      verdict,
      tellFigure(figure),
      distance,
      kind === 'saved' && tellBothSides(total),
      !order && split,
      listed &&
        listed.data.count > payments.length &&
        `Here are the latest ${payments.length} of ${countOf(listed.data.count, 'transaction')}.`,
      beside,
      shared,
      tellOfGap(period, recordsBegin),
    ],
    listed?.blocks ?? blocks,
  );
  // What a shop's sum or a category's is made of says little of a change, unless it was asked for.
  const isOfParts = kind !== 'saved' && (by !== undefined || matches.length === 0);
  const parts = isOfParts
    ? data.rows.map((row) => ({ name: row.name, amount: row[kind], cell: toCell(ask, row, toSpan(period)) }))
    : [];
  return {
    ...answer,
    one,
    ...(payments[0] && payments.length === 1 && toOne(payments[0])),
    figure,
    note: (periods[0] && beside) || shared || undefined,
    parts,
    recordsBegin: isKnown ? undefined : recordsBegin,
  };
}

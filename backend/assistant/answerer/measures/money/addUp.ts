import { omit, upperFirst } from 'es-toolkit';
import { isRecorded } from '../../../../transactions/records.ts';
import { toMarkdown } from '../../../../notifications/markdown.ts';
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
import { bold, compose, countOf, formatDay, judgeSum, listAmounts, tellFigure } from '../../sentences.ts';
import { pickThings } from '../things.ts';
import type { Ask } from '../../ask.ts';
import {
  choosePeriod,
  describeOne,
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
export function toDimension({ by, order, isBought, isOfPlace, matches }: Ask): Dimension | undefined {
  if (by === 'anything')
    return order === 'often' || (isBought ?? isOfPlace) || matches.some(({ kind }) => kind === 'category')
      ? 'merchant'
      : 'category';
  return DIMENSIONS.find((each) => each === by);
}

/** What was saved is told with what it is left of. */
const tellBothSides = ({ income, spending, saved }: Money) =>
  `${formatDollars(income)} came in and ${formatDollars(spending)} went out.${saved > 0 && income > 0 ? ` That is ${((100 * saved) / income).toFixed(1)}% of the income.` : ''}`;

/** A press opens what the figure beside it counts, as long as nothing else narrows that. */
const toCell = ({ matches, without }: MoneyAsk, by: Dimension, { id, name }: MoneyRow, span: Period) =>
  matches.length === 0 && !without && (by === 'category' || by === 'merchant')
    ? entity(by, id, name, toSpan(span))
    : undefined;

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

/** "The largest by merchant", and without an order "by merchant" alone. */
const RANKS: Partial<Record<string, string>> = {
  most: 'The largest by',
  worst: 'The largest by',
  least: 'The smallest by',
  often: 'The most frequent by',
};

/** A sum, and what it is made of: "How much did we spend on food?", "What do we spend the most on?" */
export async function addUp(ask: MoneyAsk, given?: Period): Promise<Answer | undefined> {
  const { kind, matches, periods, limits, order, place = 1, today, runTool } = ask;
  const asked = toDimension(ask);
  const by = asked ?? chooseDimension(ask);
  // "Shops where we spent more than $500" limits their sums.
  const isOfRows = asked !== undefined && limits !== undefined && (limits.max ?? Infinity) - (limits.min ?? 0) >= 1;
  const filters = isOfRows ? omit(ask.filters, ['minAmount', 'maxAmount']) : ask.filters;
  const { tell: say, phrase, title } = toWords(isOfRows ? { ...ask, limits: undefined } : ask);
  const period = given ?? choosePeriod(ask, !order && by !== 'weekday');
  const search = { ...filters, ...toSpan(period), kind };
  const { data, blocks } = await useTool(runTool, sumMoney, {
    ...search,
    by,
    isByCount: order === 'often' || undefined,
  });
  const { total, rows, recordsBegin } = data;
  // Taxes, say, aren't paid each month, and of the phones one may still be to come.
  const [next, ...others] = periods[0] ? [] : (period.beside ?? []);
  if (next && (total.count === 0 || (!given && (await hasBillsToCome(ask)))))
    return addUp(ask, { ...next, beside: given || total.count === 0 ? others : [toSpan(period), ...others] });
  const unknown = isRecorded(period.startDate, recordsBegin) ? undefined : recordsBegin;
  if (total.count === 0) return { ...(await tellOfNothing(ask, period)), recordsBegin: unknown };
  const when = describePeriod(period, today);
  if (isOfRows) {
    const things = rows.map((row) => ({ name: row.name, amount: row[kind] }));
    return compose(title, [pickThings(ask, { things, noun: by, which: `${phrase} ${when}` }).sentence]);
  }
  const ranked = order === 'least' ? rows.toReversed() : rows;
  const top = ranked.slice(place - 1, place - 1 + (ask.count ?? (place > 1 ? 1 : SHOWN_ROWS)));
  const rank =
    place > 1 ? `Number ${place} by` : (RANKS[order ?? ''] ?? (top.length < rows.length ? RANKS.most : 'By'));
  const split = `${rank} ${by}: ${listAmounts(top, (row) => (order === 'often' ? countOf(row.count, 'transaction') : row[kind]))}.`;
  // Of two shops, one may have had nothing. Of one alone, the transactions themselves tell more.
  const isSplit =
    asked ?? (kind !== 'saved' && (rows.length > 1 || matches.filter((each) => each.kind === by).length > 1));
  const listed =
    isSplit || kind === 'saved' ? undefined : await useTool(runTool, findTransactions, { ...search, kind });
  const payments = listed?.data.transactions ?? [];
  const one = payments.length === 1 ? payments[0] : undefined;
  const isAtShop = matches.some((match) => match.kind === 'merchant');
  const [verdict, distance] = judgeSum(total[kind], ask.sumLimits);
  const figure = { amount: total[kind], say, when, isCost: kind === 'spending' };
  const beside = await tellBeside({ ...ask, filters }, period, total[kind]);
  const shared = await tellOfShared(ask, period);
  return {
    ...compose(
      title,
      [
        // "Who spent the most?"
        order && isSplit && split,
        verdict,
        tellFigure(figure),
        distance,
        kind === 'saved' && tellBothSides(total),
        !order && isSplit && split,
        one &&
          `That was${isAtShop ? '' : ` at ${toMarkdown(one.merchant)}`} on ${formatDay(one.date)}${describeOne(one)}.`,
        listed &&
          listed.data.count > payments.length &&
          `Here are the latest ${payments.length} of ${countOf(listed.data.count, 'transaction')}.`,
        beside,
        shared,
        tellOfGap(period, recordsBegin),
      ],
      listed?.blocks ?? blocks,
    ),
    one: order || (asked && rows.length === 1) ? `“${top[0]?.name}”` : undefined,
    ...(one && toOne(one)),
    figure: order === 'often' ? undefined : figure,
    note: (periods[0] && beside) || shared || undefined,
    // What a shop's sum or a category's is made of says little of a change, unless it was asked for.
    parts:
      asked !== undefined || (kind !== 'saved' && matches.length === 0)
        ? rows.map((row) => ({ name: row.name, amount: row[kind], cell: toCell(ask, by, row, period) }))
        : [],
    recordsBegin: unknown,
  };
}

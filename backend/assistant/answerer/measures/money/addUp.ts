import { omit } from 'es-toolkit';
import { entity, formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import type { NameKind } from '../../../tools/lookUpName.ts';
import { DIMENSIONS, type Dimension } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer } from '../../../types.ts';
import { describePeriod, type Period } from '../../periods.ts';
import { tellOfGap, toRecords } from '../../records.ts';
import { bold, compose, countOf, judgeSum, listAmounts, tellFigure } from '../../sentences.ts';
import { pickThings } from '../things.ts';
import {
  choosePeriod,
  describeOne,
  SHOWN_ROWS,
  tellOfNothing,
  tellOfShared,
  toOne,
  toSearch,
  toSpan,
  toWords,
  type MoneyAsk,
} from './side.ts';

/** What a sum is split up by, if that was asked for. "Where" leaves it open. */
function findDimension({ by, isBought, isOfPlace, matches }: MoneyAsk): Dimension | undefined {
  if (by !== 'anything') return DIMENSIONS.find((each) => each === by);
  return (isBought ?? isOfPlace) || matches.some(({ kind }) => kind === 'category') ? 'merchant' : 'category';
}

/** One category is made of what was spent at each shop, and so are several shops. */
function isOfShops({ matches }: MoneyAsk) {
  const countKind = (kind: NameKind) => matches.filter((match) => match.kind === kind).length;
  return countKind('category') === 1 || countKind('merchant') > 1;
}

/** "It was $80.00 in May 2026 and $900.00 in 2026 so far." */
async function tellBeside({ kind, filters, today, runTool }: MoneyAsk, { beside = [] }: Period) {
  const sums = [];
  for (const period of beside) {
    const { total } = (await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), kind })).data;
    sums.push(`${bold(total[kind])} ${describePeriod(period, today)}`);
  }
  return sums.length > 0 && `It was ${sums.join(' and ')}.`;
}

/** "Shops where we spent more than $500" limits their sums, and not the payments. */
async function pickRows({ filters, limits, ...ask }: MoneyAsk, by: Dimension) {
  const { kind, today, runTool } = ask;
  const period = choosePeriod({ ...ask, filters });
  const all = { ...omit(filters, ['minAmount', 'maxAmount']), ...toSpan(period), kind, by };
  const { rows } = (await useTool(runTool, sumMoney, all)).data;
  const { title, phrase } = toWords({ ...ask, filters });
  const things = rows.map((row) => ({ name: row.name, amount: row[kind] }));
  const which = `${phrase} ${describePeriod(period, today)}`;
  return compose(title, [pickThings({ ...ask, limits }, { things, noun: by, which }).sentence]);
}

const RANKS: Partial<Record<string, string>> = { least: 'smallest', often: 'most frequent' };

/** A sum, and what it is made of: "How much did we spend on food?", "What do we spend the most on?" */
export async function addUp(ask: MoneyAsk, given?: Period): Promise<Answer | undefined> {
  const { kind, matches, filters, periods, limits, order, place = 1, today, runTool } = ask;
  const asked = findDimension(ask);
  const isOfRows = limits && (limits.max ?? Infinity) - (limits.min ?? 0) >= 1;
  if (asked && isOfRows) return pickRows(ask, asked);
  const by = asked ?? (isOfShops(ask) ? 'merchant' : 'category');
  const period = given ?? choosePeriod(ask, !order);
  const span = toSpan(period);
  const isByCount = order === 'often' || undefined;
  const sums = await useTool(runTool, sumMoney, { ...filters, ...span, kind, by, isByCount });
  const { total, rows, recordsBegin } = sums.data;
  const records = toRecords(period, sums.data, today);
  // Taxes, say, aren't paid each month.
  const [next, ...beside] = periods[0] ? [] : (period.beside ?? []);
  if (next && total.count === 0) return addUp(ask, { ...next, beside });
  if (total.count === 0) return { ...(await tellOfNothing(ask, period)), records };

  const ranked = order === 'least' ? rows.toReversed() : rows;
  const top = ranked.slice(place - 1, place - 1 + (ask.count ?? (place > 1 ? 1 : SHOWN_ROWS)));
  const rank = `${place > 1 ? `Number ${place} of the` : 'The'} ${RANKS[order ?? ''] ?? 'largest'} by ${by}`;
  const split = `${rank}: ${listAmounts(top, (row) => (isByCount ? countOf(row.count, 'transaction') : row[kind]))}.`;
  const isSplit = asked ?? (kind !== 'saved' && rows.length > 1);
  // Of one shop alone, the transactions themselves tell more.
  const listed =
    isSplit || kind === 'saved' ? undefined : await useTool(runTool, findTransactions, { ...toSearch(ask), ...span });
  const { transactions: payments = [], count = 0 } = listed?.data ?? {};
  const one = count === 1 ? payments[0] : undefined;
  const { title, tell: say } = toWords(ask);
  const [verdict, distance] = judgeSum(total[kind], ask.sumLimits);
  const figure = { amount: total[kind], say, when: describePeriod(period, today), isCost: kind === 'spending' };
  const [others, shared] = [await tellBeside(ask, period), await tellOfShared(ask, period)];
  const content = [
    // "Who spent the most?"
    order && isSplit && split,
    verdict,
    tellFigure(figure),
    distance,
    kind === 'saved' && `${formatDollars(total.income)} came in and ${formatDollars(total.spending)} went out.`,
    !order && isSplit && split,
    one && `That was ${describeOne(one)}.`,
    count > payments.length && `Here are the latest ${payments.length} of ${countOf(count, 'transaction')}.`,
    others,
    shared,
    tellOfGap(period, recordsBegin),
  ];
  return {
    ...compose(title, content, listed?.blocks ?? sums.blocks),
    one: order || rows.length === 1 ? `“${top[0]?.name}”` : undefined,
    ...(one && toOne(one)),
    // "How much?" is then asked of the first.
    figure: order ? undefined : figure,
    note: others || shared || undefined,
    // What a shop's sum or a category's is made of says little of a change, unless it was asked for.
    parts: rows
      .filter(() => asked ?? matches.length === 0)
      .map(({ id, name, [kind]: amount }) => ({
        name,
        amount,
        cell: by === 'category' ? entity(by, id, name, span) : undefined,
      })),
    records,
  };
}

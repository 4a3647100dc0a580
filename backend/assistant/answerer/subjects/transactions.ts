import { startOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { useTool } from '../../tools/defineTool.ts';
import { ANYONE, findTransactions } from '../../tools/findTransactions.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { chooseNearest, describePeriod, lastDays, RECENT_DAYS } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf, describeLimits, formatDay } from '../sentences.ts';
import type { Answer } from '../../types.ts';
import type { Reading, Subject } from '../subject.ts';
import { MONEY_NAMES, toSpan } from './money/sums.ts';

const LARGEST = 10;
const LATEST = 25;

const tellOfOne = ({ amount, merchant, date }: { amount: number; merchant: string; date: string }) =>
  `${bold(Math.abs(amount))} at ${toMarkdown(merchant)} on ${formatDay(date)}`;

async function listLargest({ has, names, periods, count, limits, today, runTool }: Reading) {
  const period = periods[0] ?? lastDays(today, RECENT_DAYS);
  const [rank, orderBy] = has('smallest')
    ? (['smallest', 'inverse_amount'] as const)
    : (['largest', 'amount'] as const);
  const [kind, noun] = has('income') ? (['income', 'payment'] as const) : (['spending', 'expense'] as const);
  const { data, blocks } = await useTool(runTool, findTransactions, {
    ...names.filters,
    ...toSpan(period),
    kind,
    minAmount: limits.min,
    maxAmount: limits.max,
    orderBy,
    limit: count ?? LARGEST,
  });
  const [largest] = data.transactions;
  const when = describePeriod(period, today);
  if (!largest) return composeNothing(runTool, 'Largest transactions', [`I found no ${kind}${names.phrase} ${when}.`]);
  const shown = data.transactions.length;
  return compose(
    kind === 'income' ? 'Largest income' : 'Largest expenses',
    [
      `Your ${rank} ${noun}${names.phrase} ${when} was ${tellOfOne(largest)}.`,
      shown > 1 && `Here are the ${shown} ${rank}.`,
    ],
    blocks,
  );
}

/** Whose review they wait for. Null where the question names something else than one member. */
function toReviewer({ has, names }: Reading) {
  if (has('anyone')) return names.matches.length > 0 ? null : ANYONE;
  const [member, ...others] = names.matches;
  if (!member) return undefined;
  return member.kind === 'member' && others.length === 0 ? member.id : null;
}

async function listForReview(reading: Reading) {
  const { names, periods, today, runTool } = reading;
  const reviewer = toReviewer(reading);
  if (reviewer === null) return undefined;
  const [period] = periods;
  const { data, blocks } = await useTool(runTool, findTransactions, {
    ...(period && toSpan(period)),
    needsReview: true,
    reviewer,
  });
  const when = period ? ` ${describePeriod(period, today)}` : '';
  const who = reviewer === ANYONE ? ' and are assigned to nobody' : names.phrase;
  if (data.count === 0) return compose('Reviews', [`Nothing needs a review${names.phrase}${when}. All done!`]);
  return compose(
    'Reviews',
    [
      `**${countOf(data.count, 'transaction')}**${when} ${data.count === 1 ? 'needs' : 'need'} a review${who}.`,
      data.count > LATEST && `Here are the latest ${LATEST}.`,
    ],
    blocks,
  );
}

function describeSums({ spending, income }: { spending: number; income: number }) {
  const parts = [spending !== 0 && `spent ${bold(spending)}`, income !== 0 && `earned ${bold(income)}`].filter(Boolean);
  return parts.length > 0 && `You ${parts.join(' and ')}.`;
}

/** Which transactions were asked for, in the words of the answer. */
function toKind({ has }: Reading) {
  if (has('refunds')) return { kind: 'refunds', noun: 'refund' } as const;
  if (has('income')) return { kind: 'income', noun: 'income payment' } as const;
  return { kind: has('spending') ? ('spending' as const) : undefined, noun: 'transaction' };
}

async function listLatest(reading: Reading): Promise<Answer> {
  const { has, names, periods, count, limits, today, runTool } = reading;
  const period = periods[0] ?? lastDays(today, RECENT_DAYS);
  const { kind, noun } = toKind(reading);
  const filters = { ...names.filters, ...toSpan(period) };
  const isPending = has('pending') || undefined;
  const find = (changes: Parameters<NonNullable<typeof findTransactions.takes>>[0]) =>
    useTool(runTool, findTransactions, { ...filters, kind, isPending, ...changes });
  const { data, blocks } = await find({ minAmount: limits.min, maxAmount: limits.max, limit: count });
  const when = describePeriod(period, today);
  const what = `${isPending ? 'pending ' : ''}${noun}`;
  const which = `${describeLimits(limits)}${names.phrase} ${when}`;
  const hasLimits = limits.min !== undefined || limits.max !== undefined;
  if (data.count === 0) {
    const nothing = `I found no ${what}s${which}.`;
    // What wasn't lately may have been before, and what isn't over a limit may be below.
    const others = periods[0]
      ? hasLimits && (await find({ orderBy: limits.min === undefined ? 'inverse_amount' : 'amount', limit: 1 }))
      : await find({ startDate: undefined, minAmount: limits.min, maxAmount: limits.max, limit: 1 });
    const [other] = others ? others.data.transactions : [];
    if (!others || !other) return composeNothing(runTool, 'Transactions', [nothing]);
    const rank = !periods[0] ? 'latest' : limits.min === undefined ? 'smallest' : 'largest';
    return compose('Transactions', [nothing, `The ${rank} was ${tellOfOne(other)}.`], others.blocks);
  }
  const sums = hasLimits || kind || isPending ? undefined : (await useTool(runTool, sumMoney, filters)).data.total;
  const shown = data.transactions.length;
  return compose(
    'Transactions',
    [
      `I found **${countOf(data.count, what)}**${which}.`,
      sums && describeSums(sums),
      shown < data.count && `Here ${shown === 1 ? 'is the latest' : `are the latest ${shown}`}.`,
    ],
    blocks,
  );
}

/** "When did I last pay rent?", "What was my last purchase?", "When did we first go there?" */
async function findLast({ has, names, periods, today, runTool }: Reading) {
  const kind = has('income') ? ('income' as const) : has('spending', 'latestOne') ? ('spending' as const) : undefined;
  const [period = { endDate: today }] = periods;
  const [rank, orderBy] = has('earliest') ? (['first', 'inverse_date'] as const) : (['latest', 'date'] as const);
  const filters = { ...names.filters, ...toSpan(period), kind, orderBy, limit: 1 };
  const { data, blocks } = await useTool(runTool, findTransactions, filters);
  const [last] = data.transactions;
  // What is paid on a loan stands among the transactions of another account.
  if (!last && names.filters.accounts) return undefined;
  if (!last) {
    const nothing = `I found no transactions${names.phrase} ${describePeriod(period, today)}.`;
    return composeNothing(runTool, 'Transactions', [nothing]);
  }
  return compose('Transactions', [`The ${rank}${names.phrase} was ${tellOfOne(last)}.`], blocks);
}

/** "Have I paid the water bill?", "Did my paycheck arrive?" */
export const paid: Subject = {
  about: [['wasPaid', 'name']],
  also: ['unpaid', 'upcoming', 'spending', 'income', 'recurring', 'transactions', 'period'],
  nameKinds: ['category', 'group', 'merchant'],
  async answer(reading) {
    const { names, today, runTool } = reading;
    const period = chooseNearest(reading) ?? { startDate: startOfMonth(today), endDate: today };
    // A refund pays for nothing.
    const isSpending = names.matches.every(({ type }) => type === 'expense');
    const filters = {
      ...names.filters,
      endDate: toSpan(period).endDate,
      kind: isSpending ? ('spending' as const) : undefined,
      limit: 1,
    };
    const { data, blocks } = await useTool(runTool, findTransactions, filters);
    const [last] = data.transactions;
    if (!last) return composeNothing(runTool, 'Transactions', [`No, I found no transactions${names.phrase}.`]);
    const isWithin = last.date >= (period.startDate ?? '');
    return compose(
      'Transactions',
      isWithin
        ? [`Yes: ${tellOfOne(last)}.`]
        : [`I found nothing${names.phrase} ${describePeriod(period, today)}.`, `The latest was ${tellOfOne(last)}.`],
      blocks,
    );
  },
};

export const transactions: Subject = {
  about: [
    ['latestOne'],
    ['earliest', 'name'],
    ['earliest', 'transactions'],
    ['earliest', 'spending'],
    ['whenWas', 'spending'],
    ['whenWas', 'income'],
    ['whenWas', 'latest'],
    ['latest', 'income'],
    ['latest', 'name'],
    ['whenWas', 'name'],
    ['transactions'],
    ['times'],
    ['howMany', 'name'],
    ['howMany', 'spending'],
    ['pending'],
    ['refunds'],
    ['review'],
    ['largest', 'spending'],
    ['largest', 'income'],
    ['latest', 'spending'],
    ['smallest', 'spending'],
    ['smallest', 'transactions'],
    ['largest', 'name'],
    ['smallest', 'name'],
    ['amount'],
  ],
  also: ['howMuch', 'have', 'latest', 'recurring', 'anyone', 'period', 'count'],
  nameKinds: MONEY_NAMES,
  async answer(reading) {
    const { has, names, count } = reading;
    // "How many cards do I have?" counts accounts.
    if (has('howMany') && has('have') && !has('transactions', 'spending')) return undefined;
    if (has('review')) return listForReview(reading);
    // "Bills over $100" aren't all that cost as much.
    if (has('recurring') && (reading.limits.min ?? reading.limits.max) !== undefined) return undefined;
    // A house is bought once, and what was spent on it is something else.
    if (has('whenWas') && !has('latest', 'latestOne') && names.matches.some(({ kind }) => kind === 'group'))
      return undefined;
    const isOne =
      has('whenWas', 'latestOne', 'earliest') ||
      (has('latest') && names.matches.length > 0 && !has('transactions', 'times'));
    if (isOne && count === undefined && !has('largest', 'smallest')) return findLast(reading);
    return has('largest', 'smallest') ? listLargest(reading) : listLatest(reading);
  },
};

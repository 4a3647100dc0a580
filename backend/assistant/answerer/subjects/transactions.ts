import { startOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { useTool } from '../../tools/defineTool.ts';
import { ANYONE, findTransactions } from '../../tools/findTransactions.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { chooseNearest, describePeriod, lastDays, lastMonths, RECENT_DAYS, type Period } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf, describeLimits, formatDay } from '../sentences.ts';
import type { Answer } from '../../types.ts';
import type { Reading, Subject } from '../subject.ts';
import { leaveOut, MONEY_NAMES, takeSide, toSpan, turnSide } from './money/sums.ts';
import { describeItem, findCategory, findNextPay } from './recurring.ts';

const LARGEST = 10;
const MAX_PLACES = 40;

const tellOfOne = ({ amount, merchant, date }: { amount: number; merchant: string; date: string }) =>
  `${bold(Math.abs(amount))} at ${toMarkdown(merchant)} on ${formatDay(date)}`;

/** Which transactions were asked for, in the words of the answer. Only one side has a largest one. */
function toKind({ has, names }: Reading, isOneSided: boolean) {
  if (has('refunds')) return { kind: 'refunds', noun: 'refund' } as const;
  // A salary is income, whatever the question calls it.
  if (has('income') || (isOneSided && names.matches.some(({ type }) => type === 'income'))) {
    return { kind: 'income', noun: 'income payment' } as const;
  }
  if (isOneSided) return { kind: 'spending', noun: 'expense' } as const;
  return { kind: has('spending') ? ('spending' as const) : undefined, noun: 'transaction' };
}

/** All that narrows the transactions down, for the tool and for the sentence. */
function toSearch(reading: Reading, period: Period, isOneSided = false) {
  const { has, names, limits } = reading;
  const { kind, noun } = toKind(reading, isOneSided);
  const isPending = has('pending') || undefined;
  return {
    filters: { ...names.filters, ...toSpan(period), kind, isPending, minAmount: limits.min, maxAmount: limits.max },
    noun: `${isPending ? 'pending ' : ''}${noun}`,
    which: `${describeLimits(limits)}${names.phrase}`,
  };
}

async function listLargest(reading: Reading): Promise<Answer> {
  const { has, periods, count, today, runTool } = reading;
  // A bill comes once a month, so the latest alone has no rank.
  const period = periods[0] ?? (has('whenWas', 'recurring') ? lastMonths(today, 12) : lastDays(today, RECENT_DAYS));
  const [rank, orderBy] = has('smallest')
    ? (['smallest', 'inverse_amount'] as const)
    : (['largest', 'amount'] as const);
  const { filters, noun, which } = toSearch(reading, period, true);
  const search = { ...filters, orderBy, limit: count ?? LARGEST };
  const { data, blocks } = await useTool(runTool, findTransactions, search);
  const [largest] = data.transactions;
  const when = describePeriod(period, today);
  const turned = !largest && (await turnSide(reading));
  if (turned) return listLargest(turned);
  if (!largest) return composeNothing(runTool, 'Largest transactions', [`I found no ${noun}s${which} ${when}.`]);
  const shown = data.transactions.length;
  return compose(
    filters.kind === 'income' ? 'Largest income' : `Largest ${noun}s`,
    [`Your ${rank} ${noun}${which} ${when} was ${tellOfOne(largest)}.`, shown > 1 && `Here are the ${shown} ${rank}.`],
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
  const { has, limits, names, periods, count, today, runTool } = reading;
  const reviewer = toReviewer(reading);
  if (reviewer === null || has('pending', 'refunds', 'income', 'largest', 'smallest')) return undefined;
  const [period] = periods;
  const { data, blocks } = await useTool(runTool, findTransactions, {
    ...(period && toSpan(period)),
    needsReview: true,
    reviewer,
    minAmount: limits.min,
    maxAmount: limits.max,
    limit: count,
  });
  const shown = data.transactions.length;
  const which = describeLimits(limits);
  const when = period ? ` ${describePeriod(period, today)}` : '';
  const who = reviewer === ANYONE ? ' and are assigned to nobody' : names.phrase;
  if (data.count === 0)
    return compose('Reviews', [
      which
        ? `No transaction${which}${when} needs a review${names.phrase}.`
        : `Nothing needs a review${names.phrase}${when}. All done!`,
    ]);
  return compose(
    'Reviews',
    [
      `**${countOf(data.count, 'transaction')}**${which}${when} ${data.count === 1 ? 'needs' : 'need'} a review${who}.`,
      data.count > shown && `Here ${shown === 1 ? 'is the latest' : `are the latest ${shown}`}.`,
    ],
    blocks,
  );
}

function describeSums({ spending, income }: { spending: number; income: number }) {
  const parts = [spending !== 0 && `spent ${bold(spending)}`, income !== 0 && `earned ${bold(income)}`].filter(Boolean);
  return parts.length > 0 && `You ${parts.join(' and ')}.`;
}

/** "How many restaurants did we go to?" may be about these. */
async function countPlaces({ names, runTool }: Reading, period: Period) {
  if (names.matches.length === 0 || !names.matches.every(({ kind }) => kind === 'category')) return 0;
  const { data } = await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period), by: 'merchant' });
  // A longer list is cut.
  return data.rows.length < MAX_PLACES ? data.rows.length : 0;
}

async function listLatest(reading: Reading): Promise<Answer> {
  const { has, names, periods, count, limits, today, runTool } = reading;
  const period = periods[0] ?? lastDays(today, RECENT_DAYS);
  const { filters, noun: what, which: whichOnes } = toSearch(reading, period);
  const find = (changes: Parameters<NonNullable<typeof findTransactions.takes>>[0]) =>
    useTool(runTool, findTransactions, { ...filters, ...changes });
  const isFromStart = has('earliest');
  const { data, blocks } = await find({ limit: count, orderBy: isFromStart ? 'inverse_date' : undefined });
  const which = `${whichOnes} ${describePeriod(period, today)}`;
  const hasLimits = limits.min !== undefined || limits.max !== undefined;
  const turned = data.count === 0 && filters.kind && (await turnSide(reading));
  if (turned) return listLatest(turned);
  if (data.count === 0) {
    const nothing = `I found no ${what}s${which}.`;
    // What wasn't lately may have been before, and what isn't over a limit may be below.
    const others = periods[0]
      ? hasLimits &&
        (await find({
          minAmount: undefined,
          maxAmount: undefined,
          orderBy: limits.min === undefined ? 'inverse_amount' : 'amount',
          limit: 1,
        }))
      : await find({ startDate: undefined, limit: 1 });
    const [other] = others ? others.data.transactions : [];
    if (!others || !other) return composeNothing(runTool, 'Transactions', [nothing]);
    const rank = !periods[0] ? 'latest' : limits.min === undefined ? 'smallest' : 'largest';
    return compose('Transactions', [nothing, `The ${rank} was ${tellOfOne(other)}.`], others.blocks);
  }
  const isAll = !hasLimits && !filters.kind && !filters.isPending;
  const sums = isAll
    ? (await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period) })).data.total
    : // "How much did purchases over $100 come to?"
      has('howMuch') && !filters.kind
      ? { spending: -(await find({ kind: 'spending' })).data.sum, income: (await find({ kind: 'income' })).data.sum }
      : undefined;
  const shown = data.transactions.length;
  const places = has('howMany') && !hasLimits && !filters.isPending ? await countPlaces(reading, period) : 0;
  return compose(
    'Transactions',
    [
      `I found **${countOf(data.count, what)}**${which}${places > 1 ? `, at ${countOf(places, 'merchant')}` : ''}.`,
      sums && describeSums(sums),
      has('howMuch') && filters.kind && data.count > 0 && `They add up to ${bold(Math.abs(data.sum))}.`,
      shown < data.count &&
        (isFromStart
          ? `Here are the first ${shown}.`
          : `Here ${shown === 1 ? 'is the latest' : `are the latest ${shown}`}.`),
    ],
    blocks,
  );
}

/** "When did I last pay rent?", "What was my last purchase?", "When did we first go there?" */
async function findLast(reading: Reading): Promise<Answer | undefined> {
  const { has, names, periods, today, runTool } = reading;
  const [period = { endDate: today }] = periods;
  const { filters, noun, which } = toSearch(reading, period, has('latestOne'));
  const [rank, orderBy] = has('earliest') ? (['first', 'inverse_date'] as const) : (['latest', 'date'] as const);
  const find = (categories = filters.categories) =>
    useTool(runTool, findTransactions, { ...filters, categories, orderBy, limit: 1 });
  // Nobody is paid by interest, as long as there are paychecks.
  const isPay = has('whenWas') && has('income') && names.matches.length === 0;
  const pay = isPay ? await find(await findCategory(runTool, 'paychecks')) : undefined;
  const { data, blocks } = pay && pay.data.count > 0 ? pay : await find();
  const [last] = data.transactions;
  const turned = !last && (await turnSide(reading));
  if (turned) return findLast(turned);
  // What is paid on a loan stands among the transactions of another account.
  if (!last && names.filters.accounts) return undefined;
  if (!last) {
    const nothing = `I found no ${noun}s${which} ${describePeriod(period, today)}.`;
    return composeNothing(runTool, 'Transactions', [nothing]);
  }
  const what = has('pending', 'refunds') ? ` ${noun}` : '';
  return compose('Transactions', [`The ${rank}${what}${which} was ${tellOfOne(last)}.`], blocks);
}

/** What is found of the first kind that there is any of. */
async function findFirst<Kind, Found extends { data: { count: number } }>(
  kinds: readonly Kind[],
  find: (kind: Kind) => Promise<Found>,
) {
  for (const kind of kinds) {
    const found = await find(kind);
    if (found.data.count > 0) return found;
  }
  return undefined;
}

/** Only the gym is paid under Fitness, while Pets has the vet and others. */
async function isOfOneMerchant({ names, runTool }: Reading) {
  const { data } = await useTool(runTool, sumMoney, { ...names.filters, by: 'merchant' });
  return data.rows.length === 1;
}

/** "Have I paid the water bill?", "Did my paycheck arrive?", "Did I get paid?" */
export const paid: Subject = {
  about: [
    ['wasPaid', 'name'],
    ['wasPaid', 'income'],
  ],
  also: ['howMuch', 'unpaid', 'upcoming', 'spending', 'income', 'recurring', 'transactions', 'whenWas', 'period'],
  told: ['unpaid', 'upcoming', 'recurring', 'whenWas'],
  nameKinds: ['category', 'group', 'merchant'],
  async answer(reading) {
    const { has, names, today, runTool } = reading;
    const period = chooseNearest(reading) ?? { startDate: startOfMonth(today), endDate: today };
    // Nobody is paid by interest.
    const isPay = names.matches.length === 0;
    const filters = isPay ? { categories: await findCategory(runTool, 'paychecks') } : names.filters;
    if (isPay && !filters.categories) return undefined;
    const isIncome = isPay || names.matches.some(({ type }) => type === 'income');
    const isFromClient = !has('havePaid') && (await takeSide(reading)) !== reading;
    // A refund pays for nothing, while a card is paid by a transfer.
    const payments = await findFirst([isIncome || isFromClient ? 'income' : 'spending', 'transfers'] as const, (kind) =>
      useTool(runTool, findTransactions, { ...filters, endDate: toSpan(period).endDate, kind, limit: 1 }),
    );
    const last = payments?.data.transactions[0];
    if (!last && isPay) return undefined;
    if (!payments || !last) return composeNothing(runTool, 'Transactions', [`No, I found no payments${names.phrase}.`]);
    const { blocks } = payments;
    const isWithin = last.date >= (period.startDate ?? '');
    // "Do I get paid this week?"
    const isOpen = isPay && !isWithin && (period.endDate ?? today) >= today;
    const [next] = isOpen ? (await findNextPay(runTool, today)).data.items : [];
    const isSure = names.matches.every(({ isUsual }) => !isUsual) || (await isOfOneMerchant(reading));
    return compose(
      'Transactions',
      isWithin
        ? [isSure ? `Yes: ${tellOfOne(last)}.` : `The latest${names.phrase} was ${tellOfOne(last)}.`]
        : [
            `I found no ${isPay ? 'paycheck' : 'payment'}${names.phrase} ${describePeriod(period, today)}.`,
            `The latest was ${tellOfOne(last)}.`,
            next && `Next is ${describeItem(next)}.`,
          ],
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
    ['times', 'name'],
    ['times', 'spending'],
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
  also: [
    'howMuch',
    'have',
    'latest',
    'recurring',
    'anyone',
    'except',
    'excepted',
    'weekends',
    'weekdays',
    'period',
    'count',
  ],
  nameKinds: MONEY_NAMES,
  async answer(asked) {
    const reading = leaveOut(asked);
    if (!reading) return undefined;
    const { has, names, count } = reading;
    // "How many cards do I have?" counts accounts.
    if (has('howMany') && has('have') && !has('transactions', 'spending')) return undefined;
    if (has('review')) return has('except') ? undefined : listForReview(reading);
    if (has('anyone')) return undefined;
    // Nobody earns by groceries.
    if (has('income') && names.matches.some(({ type }) => type === 'expense')) return undefined;
    // "The first of my largest" has two orders.
    if (has('largest', 'smallest') && has('earliest', 'latestOne')) return undefined;
    // "Bills over $100" aren't all that cost as much.
    if (has('recurring') && names.matches.length === 0) return undefined;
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

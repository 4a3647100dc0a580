import { sumBy, upperFirst } from 'es-toolkit';
import { startOfMonth } from '../../../../frame/months.ts';
import { toMarkdown } from '../../../../notifications/markdown.ts';
import { listBlock } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer } from '../../../types.ts';
import { describeNames } from '../../findNames.ts';
import { chooseNearest, describePeriod, lastDays, lastMonths, RECENT_DAYS, type Period } from '../../periods.ts';
import { composeNothing } from '../../records.ts';
import { bold, compose, countOf, describeLimits, formatDay } from '../../sentences.ts';
import { describeItem, findNextPay } from '../bills.ts';
import { findCategory } from '../findCategory.ts';
import type { Ask } from '../../ask.ts';
import { countDays } from './time.ts';
import { choosePeriod, tellOfNothing, tellOfShared, toSpan, type PaymentAsk } from './side.ts';

const LARGEST = 10;
const MAX_PLACES = 40;

const ORDERS = {
  most: { orderBy: 'amount', rank: 'largest' },
  least: { orderBy: 'inverse_amount', rank: 'smallest' },
  latest: { orderBy: 'date', rank: 'latest' },
  first: { orderBy: 'inverse_date', rank: 'first' },
} as const;

const tellOfOne = ({ amount, merchant, date }: { amount: number; merchant: string; date: string }) =>
  `${bold(Math.abs(amount))} at ${toMarkdown(merchant)} on ${formatDay(date)}`;

const nameOne = ({ merchant, date }: { merchant: string; date: string }) => `“${merchant}” on ${formatDay(date)}`;

/** Which transactions are asked for, for the tool and in words. Without a side they are of either. */
function toSearch({ filters, matches, limits, only, without }: Ask, kind: PaymentAsk['kind'] | undefined) {
  const isRefund = only.includes('refunds');
  const noun = isRefund ? 'refund' : kind === 'income' ? 'income payment' : kind ? 'expense' : 'transaction';
  return {
    filters: { ...filters, kind: isRefund ? ('refunds' as const) : kind },
    noun: `${filters.isPending ? 'pending ' : ''}${noun}`,
    which: `${describeLimits(limits ?? {})}${describeNames(matches)}${without}`,
  };
}

/** "My largest purchases", "When did I last pay rent?", "the last three water bills", "the second biggest grocery bill" */
export async function orderPayments(ask: PaymentAsk): Promise<Answer | undefined> {
  const { matches, periods, place = 1, tell, about, today, runTool } = ask;
  const order = ask.order === 'least' || ask.order === 'most' || ask.order === 'first' ? ask.order : 'latest';
  const { orderBy, rank } = ORDERS[ask.order === 'worst' ? 'most' : order];
  const isOfAge = rank === 'latest' || rank === 'first';
  const isOfSeveral = tell === 'list' || ask.count !== undefined;
  // A bill comes once a month, so the latest alone has no rank.
  const usual = tell === 'when' || ask.only.includes('bills') ? lastMonths(today, 12) : lastDays(today, RECENT_DAYS);
  const period = periods[0] ?? (isOfAge ? { endDate: today } : ask.all ? {} : usual);
  // "The latest transactions" are of either side.
  const isOfAll = isOfAge && about.length === 0 && matches.every(({ kind }) => kind === 'account');
  const { filters, noun, which } = toSearch(ask, isOfAll ? undefined : ask.kind);
  const limit = Math.max(place, isOfAge && !isOfSeveral ? 1 : (ask.count ?? LARGEST));
  const find = (categories = filters.categories) =>
    useTool(runTool, findTransactions, { ...filters, ...toSpan(period), categories, orderBy, limit });
  // Nobody is paid by interest, as long as there are paychecks.
  const isPay = tell === 'when' && about.includes('income') && matches.length === 0;
  const pay = isPay ? await find(await findCategory(runTool, 'paychecks')) : undefined;
  const { data, blocks } = pay && pay.data.count > 0 ? pay : await find();
  const shown = data.transactions;
  const asked = shown[place - 1];
  // A house is bought once, and what was spent on it is something else.
  if (tell === 'when' && matches.some(({ kind }) => kind === 'group')) return undefined;
  // What is paid on a loan stands among the transactions of another account.
  if (!asked && filters.accounts) return undefined;
  const when = periods[0] || !isOfAge ? ` ${describePeriod(period, today)}` : '';
  if (!asked) return composeNothing(runTool, 'Transactions', [`I found no ${noun}s${which}${when}.`]);
  if (isOfAge && shown.length > 1 && place === 1) {
    const sum = sumBy(shown, ({ amount }) => Math.round(amount * 100)) / 100;
    const those = `the ${rank} ${countOf(shown.length, noun)}${which}${when}`;
    const told = isOfAll ? `Here are ${those}.` : `T${those.slice(1)} come to ${bold(Math.abs(sum))}.`;
    return compose('Transactions', [told], blocks);
  }
  const what = place > 1 ? `Number ${place} of the ${rank} ${noun}s` : `The ${rank} ${noun}`;
  const answer = compose(
    isOfAge ? 'Transactions' : upperFirst(`${rank} ${noun}s`),
    [
      `${what}${which}${when} was ${tellOfOne(asked)}.`,
      place === 1 && shown.length > 1 && `Here are the ${shown.length} ${rank}.`,
    ],
    place > 1 ? listBlock('transactions', [asked.id]) : blocks,
  );
  return { ...answer, one: nameOne(asked) };
}

function describeSums({ spending, income }: { spending: number; income: number }) {
  const parts = [spending !== 0 && `spent ${bold(spending)}`, income !== 0 && `earned ${bold(income)}`].filter(Boolean);
  return parts.length > 0 && `You ${parts.join(' and ')}.`;
}

/** "How many restaurants did we go to?" may be about these. */
async function countPlaces({ matches, filters, runTool }: Ask, period: Period) {
  if (matches.length === 0 || !matches.every(({ kind }) => kind === 'category')) return 0;
  const { data } = await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), by: 'merchant' });
  // A longer list is cut.
  return data.rows.length < MAX_PLACES ? data.rows.length : 0;
}

/** "Transactions over $50", "How many coffees did we buy?", "What did we buy on Christmas?" */
export async function listPayments(ask: PaymentAsk): Promise<Answer> {
  const kind = ask.about.length > 0 ? ask.kind : undefined;
  const { periods, limits, count, tell, today, runTool } = ask;
  const period = choosePeriod(ask);
  const { filters, noun, which: whichOnes } = toSearch(ask, kind);
  const find = (changes: Parameters<NonNullable<typeof findTransactions.takes>>[0]) =>
    useTool(runTool, findTransactions, { ...filters, ...toSpan(period), ...changes });
  const { data, blocks } = await find({ limit: count });
  const which = `${whichOnes} ${describePeriod(period, today)}`;
  if (data.count === 0) {
    const nothing = `I found no ${noun}s${which}.`;
    // What wasn't lately may have been before, and what isn't over a limit may be below.
    const others = periods[0]
      ? limits &&
        (await find({
          minAmount: undefined,
          maxAmount: undefined,
          orderBy: limits.min === undefined ? 'inverse_amount' : 'amount',
          limit: 1,
        }))
      : await find({ startDate: undefined, limit: 1 });
    const [other] = others ? others.data.transactions : [];
    if (!others || !other) return composeNothing(runTool, 'Transactions', [nothing]);
    const rank = !periods[0] ? 'latest' : limits?.min === undefined ? 'smallest' : 'largest';
    return compose('Transactions', [nothing, `The ${rank} was ${tellOfOne(other)}.`], others.blocks);
  }
  const sums = filters.kind
    ? undefined
    : (await useTool(runTool, sumMoney, { ...ask.filters, ...toSpan(period) })).data.total;
  const shown = data.transactions.length;
  const places = tell === 'count' ? await countPlaces(ask, period) : 0;
  const answer = compose(
    'Transactions',
    [
      `I found **${countOf(data.count, noun)}**${which}${places > 1 ? `, at ${countOf(places, 'merchant')}` : ''}.`,
      sums ? describeSums(sums) : `${data.count === 1 ? 'It is' : 'They add up to'} ${bold(Math.abs(data.sum))}.`,
      await tellOfShared(ask, period),
      shown < data.count && `Here ${shown === 1 ? 'is the latest' : `are the latest ${shown}`}.`,
    ],
    blocks,
  );
  const say = (amount: number, rest = '') => `I found **${countOf(amount, noun)}**${rest}${whichOnes}`;
  const figure = { amount: data.count, unit: 'payments', say, when: describePeriod(period, today) } as const;
  return tell === 'count' ? { ...answer, figure } : answer;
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
async function isOfOneMerchant({ filters, runTool }: Ask) {
  const { data } = await useTool(runTool, sumMoney, { ...filters, by: 'merchant' });
  return data.rows.length === 1;
}

/** "Have I paid the water bill?", "Did my paycheck arrive?", "Did I get paid?" */
export async function tellWhetherPaid(ask: PaymentAsk) {
  const { kind, matches, periods, isPast, today, runTool } = ask;
  const period = chooseNearest({ periods, isPast, today }) ?? { startDate: startOfMonth(today), endDate: today };
  const isPay = matches.every((match) => match.kind === 'member');
  // Nobody is paid by interest.
  const filters = isPay ? { ...ask.filters, categories: await findCategory(runTool, 'paychecks') } : ask.filters;
  if (isPay && (kind !== 'income' || !filters.categories)) return undefined;
  const phrase = describeNames(matches) + ask.without;
  // A refund pays for nothing, while a card is paid by a transfer.
  const find = (each: typeof filters, type: typeof kind | 'transfers') =>
    useTool(runTool, findTransactions, { ...each, endDate: period.endDate, kind: type, limit: 1 });
  // Who works for clients gets no paychecks.
  const payments =
    (await findFirst([kind, 'transfers'] as const, (type) => find(filters, type))) ??
    (matches.length > 0 ? await findFirst([kind], (type) => find(ask.filters, type)) : undefined);
  const last = payments?.data.transactions[0];
  if (!last && isPay) return tellOfNothing(ask, period);
  if (!payments || !last) return composeNothing(runTool, 'Transactions', [`No, I found no payments${phrase}.`]);
  const { blocks } = payments;
  if (last.date >= (period.startDate ?? '')) {
    const isSure = matches.every(({ isUsual }) => !isUsual) || (await isOfOneMerchant(ask));
    const told = isSure ? `Yes: ${tellOfOne(last)}.` : `The latest${phrase} was ${tellOfOne(last)}.`;
    return { ...compose('Transactions', [told], blocks), one: nameOne(last) };
  }
  // "Do I get paid this week?"
  const isOpen = isPay && (period.endDate ?? today) >= today;
  const [next] = isOpen ? (await findNextPay(runTool, today)).data.items : [];
  return compose(
    'Transactions',
    [
      `I found no ${isPay ? 'paycheck' : 'payment'}${phrase} ${describePeriod(period, today)}.`,
      `The latest was ${tellOfOne(last)}.`,
      next && `Next is ${describeItem(next)}.`,
    ],
    blocks,
  );
}

const UNITS = [
  { unit: 'week', days: 7 },
  { unit: 'month', days: 365 / 12 },
  { unit: 'year', days: 365 },
];

/** 24 times in a year is "about twice a month". */
function describeRate(count: number, days: number) {
  const { unit, days: length } = UNITS.find((each) => (count * each.days) / days >= 0.9) ?? { unit: 'year', days: 365 };
  const times = Math.max(1, Math.round((count * length) / days));
  return `about ${times === 1 ? 'once' : times === 2 ? 'twice' : `${times} times`} a ${unit}`;
}

/** "How often do we eat out?", "How often do I get paid?" */
export async function tellHowOften(ask: PaymentAsk) {
  const { kind, matches, periods, today, runTool } = ask;
  const isPay = kind === 'income' && matches.length === 0;
  const filters = isPay ? { ...ask.filters, categories: await findCategory(runTool, 'paychecks') } : ask.filters;
  // Without a name, that would be every transaction there is.
  if (!Object.values(filters).some(Boolean)) return undefined;
  const period = periods[0] ?? lastMonths(today, 12);
  const phrase = describeNames(matches) + ask.without;
  const { total, recordsBegin } = (await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), kind })).data;
  const when = describePeriod(period, today);
  if (total.count === 0) {
    return composeNothing(runTool, 'Transactions', [`I found no transactions${phrase} ${when}.`]);
  }
  const { days } = countDays(period, recordsBegin, today);
  const { data, blocks } = await useTool(runTool, findTransactions, { ...filters, endDate: period.endDate, limit: 1 });
  const [latest] = data.transactions;
  return compose(
    'Transactions',
    [
      `I found **${countOf(total.count, 'transaction')}**${phrase} ${when}: ${describeRate(total.count, days)}.`,
      latest && `The latest was on ${formatDay(latest.date)}.`,
    ],
    blocks,
  );
}

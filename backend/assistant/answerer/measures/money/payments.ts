import { upperFirst } from 'es-toolkit';
import { startOfMonth } from '../../../../frame/months.ts';
import { listBlock } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { sumDollars } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer } from '../../../types.ts';
import type { Ask } from '../../ask.ts';
import { describeNames } from '../../findNames.ts';
import { chooseNearest, describePeriod, type Period } from '../../periods.ts';
import { composeNothing } from '../../records.ts';
import { bold, compose, countOf, describeLimits } from '../../sentences.ts';
import { describeItem, findNextPay } from '../bills.ts';
import { findCategory } from '../findCategory.ts';
import {
  choosePeriod,
  EARNING,
  tellLatest,
  tellOfNothing,
  tellOfOne,
  tellOfShared,
  toOne,
  toSpan,
  toWords,
  type PaymentAsk,
} from './side.ts';
import { countDays } from './time.ts';

const LARGEST = 10;

interface Order {
  orderBy: 'amount' | 'inverse_amount' | 'date' | 'inverse_date';
  rank: string;
}
const LATEST: Order = { orderBy: 'date', rank: 'latest' };
const ORDERS: Partial<Record<string, Order>> = {
  most: { orderBy: 'amount', rank: 'largest' },
  worst: { orderBy: 'amount', rank: 'largest' },
  least: { orderBy: 'inverse_amount', rank: 'smallest' },
  first: { orderBy: 'inverse_date', rank: 'first' },
};

const NOUNS = { spending: 'expense', income: 'income payment', refunds: 'refund' } as const;

/** Which transactions are asked for, for the tool and in words. Without a side they are of either. */
function toSearch({ filters, matches, limits, only, without }: Ask, side: PaymentAsk['kind'] | undefined) {
  const kind = only.includes('refunds') ? ('refunds' as const) : side;
  return {
    filters: { ...filters, kind },
    noun: `${filters.isPending ? 'pending ' : ''}${kind ? NOUNS[kind] : 'transaction'}`,
    which: `${describeLimits(limits ?? {})}${describeNames(matches)}${without}`,
  };
}

/** Nobody is paid by interest, as long as there are paychecks. */
export async function narrowToPay(ask: PaymentAsk): Promise<PaymentAsk> {
  const isPay = ask.kind === 'income' && ask.matches.every(({ kind }) => kind === 'member');
  if (!isPay) return ask;
  const filters = { ...ask.filters, categories: await findCategory(ask.runTool, 'paychecks') };
  const { count } = (await useTool(ask.runTool, findTransactions, { ...filters, kind: 'income', limit: 0 })).data;
  return count > 0 ? { ...ask, filters } : ask;
}

/** "My largest purchases", "When did I last pay rent?", "the last three water bills", "the second biggest grocery bill" */
export async function orderPayments(asked: PaymentAsk): Promise<Answer | undefined> {
  const ask = asked.tell === 'when' && asked.about.includes('income') ? await narrowToPay(asked) : asked;
  const { matches, periods, place = 1, tell, about, count, today, runTool } = ask;
  const { orderBy, rank } = ORDERS[ask.order ?? ''] ?? LATEST;
  const isOfAge = orderBy.endsWith('date');
  // The largest of a year would be the rent, time and again.
  const period = !periods[0] && isOfAge ? { endDate: today } : choosePeriod(ask, matches.length === 0);
  // "The latest transactions" are of either side.
  const isOfAll = isOfAge && about.length === 0 && matches.every(({ kind }) => EARNING.includes(kind));
  const { filters, noun, which } = toSearch(ask, isOfAll ? undefined : ask.kind);
  const limit = Math.max(place, count ?? (isOfAge && tell !== 'list' ? 1 : LARGEST));
  const { data, blocks } = await useTool(runTool, findTransactions, { ...filters, ...toSpan(period), orderBy, limit });
  const shown = data.transactions;
  const one = shown[place - 1];
  const when = periods[0] || !isOfAge ? ` ${describePeriod(period, today)}` : '';
  // A house is bought once, and what was spent on it is something else.
  if (tell === 'when' && matches.some(({ kind }) => kind === 'group')) return undefined;
  if (!one) return composeNothing(runTool, 'Transactions', [`I found no ${noun}s${which}${when}.`]);
  // The last time at a shop is all that was paid there on that day.
  if (limit === 1 && matches.some(({ kind }) => kind === 'merchant')) {
    const day = { startDate: one.date, endDate: one.date };
    const { count: payments } = (await useTool(runTool, findTransactions, { ...filters, ...day, limit: 0 })).data;
    if (payments > 1) return orderPayments({ ...ask, periods: [day], tell: 'list' });
  }
  if (isOfAge && shown.length > 1 && place === 1) {
    const sum = sumDollars(shown, ({ amount }) => amount);
    const those = `the ${rank} ${countOf(shown.length, noun)}${which}${when}`;
    const told = isOfAll ? `Here are ${those}.` : `${upperFirst(those)} come to ${bold(Math.abs(sum))}.`;
    return {
      ...compose('Transactions', [told], blocks),
      listed: shown.map((each) => ({ amount: Math.abs(each.amount), ...toOne(each) })),
      // What came in and what went out add up to nothing that one would ask for.
      figure: shown.every(({ amount }) => amount < 0 === one.amount < 0)
        ? { amount: Math.abs(sum), say: (amount) => `${upperFirst(those)} come to ${bold(amount)}`, when: '' }
        : undefined,
    };
  }
  const what = place > 1 ? `Number ${place} of the ${rank} ${noun}s` : `The ${rank} ${noun}`;
  const answer = compose(
    isOfAge ? 'Transactions' : upperFirst(`${rank} ${noun}s`),
    [
      `${what}${which}${when} was ${tellOfOne(one)}.`,
      place === 1 && shown.length > 1 && `Here are the ${shown.length} ${rank}.`,
    ],
    place > 1 ? listBlock('transactions', [one.id]) : blocks,
  );
  return { ...answer, ...toOne(one) };
}

/** "How many restaurants did we go to?" may be about these. */
async function countPlaces({ matches, filters, runTool }: Ask, period: Period) {
  if (matches.length === 0 || !matches.every(({ kind }) => kind === 'category')) return 0;
  return (await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), by: 'merchant' })).data.rows.length;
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

/** "Transactions over $50", "How many coffees did we buy?", "How often do I get paid?" */
export async function listPayments(asked: PaymentAsk): Promise<Answer | undefined> {
  const isOften = asked.tell === 'often';
  const ask = isOften ? await narrowToPay(asked) : asked;
  const { about, only, tell, count, today, runTool } = ask;
  // "Transactions" are of either side.
  const hasSide = about.length > 0 || isOften || only.includes('repeated');
  const { filters, noun, which } = toSearch(ask, hasSide ? ask.kind : undefined);
  const period = choosePeriod(ask);
  const when = describePeriod(period, today);
  const { data, blocks } = await useTool(runTool, findTransactions, { ...filters, ...toSpan(period), limit: count });
  if (data.count === 0) {
    const latest = await tellLatest(runTool, filters);
    const nothing = [`I found no ${noun}s${which} ${when}.`, latest?.told];
    return { ...(await composeNothing(runTool, 'Transactions', nothing)), detail: latest?.detail };
  }
  const shown = data.transactions.length;
  const places = tell === 'count' ? await countPlaces(ask, period) : 0;
  const { total, recordsBegin } = (await useTool(runTool, sumMoney, { ...ask.filters, ...toSpan(period) })).data;
  const { spending, income } = total;
  const rate = isOften ? `: ${describeRate(data.count, countDays(period, recordsBegin, today).days)}` : '';
  const sums = [spending !== 0 && `spent ${bold(spending)}`, income !== 0 && `earned ${bold(income)}`].filter(Boolean);
  const answer = compose(
    'Transactions',
    [
      `I found **${countOf(data.count, noun)}**${which} ${when}${places > 1 ? `, at ${countOf(places, 'merchant')}` : ''}${rate}.`,
      filters.kind
        ? `${data.count === 1 ? 'It is' : 'They add up to'} ${bold(Math.abs(data.sum))}.`
        : sums.length > 0 && `You ${sums.join(' and ')}.`,
      await tellOfShared(ask, period),
      shown < data.count && `Here ${shown === 1 ? 'is the latest' : `are the latest ${shown}`}.`,
    ],
    blocks,
  );
  const say = (amount: number, rest = '') => `I found **${countOf(amount, noun)}**${rest}${which}`;
  const [one] = data.transactions;
  return {
    ...answer,
    ...(one && data.count === 1 && toOne(one)),
    figure:
      tell === 'count'
        ? { amount: data.count, unit: 'payments', say, when }
        : filters.kind && filters.kind !== 'refunds'
          ? { amount: Math.abs(data.sum), say: toWords({ ...ask, kind: filters.kind }).tell, when }
          : undefined,
  };
}

/** "Have I paid the water bill?", "Did my paycheck arrive?", "Did I get paid?" */
export async function tellWhetherPaid(asked: PaymentAsk): Promise<Answer | undefined> {
  const isPay = asked.matches.every(({ kind }) => kind === 'member');
  // "Did we pay?" doesn't say whom.
  if (isPay && asked.kind !== 'income') return undefined;
  const ask = await narrowToPay(asked);
  const { kind, matches, filters, periods, isPast, today, runTool } = ask;
  const period = chooseNearest({ periods, isPast, today }) ?? { startDate: startOfMonth(today), endDate: today };
  const phrase = describeNames(matches) + ask.without;
  const found = await useTool(runTool, findTransactions, { ...filters, endDate: period.endDate, kind, limit: 1 });
  const [last] = found.data.transactions;
  if (!last)
    return isPay
      ? tellOfNothing(ask, period)
      : composeNothing(runTool, 'Transactions', [`No, I found no payments${phrase}.`]);
  if (last.date >= (period.startDate ?? '')) {
    // Only the gym is paid under Fitness, while Pets has the vet and others.
    const isSure =
      matches.every(({ isUsual }) => !isUsual) ||
      (await useTool(runTool, sumMoney, { ...filters, by: 'merchant' })).data.rows.length === 1;
    const told = isSure ? `Yes: ${tellOfOne(last)}.` : `The latest${phrase} was ${tellOfOne(last)}.`;
    return { ...compose('Transactions', [told], found.blocks), ...toOne(last) };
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
    found.blocks,
  );
}

import { sortBy, sumBy } from 'es-toolkit';
import { shiftDay } from '../../../frame/dates.ts';
import { countMonths } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { listBalances, readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { readDebtPlan } from '../../tools/readDebtPlan.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import { describePeriod, pastYear } from '../periods.ts';
import { bold, compose, countOf, formatMonth, listAmounts, nameAll } from '../sentences.ts';
import { findAccounts } from './money/side.ts';
import { toPace, toPrice } from './plans.ts';
import { toSide } from './sides.ts';
import { tellThings } from './things.ts';

/** What a lender asks. A percentage is of something, by which those of several debts are weighed. */
const TERMS = [
  { asked: 'rate', key: 'interestRate', noun: 'interest rate', of: 'balance' },
  { asked: 'used', key: 'usedCredit', noun: 'share of the credit limit in use', of: 'creditLimit' },
  { asked: 'limit', key: 'creditLimit', noun: 'credit limit', of: undefined },
  { asked: 'available', key: 'availableCredit', noun: 'available credit', of: undefined },
  { asked: 'minimum', key: 'minimumPayment', noun: 'minimum payment', of: undefined },
] as const;

export const OF_TERMS = TERMS.map(({ asked }) => `tell ${asked}` as const);

export const listOwed = async ({ filters, runTool }: Ask) =>
  (await useTool(runTool, listBalances, { ...toSide(filters, 'owed'), isOwed: true })).data.accounts;

/** What was paid on loans beyond what they shrank by: "How much of the payment is interest?" */
async function findInterest(ask: Ask, owed: Awaited<ReturnType<typeof listOwed>>) {
  const { periods, today, runTool } = ask;
  const loans = owed.filter(({ type }) => type === 'loan');
  const accounts = loans.map(({ id }) => id);
  const found = accounts.length > 0 ? await findAccounts({ ...ask, filters: { accounts } }) : undefined;
  if (!found) return undefined;
  const [period = pastYear(today)] = periods;
  const { startDate, endDate } = period;
  const { total } = (await useTool(runTool, sumMoney, { ...found.filters, startDate, endDate })).data;
  const span = { startDate: startDate && shiftDay(startDate, { days: -1 }), endDate };
  const { days = [] } = (await useTool(runTool, readNetWorth, { accounts, ...span })).data ?? {};
  const repaid = difference(days.at(-1)?.balance ?? 0, days[0]?.balance ?? 0);
  const interest = difference(total.spending, repaid);
  return (
    interest > 0 &&
    `Of the ${formatDollars(total.spending)} that you paid on ${nameAll(loans)} ${describePeriod(period, today)}, ${bold(interest)} was interest, and ${formatDollars(repaid)} paid them off.`
  );
}

/** "What's the interest rate on my mortgage?", "Which card has the highest limit?", "Which debt should I pay first?" */
export async function tellTerm(ask: Ask) {
  const { key, noun, of } = TERMS.find(({ asked }) => asked === ask.tell) ?? TERMS[0];
  const unit = of && 'percent';
  const accounts = await listOwed(ask);
  const interest = key === 'interestRate' && (await findInterest(ask, accounts));
  const known = sortBy(accounts, [(account) => -(account[key] ?? 0)]).flatMap((account) => {
    const { name, balance, [key]: amount } = account;
    const text = `${bold(amount ?? 0, unit)} for ${toMarkdown(name)} (${formatDollars(balance)} owed)`;
    return amount === null ? [] : { name, amount, weight: of ? (account[of] ?? 0) : 1, text };
  });
  if (known.length === 0) {
    const unknown = `I know of no ${noun} for ${nameAll(accounts)}. You can enter it on the account’s page.`;
    return accounts.length > 0 ? compose('Accounts', [unknown]) : undefined;
  }
  const sum = sumBy(known, ({ amount, weight }) => amount * weight);
  const amount = of ? Number((sum / sumBy(known, ({ weight }) => weight)).toFixed(known.length > 1 ? 1 : 3)) : sum;
  const lead = ask.order === 'first' ? `From the highest ${noun} to the lowest, it` : `The ${noun}`;
  const terms = `${lead} is ${joinNames(known.map(({ text }) => text))}.`;
  // What a rate was earlier isn't known, only what was paid.
  if (ask.periods.length > 0) return interest ? compose('Accounts', [interest, terms]) : undefined;
  const say = (all: number, rest = '') => `The ${noun} is ${bold(all, unit)}${rest} for ${nameAll(known)}`;
  return tellThings(ask, {
    subject: 'Accounts',
    noun,
    things: known,
    unit,
    figure: { amount, unit, say, when: '', isLevel: true },
    whole: [terms, known.length > 1 && `Overall that is ${bold(amount, unit)}.`, interest],
  });
}

type Plan = Awaited<ReturnType<typeof readDebtPlan.run>>['data'];

/** Where nobody says how much more is paid, this shows what it would do. */
const EXTRA = 100;

/** "As planned, you pay off Car Loan (July 2029, in 31 months)." */
const tellEnds = (lead: string, { debts }: Plan, today: string) =>
  `${lead}, you pay off ${listAmounts(debts, ({ paidOffOn }) =>
    paidOffOn
      ? `${formatMonth(paidOffOn)}, in ${countOf(countMonths(today, paidOffOn), 'month')}`
      : 'I can’t tell when',
  )}.`;

/** "When is the car loan paid off?", "Will it be gone by summer?", "What if I pay $100 more a month?" */
export async function tellPayoff(ask: Ask) {
  const { about, only, order, isPast, today, runTool } = ask;
  const [pace, price] = [toPace(ask), toPrice(ask)];
  const isMore = only.includes('extra');
  const isOfEnd = about.includes('debts') && !order;
  const accounts = isPast || !(isMore || isOfEnd || price) ? [] : (await listOwed(ask)).map(({ id }) => id);
  if (accounts.length === 0) return undefined;
  const readPlan = async (more = {}) => (await useTool(runTool, readDebtPlan, { accounts, ...more })).data;
  const plan = await readPlan();
  const planned = sumDollars(plan.debts, ({ payment }) => payment);
  // "At 250 a month" is all that is paid, and "250 more a month" is beside what is planned.
  const extra = isMore ? (pace ?? price ?? EXTRA) : pace && difference(pace, planned);
  const amount = extra ?? price ?? 0;
  const sooner = amount > 0 && (await readPlan(extra ? { extra } : { once: price }));
  const more = `With ${formatDollars(amount)} more ${extra ? 'a month' : 'now'}`;
  // This alone saves much, and has to be named beside the amount.
  const passedOn = plan.debts.length > 1 ? ', and the payments of debts that are paid off going to the others' : '';
  return compose('What you owe', [
    amount < 0 && `That is less than the ${formatDollars(planned)} a month that you plan to pay.`,
    sooner && tellEnds(more + passedOn, sooner, today),
    sooner && `That saves ${bold(difference(plan.interest, sooner.interest))} of interest.`,
    tellEnds('As planned', plan, today),
    `The interest until then is ${formatDollars(plan.interest)}.`,
  ]);
}

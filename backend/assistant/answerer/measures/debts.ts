import { partition, sortBy, sumBy } from 'es-toolkit';
import { shiftDay } from '../../../frame/dates.ts';
import { countMonths, startOfMonth } from '../../../frame/months.ts';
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
import { bold, compose, countOf, formatMonth, nameAll } from '../sentences.ts';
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
  const { by, periods, today, runTool } = ask;
  const loans = owed.filter(({ type }) => type === 'loan');
  const accounts = loans.map(({ id }) => id);
  const found = accounts.length > 0 ? await findAccounts({ ...ask, filters: { accounts } }) : undefined;
  if (!found) return undefined;
  const [period = pastYear(today)] = periods;
  const { startDate, endDate } = period;
  const { total } = (await useTool(runTool, sumMoney, { ...found.filters, startDate, endDate })).data;
  const span = { startDate: startDate && shiftDay(startDate, { days: -1 }), endDate };
  const { days = [] } = (await useTool(runTool, readNetWorth, { accounts, ...span })).data ?? {};
  const interest = difference(total.spending, difference(days.at(-1)?.balance ?? 0, days[0]?.balance ?? 0));
  // Without a time it is that of a month, however the days of payment lie.
  const [months, each] = periods[0] || by === 'year' ? [1, ''] : [12, ' a month'];
  const paid = `the ${formatDollars(total.spending / months)}${each} that you paid on ${nameAll(loans)}`;
  const repaid = formatDollars((total.spending - interest) / months);
  return (
    interest > 0 &&
    `Of ${paid} ${describePeriod(period, today)}, ${bold(interest / months)} was interest, and ${repaid} paid them off.`
  );
}

/** "What's the interest rate on my mortgage?", "Which card has the highest limit?", "Which debt should I pay first?" */
export async function tellTerm(ask: Ask) {
  const { key, noun, of } = TERMS.find(({ asked }) => asked === ask.tell) ?? TERMS[0];
  const unit = of && 'percent';
  const accounts = await listOwed(ask);
  const known = sortBy(accounts, [(account) => -(account[key] ?? 0)]).flatMap((account) => {
    const { name, balance, [key]: amount } = account;
    const text = `${bold(amount ?? 0, unit)} for ${toMarkdown(name)} (${formatDollars(balance)} owed)`;
    return amount === null ? [] : { name, amount, weight: of ? (account[of] ?? 0) : 1, text };
  });
  const isOfTime = ask.periods.length > 0 || ask.by === 'year';
  const interest = key === 'interestRate' ? await findInterest(ask, accounts) : undefined;
  if (isOfTime && !interest) return undefined;
  if (known.length === 0) {
    const unknown = `I know of no ${noun} for ${nameAll(accounts)}. You can enter it on the account’s page.`;
    return accounts.length > 0 ? compose('Accounts', [unknown]) : undefined;
  }
  const sum = sumBy(known, ({ amount, weight }) => amount * weight) / (of ? sumBy(known, ({ weight }) => weight) : 1);
  const amount = known.length > 1 ? Number(sum.toFixed(of ? 1 : 2)) : sum;
  const lead = ask.order === 'first' ? `From the highest ${noun} to the lowest, it` : `The ${noun}`;
  const say = (all: number, rest = '') => `The ${noun} is ${bold(all, unit)}${rest} for ${nameAll(known)}`;
  return tellThings(ask, {
    subject: 'Accounts',
    noun,
    things: known,
    unit,
    figure: isOfTime ? undefined : { amount, unit, say, when: '', isLevel: true },
    whole: [
      isOfTime && interest,
      `${lead} is ${joinNames(known.map(({ text }) => text))}.`,
      known.length > 1 && `Overall that is ${bold(amount, unit)}.`,
      !isOfTime && interest,
    ],
  });
}

/** Where nobody says how much more is paid, this shows what it would do. */
const EXTRA = 100;

/** "When is the car loan paid off?", "Will it be gone by summer?", "What if I pay $100 more a month?" */
export async function tellPayoff(ask: Ask) {
  const { about, only, tell, order, change, isPast, today, runTool } = ask;
  const isOfMore = only.includes('extra') || (only.includes('supposed') && toPrice(ask) !== undefined);
  const isOfEnd = about.includes('debts') && ((tell === 'when' && !order) || tell === 'rate' || change === 'less');
  const accounts = isPast || !(isOfEnd || isOfMore) ? [] : (await listOwed(ask)).map(({ id }) => id);
  if (accounts.length === 0) return undefined;
  const plan = (await useTool(runTool, readDebtPlan, { accounts })).data;
  const [known, unknown] = partition(plan.debts, ({ paidOffOn }) => paidOffOn !== null);
  const tellDebts = (debts: typeof known) =>
    `you pay off ${joinNames(
      debts.map(({ name, paidOffOn }) => {
        const months = countMonths(startOfMonth(today), paidOffOn ?? today);
        return `${toMarkdown(name)} in ${formatMonth(paidOffOn ?? today)} (${countOf(months, 'month')})`;
      }),
    )}`;
  if (plan.debts.length === 0) return undefined;
  const planned = sumDollars(plan.debts, ({ payment }) => payment);
  const [pace, price] = [toPace(ask), toPrice(ask)];
  // "At 250 a month" is all that is paid, while "What if we put 250 a month on it?" may be beside that.
  const isBeside = isOfMore || (pace !== undefined && pace < planned && only.includes('supposed'));
  const extra = isBeside ? (pace ?? price ?? EXTRA) : pace && difference(pace, planned);
  const ways = [
    ...(pace === undefined && price ? [{ when: 'now', more: { once: price } }] : []),
    ...(extra && extra > 0 ? [{ when: 'a month', more: { extra } }] : []),
  ];
  const told = ways.map(async ({ when, more }) => {
    const { debtFreeDate, interest, debts } = (await useTool(runTool, readDebtPlan, { accounts, ...more })).data;
    const saved = difference(plan.interest, interest);
    const amount = formatDollars(more.once ?? more.extra ?? 0);
    return (
      debtFreeDate !== null &&
      `With ${amount} more ${when}, ${tellDebts(debts)}${saved ? `, and save ${bold(saved)} of interest` : ''}.`
    );
  });
  const answer = compose('What you owe', [
    extra !== undefined && extra < 0 && `That is less than the ${formatDollars(planned)} a month that you plan to pay.`,
    ...(await Promise.all(told)),
    known.length > 0 && `As planned, ${tellDebts(known)}, with ${formatDollars(plan.interest)} of interest until then.`,
    unknown.length > 0 && `I can't tell when for ${nameAll(unknown)}.`,
  ]);
  return { ...answer, one: plan.debts.length === 1 ? plan.debts[0]?.name : undefined };
}

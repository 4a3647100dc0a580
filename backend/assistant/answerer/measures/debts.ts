import { partition, sortBy, sumBy } from 'es-toolkit';
import { DEBT_TYPES } from '../../../../common/rules/accountTypes.ts';
import { FORECAST_LIMIT_YEARS } from '../../../debtPaydown/simulation.ts';
import { shiftDay } from '../../../frame/dates.ts';
import { countMonths } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { listBalances, readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { findPayees } from '../../tools/findPayees.ts';
import { readDebtPlan } from '../../tools/readDebtPlan.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { describePeriod, pastYear } from '../periods.ts';
import { bold, compose, countOf, formatMonth, listAmounts, nameAll, type Sentence } from '../sentences.ts';
import { toPace, toPrice } from './plans.ts';
import { HOME_LOANS, toSide } from './sides.ts';
import { tellThings } from './things.ts';

/** What a lender asks. A percentage is of something, by which those of several debts are weighed. Only cards have a limit. */
const TERMS = [
  { asked: 'rate', key: 'interestRate', noun: 'interest rate', of: 'balance', types: DEBT_TYPES },
  { asked: 'used', key: 'usedCredit', noun: 'share of the credit limit in use', of: 'creditLimit', types: ['credit'] },
  { asked: 'limit', key: 'creditLimit', noun: 'credit limit', of: undefined, types: ['credit'] },
  { asked: 'available', key: 'availableCredit', noun: 'available credit', of: undefined, types: ['credit'] },
  { asked: 'minimum', key: 'minimumPayment', noun: 'minimum payment', of: undefined, types: DEBT_TYPES },
] as const;

export const OF_TERMS = TERMS.map(({ asked }) => `tell ${asked}` as const);

export const listOwed = async ({ filters, runTool }: Ask) =>
  (await useTool(runTool, listBalances, { ...toSide(filters, 'owed'), isOwed: true })).data.accounts;

/**
 * Tells what was paid on loans beyond what they shrank by: "How much of the payment is interest?" Both are known only between two days
 * of which somebody gave the balances, and only if nothing else is paid to the same lenders.
 */
async function findInterest({ periods, today, runTool }: Ask, owed: Awaited<ReturnType<typeof listOwed>>) {
  const [asked = pastYear(today)] = periods;
  const followed = owed.filter(({ type, toldSince = today, updatedOn }) => type === 'loan' && toldSince < updatedOn);
  const accounts = followed.map(({ id }) => id);
  const { payees, categories, isForOthers } = (await useTool(runTool, findPayees, { accounts })).data;
  if (followed.length === 0 || isForOthers) return undefined;
  const firstDays = followed.map(({ toldSince = today }) => shiftDay(toldSince, { days: 1 }));
  const startDate = [asked.startDate ?? '', ...firstDays].sort().at(-1);
  const [endDate] = [asked.endDate ?? today, ...followed.map(({ updatedOn }) => updatedOn)].sort();
  if (!startDate || !endDate || startDate > endDate) return undefined;
  const paid = {
    merchants: payees.length > 0 ? payees.map(({ id }) => id) : undefined,
    categories: categories.map(({ id }) => id),
  };
  const { total } = (await useTool(runTool, sumMoney, { ...paid, startDate, endDate })).data;
  const span = { startDate: shiftDay(startDate, { days: -1 }), endDate };
  const { days = [] } = (await useTool(runTool, readNetWorth, { accounts, ...span })).data ?? {};
  const repaid = difference(days.at(-1)?.balance ?? 0, days[0]?.balance ?? 0);
  const interest = difference(total.spending, repaid);
  const isOfHome = followed.some(({ subtype }) => HOME_LOANS.includes(subtype));
  const besides = isOfHome ? ', with any taxes and insurance that the lender collects' : '';
  return (
    interest > 0 &&
    `Of the ${formatDollars(total.spending)} that you paid on ${nameAll(followed)} ${describePeriod({ startDate, endDate }, today)}, ${formatDollars(repaid)} paid off what you owe, and ${bold(interest)} was interest${besides}.`
  );
}

/** The debts that one can choose to pay off first: those of the plan, without the cards that are paid in full anyway. */
async function listToPay(ask: Ask) {
  const owed = await listOwed(ask);
  const { debts } = (await useTool(ask.runTool, readDebtPlan, { accounts: owed.map(({ id }) => id) })).data;
  const open = debts.filter((debt) => debt.owed > 0 && !debt.isPaidInFull).map(({ id }) => id);
  return owed.filter(({ id }) => open.includes(id));
}

/** "What's the interest rate on my mortgage?", "Which card has the highest limit?", "Which debt should I pay first?" */
export async function tellTerm(ask: Ask) {
  const { key, noun, of, types } = TERMS.find(({ asked }) => asked === ask.tell) ?? TERMS[0];
  const unit = of && 'percent';
  const isToPay = ask.order === 'first';
  const accounts = isToPay ? await listToPay(ask) : await listOwed(ask);
  if (isToPay && accounts.length === 0) return tellPayoff({ ...ask, order: undefined });
  const interest = key === 'interestRate' && (await findInterest(ask, accounts));
  const known = sortBy(accounts, [(account) => -(account[key] ?? 0)]).flatMap((account) => {
    const { name, balance, [key]: amount } = account;
    const text = `${bold(amount ?? 0, unit)} for ${toMarkdown(name)} (${formatDollars(balance)} owed)`;
    return amount === null ? [] : { name, amount, weight: of ? (account[of] ?? 0) : 1, text };
  });
  const lacking = accounts.filter((account) => account[key] === null && types.some((type) => type === account.type));
  const unknown =
    lacking.length > 0 && `I know of no ${noun} for ${nameAll(lacking)}. You can enter it on the account’s page.`;
  if (known.length === 0) return unknown ? compose('Accounts', [unknown]) : undefined;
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
    whole: [terms, known.length > 1 && !isToPay && `Overall that is ${bold(amount, unit)}.`, interest, unknown],
  });
}

type Plan = Awaited<ReturnType<typeof readDebtPlan.run>>['data'];

/** Where nobody says how much more is paid, this shows what it would do. */
const EXTRA = 100;

/** Whether a debt takes longer than anybody can tell, though its payment is known. */
const isEndless = ({ paidOffOn, payment }: Plan['debts'][number]) => paidOffOn === null && payment > 0;

function describeEnd({ paidOffOn, isPaidInFull }: Plan['debts'][number], today: string) {
  const months = countMonths(today, paidOffOn ?? today);
  const when = isPaidInFull ? 'paid in full each month' : months > 0 ? `in ${countOf(months, 'month')}` : 'this month';
  return `${formatMonth(paidOffOn ?? today)}, ${when}`;
}

/** "As planned, you pay off Car Loan (July 2029, in 31 months). Student Loan takes longer than 30 years." */
function tellEnds(lead: string, { debts }: Plan, today: string): Sentence[] {
  const [ending, others] = partition(debts, ({ paidOffOn }) => paidOffOn !== null);
  const endless = others.filter(isEndless);
  const longer = `${nameAll(endless)} ${endless.length > 1 ? 'take' : 'takes'} longer than ${FORECAST_LIMIT_YEARS} years`;
  return [
    ending.length > 0 && `${lead}, you pay off ${listAmounts(ending, (debt) => describeEnd(debt, today))}.`,
    endless.length > 0 && `${ending.length > 0 ? '' : `${lead}, `}${longer}.`,
  ];
}

/** Names the debts of which a part of the terms isn't known, so that their end or their interest isn't either. */
function tellMissing({ debts }: Plan): Sentence {
  const byTerms = Map.groupBy(debts, ({ payment, isRateKnown }) =>
    [payment === 0 && 'monthly payment', !isRateKnown && 'interest rate'].filter(Boolean).join(' or '),
  );
  byTerms.delete('');
  const missing = [...byTerms].map(([terms, of]) => `no ${terms} for ${nameAll(of)}`);
  return missing.length > 0 && `I know of ${joinNames(missing)}. You can enter that on the account’s page.`;
}

/** "When is the car loan paid off?", "Will it be gone by summer?", "What if I pay $100 more a month?" */
export async function tellPayoff(ask: Ask) {
  const { about, only, order, rest, all, isPast, matches, today, runTool } = ask;
  const [pace, price] = [toPace(ask), toPrice(ask)];
  const isOfWhole = all === 'time' && only.includes('coming');
  const isMore = only.includes('extra');
  // A loan is "done" as a goal is.
  const isDone = about.includes('goals') || only.includes('reached');
  const isOfEnd = (about.includes('debts') || isDone || isOfWhole) && !order;
  // "How much is left if I pay 300?" asks for what there is then.
  const isOther =
    isPast || (only.includes('afterwards') && rest !== undefined) || (about.includes('spending') && !isOfWhole);
  if (isOther || !(isMore || isOfEnd || (price ?? pace))) return undefined;
  const accounts = (await listOwed(ask)).map(({ id }) => id);
  if (accounts.length === 0) return undefined;
  const readPlan = async (ids: string[], more = {}) => {
    const { data } = await useTool(runTool, readDebtPlan, { accounts: ids, ...more });
    return { ...data, debts: data.debts.filter(({ owed }) => owed > 0) };
  };
  const plan = await readPlan(accounts);
  const { debts, leftOut, debtFreeDate } = plan;
  const subject = 'What you owe';
  const outside =
    leftOut.length > 0 &&
    `${nameAll(leftOut)} ${leftOut.length > 1 ? "aren't" : "isn't"} part of your plan to pay down debt.`;
  if (debts.length === 0)
    return compose(subject, [
      outside || `You owe nothing${describeNames(matches, { account: 'on', accountType: 'on' })}.`,
    ]);

  // More is paid on debts whose payment is known. Cards that are paid in full need none.
  const open = debts.filter(({ isPaidInFull }) => !isPaidInFull);
  const paid = open.filter(({ payment }) => payment > 0);
  const raised = (paid.length > 0 ? paid : open).map(({ id }) => id);
  const planned = sumDollars(paid, ({ payment }) => payment);
  // "At 250 a month" is all that is paid, and "250 more a month" is beside what is planned.
  const extra = isMore ? (pace ?? price ?? EXTRA) : pace && difference(pace, planned);
  const amount = extra ?? price ?? 0;
  const sooner = amount > 0 && raised.length > 0 && (await readPlan(raised, extra ? { extra } : { once: price }));
  const more = `With ${formatDollars(amount)} more ${extra ? 'a month' : 'now'}`;
  // This alone saves much, and has to be named beside the amount.
  const passedOn = raised.length > 1 ? ', and the payments of debts that are paid off going to the others' : '';
  const saved =
    sooner && plan.interest !== null && sooner.interest !== null && paid.length > 0
      ? difference(plan.interest, sooner.interest)
      : 0;
  const isAllKnown = plan.interest !== null && debts.every(({ payment, isRateKnown }) => payment > 0 && isRateKnown);
  const isOfAll = matches.length === 0 && debts.length > 1 && debts.every(({ paidOffOn }) => paidOffOn !== null);
  return compose(subject, [
    amount < 0 && `That is less than the ${formatDollars(planned)} a month that you plan to pay.`,
    ...(sooner ? tellEnds(more + passedOn, sooner, today) : []),
    saved > 0 && `That saves ${bold(saved)} of interest.`,
    !sooner && isOfAll && debtFreeDate !== null && `You are debt-free in **${formatMonth(debtFreeDate)}**.`,
    ...tellEnds('As planned', plan, today),
    plan.interest !== null
      ? `The interest until then is ${formatDollars(plan.interest)}.`
      : debts.some(isEndless) && "I can't tell the interest until then.",
    isOfWhole &&
      isAllKnown &&
      `With what you owe that is ${bold(sumDollars([plan.interest ?? 0, ...debts.map(({ owed }) => owed)], (each) => each))}.`,
    tellMissing(plan),
    outside,
  ]);
}

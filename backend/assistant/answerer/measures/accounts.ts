import { partition, sortBy } from 'es-toolkit';
import { ACCOUNT_TYPES } from '../../../accounts/accountTypes.ts';
import { shiftDay } from '../../../frame/dates.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { listBalances, readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Match, NameKind } from '../../tools/lookUpName.ts';
import { readDebtPlan } from '../../tools/readDebtPlan.ts';
import { difference } from '../../tools/readMoney.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames, toNameFilters } from '../findNames.ts';
import { cutAlike, describePeriod, findCurrent, lastMonths, unitOf, type Period } from '../periods.ts';
import { composeNothing } from '../records.ts';
import type { Part } from '../request.ts';
import { bold, compose, countOf, formatDay, formatMonth, judgeSum } from '../sentences.ts';
import type { Measure } from './measure.ts';

const ACCOUNT_NAMES: NameKind[] = ['account', 'accountType', 'member', 'business'];
const HOMES = ['real_estate', 'primary_home'];
/** Loans that a home secures. */
const HOME_LOANS = ['mortgage', 'home_equity'];
const DEBTS = ACCOUNT_TYPES.filter(({ group }) => group === 'liability').map(({ name }) => name);

/** What is owed "on the house" or "on the car" is owed on the loan for it. */
const LOANS_FOR: Partial<Record<string, string[]>> = {
  real_estate: HOME_LOANS,
  primary_home: HOME_LOANS,
  vehicle: ['auto'],
  car: ['auto'],
};

const toOwed = ({ types, except, ...filters }: Ask['filters']) => ({
  ...filters,
  except: except?.flatMap((id) => LOANS_FOR[id] ?? id),
  types: types?.flatMap((type) => LOANS_FOR[type] ?? type) ?? (filters.accounts ? undefined : DEBTS),
});

/** "In Savings", "on Joint Card". */
const describePlaces = ({ matches, without }: Pick<Ask, 'matches' | 'without'>, isOwed: boolean) =>
  describeNames(matches, {
    member: isOwed ? 'on accounts of' : 'in accounts of',
    business: isOwed ? 'on accounts of' : 'in accounts of',
    ...(isOwed ? { account: 'on', accountType: 'on' } : { account: 'in' }),
  }) + without;

/** A change counts from the evening before. What it is held against "than" or "since" reaches up to today. */
function toSpan({ periods, than, all, today }: Ask): Period {
  const [asked] = periods;
  const against = than.periods[0];
  if (against) {
    const current = asked ? undefined : findCurrent(against, today);
    const alike = current ? cutAlike(against, current, today) : against;
    const [startDate, endDate] = [against.day ?? alike.endDate ?? today, asked?.endDate ?? today].sort();
    return { startDate, endDate };
  }
  if (all) return {};
  if (!asked) return lastMonths(today, 12);
  const { startDate, endDate, day } = asked;
  return day
    ? { startDate: day, endDate: day }
    : { startDate: startDate && shiftDay(startDate, { days: -1 }), endDate };
}

/** Whether it was as much "ever" or "this year", each of the days would have to tell. */
const isOfAnyDay = ({ sumLimits, periods }: Ask) =>
  sumLimits !== undefined && periods.some((period) => !period.day && unitOf(period) !== 'day');

/** A balance as it has changed: "How has our net worth changed in March?" */
async function follow(ask: Ask, isOfDebts: boolean) {
  const { matches, filters, today, runTool } = ask;
  const period = toSpan(ask);
  const asked = isOfDebts ? toOwed(filters) : filters;
  const { data, blocks } = await useTool(runTool, readNetWorth, { ...asked, ...period });
  const isPart = matches.length > 0 || isOfDebts;
  const isOwed = isPart && (data?.last.balance ?? 0) < 0;
  const phrase = describePlaces(ask, isOwed);
  if (!data) {
    const nothing = `I found no balances${phrase} ${describePeriod(period, today)}.`;
    return composeNothing(runTool, 'Net worth', [nothing]);
  }
  const { first, last, change, largestChanges } = data;
  const when = last.date === today ? '' : ` on ${formatDay(last.date)}`;
  const [up, down] = isOwed ? ['less than', 'more than'] : ['more than', 'less than'];
  const isOneDay = first.date === last.date;
  const moved = change === 0 ? 'as much as' : `${formatDollars(Math.abs(change))} ${change > 0 ? up : down}`;
  const what = isPart ? `balance${phrase}` : `net worth${phrase}`;
  const sum = isOwed
    ? `You ${when ? 'owed' : 'owe'} ${bold(-last.balance)}${phrase}${when}`
    : `Your ${what} ${when ? `was ${bold(last.balance)}${when}` : `is ${bold(last.balance)}`}`;
  const causes = largestChanges.map(({ name, change: ofAccount }) => {
    // A debt that shrinks is a gain for the net worth, and less of a debt.
    const shown = isOwed ? -ofAccount : ofAccount;
    return `${toMarkdown(name)} (${shown > 0 ? '+' : ''}${formatDollars(shown)})`;
  });
  const [verdict, distance] = judgeSum(Math.abs(last.balance), ask.sumLimits);
  return compose(
    joinNames(matches.map(({ name }) => name)) || 'Net worth',
    [
      verdict,
      isOneDay ? `${sum}.` : `${sum}, ${moved} on ${formatDay(first.date)}.`,
      distance,
      isPart && !isOwed && !isOneDay && 'That includes what was paid in or taken out.',
      causes.length > 1 && `What changed most: ${joinNames(causes)}.`,
    ],
    blocks,
  );
}

/** Of several that were named, what each has: "checking compared to savings" asks for no sum. */
async function tellEach({ matches, runTool }: Ask, isOwed: boolean) {
  const kinds = new Set(matches.map(({ kind }) => kind));
  // "Cash in my wallet" names an account and its type, and no two accounts.
  if (matches.length < 2 || kinds.size > 1 || !(kinds.has('account') || kinds.has('accountType'))) return undefined;
  const readBalance = async ({ kind, id }: Match) => {
    const filters = kind === 'account' ? { accounts: [id] } : { types: [id] };
    const { data } = await useTool(runTool, listBalances, isOwed ? toOwed(filters) : filters);
    return Math.abs(difference(data.assets, data.owed));
  };
  const balances = await Promise.all(matches.map(readBalance));
  const parts = matches.map(
    ({ name }, index) => `${formatDollars(balances[index] ?? 0)} ${isOwed ? 'on' : 'in'} ${toMarkdown(name)}`,
  );
  const [one = 0, other = 0] = balances;
  const gap = matches.length === 2 ? `, a difference of ${formatDollars(Math.abs(difference(one, other)))}` : '';
  return `That is ${joinNames(parts)}${gap}.`;
}

/** "The second largest debt", "Which account has the least?" */
function rank({ order, place = 1 }: Ask, accounts: { name: string; balance: number; isOwed: boolean }[]) {
  if (order !== 'most' && order !== 'least') return undefined;
  const held = accounts.filter(({ isOwed }) => !isOwed);
  // A debt is no large balance.
  const sorted = sortBy(held.length > 0 ? held : accounts, [({ balance }) => (order === 'most' ? -balance : balance)]);
  const found = sorted[place - 1];
  const what = `${place > 1 ? `number ${place} of the ` : ''}${order === 'most' ? 'largest' : 'smallest'}`;
  return found ? `The ${what} is ${toMarkdown(found.name)} (${bold(found.balance)}).` : `There is no number ${place}.`;
}

/** What is in the accounts now, or owed on them. */
async function tellNow(ask: Ask, isOfDebts: boolean) {
  const { about, matches, tell, order, filters, runTool } = ask;
  const search = isOfDebts ? { ...toOwed(filters), isOwed: true } : filters;
  const { data, blocks } = await useTool(runTool, listBalances, search);
  const { accounts, assets, cash, owed } = data;
  // What was no part of it can't be left out: "house value minus mortgage" asks for a difference.
  if (search.except) {
    const whole = (await useTool(runTool, listBalances, { ...search, except: undefined })).data;
    if (whole.accounts.length === accounts.length) return undefined;
  }
  const isOnlyOwed = isOfDebts || (accounts.length > 0 && accounts.every(({ isOwed }) => isOwed));
  const phrase = describePlaces(ask, isOnlyOwed);
  // "What's left?" may be said of other things.
  if (isOfDebts && !about.includes('debts') && accounts.length === 0) return undefined;
  if (accounts.length === 0) {
    const places = describeNames(matches, { account: 'in', member: 'of', business: 'of' });
    return composeNothing(runTool, 'Accounts', [
      isOfDebts ? `You owe nothing${phrase}.` : `You have no accounts${places} here.`,
    ]);
  }
  if (tell === 'count')
    return compose('Accounts', [`You have **${countOf(accounts.length, 'account')}**${phrase}.`], blocks);
  if (order) {
    const whole = isOnlyOwed && accounts.length > 1 && `You owe ${formatDollars(owed)}${phrase || ' in all'}.`;
    return compose('Accounts', [rank(ask, accounts), whole], blocks);
  }
  // "How much do we have?" means what can be spent.
  const isOfCash = matches.length === 0 && !about.includes('balances') && !ask.without;
  const [verdict, distance] = judgeSum(isOnlyOwed ? owed : isOfCash ? cash : assets, ask.sumLimits);
  const apart = await tellEach(ask, isOnlyOwed);
  if (isOnlyOwed) {
    return compose('What you owe', [verdict, `You owe ${bold(owed)}${phrase || ' in all'}.`, apart, distance], blocks);
  }
  const rest = accounts.every(({ isOwed }) => !isOwed) ? '.' : `, and you owe ${bold(owed)}.`;
  if (isOfCash) {
    const held = `You have ${bold(cash)} in cash accounts`;
    const whole = `With everything else that you own it is ${bold(assets)}${rest}`;
    return compose(
      'Accounts',
      [verdict, ...(cash === assets ? [`${held}${rest}`] : [`${held}.`, whole]), distance],
      blocks,
    );
  }
  return compose(
    joinNames(matches.map(({ name }) => name)) || 'Accounts',
    [verdict, `You have ${bold(assets)}${phrase || ' in your accounts'}${rest}`, apart, distance],
    blocks,
  );
}

const TERMS = {
  rate: { key: 'interestRate', noun: 'interest rate', format: (rate: number) => `${rate}%` },
  limit: { key: 'creditLimit', noun: 'credit limit', format: formatDollars },
  available: { key: 'availableCredit', noun: 'available credit', format: formatDollars },
  minimum: { key: 'minimumPayment', noun: 'minimum payment', format: formatDollars },
} as const;

/** What a lender asks: "What's the interest rate on my mortgage?" */
async function tellTerm({ filters, order, runTool }: Ask, { key, noun, format }: (typeof TERMS)[keyof typeof TERMS]) {
  const { data } = await useTool(runTool, listBalances, { ...filters, isOwed: true });
  if (data.accounts.length === 0) return undefined;
  const accounts = sortBy(data.accounts, [(account) => account[key] ?? 0]);
  const known = accounts.flatMap(({ name, [key]: value }) =>
    value === null ? [] : `**${format(value)}** for ${toMarkdown(name)}`,
  );
  const unknown = accounts.filter((account) => account[key] === null).map(({ name }) => toMarkdown(name));
  const shown = order === 'least' ? known.slice(0, 1) : order === 'most' ? known.slice(-1) : known;
  return compose('Accounts', [
    shown.length > 0 && `The ${noun} is ${joinNames(shown)}.`,
    unknown.length > 0 && `I know of no ${noun} for ${joinNames(unknown)}. You can enter it on the account’s page.`,
  ]);
}

/** "When was Joint Checking last updated?" */
async function tellUpdate({ filters, runTool }: Ask) {
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const days = data.accounts.map(({ name, updatedOn }) => `${toMarkdown(name)} on ${formatDay(updatedOn)}`);
  return days.length > 0 ? compose('Accounts', [`Last updated: ${joinNames(days)}.`], blocks) : undefined;
}

/** "When is the car loan paid off?" */
async function tellPayoff({ filters, runTool }: Ask) {
  const { accounts } = (await useTool(runTool, listBalances, { ...toOwed(filters), isOwed: true })).data;
  if (accounts.length === 0) return undefined;
  const { data } = await useTool(runTool, readDebtPlan, { accounts: accounts.map(({ id }) => id) });
  const [known, unknown] = partition(data.debts, ({ paidOffOn }) => paidOffOn !== null);
  const tell = ({ name, paidOffOn }: (typeof known)[number]) =>
    `${toMarkdown(name)} in ${formatMonth(paidOffOn ?? '')}`;
  return compose('What you owe', [
    known.length > 0 && `As planned, you pay off ${joinNames(known.map(tell))}.`,
    unknown.length > 0 && `I can't tell when for ${joinNames(unknown.map(({ name }) => toMarkdown(name)))}.`,
  ]);
}

const ofAccounts =
  (isOfDebts: boolean): Measure['tell'] =>
  async (asked) => {
    // "More in checking than in savings" is about both.
    const matches = [...asked.matches, ...asked.than.matches];
    const ask = { ...asked, matches, filters: { ...asked.filters, ...toNameFilters(matches) } };
    const { about, periods, than, change, tell, rest, by, order, all } = ask;
    // "What's left?" is about the budget.
    if (matches.length === 0 && !about.includes(isOfDebts ? 'debts' : 'balances') && rest) return undefined;
    if (isOfAnyDay(ask)) return undefined;
    if (ask.only.includes('updated')) return tellUpdate(ask);
    if (tell === 'when') return isOfDebts && !ask.isPast && about.includes('debts') ? tellPayoff(ask) : undefined;
    if (tell && Object.hasOwn(TERMS, tell)) return tellTerm(ask, TERMS[tell as keyof typeof TERMS]);
    const isOfTime =
      periods.length + than.periods.length > 0 || (change !== undefined && matches.length < 2) || by !== undefined;
    // Which had the most then isn't known.
    if (isOfTime && order && !change) return undefined;
    return isOfTime && !all ? follow(ask, isOfDebts) : tellNow(ask, isOfDebts);
  };

const NARROWED: Part[] = ['period', 'except', 'than'];
const RANKED: Part[] = ['order most', 'order least', 'place'];

/** What is owed, and on which terms: "What's left on the mortgage?", "my second largest debt" */
export const debts: Measure = {
  noun: 'debts',
  examples: ['How much do I owe?', 'What is my largest debt?'],
  marks: ['about debts', 'rest left', 'tell rate', 'tell limit', 'tell available', 'tell minimum'],
  names: ACCOUNT_NAMES,
  answers: [
    'tell when',
    'about balances',
    'about payments',
    'about spending',
    'tell sum',
    'tell count',
    'tell held',
    'change',
    'by anything',
    ...RANKED,
    ...NARROWED,
    'by month',
    'sumLimits',
  ],
  tell: ofAccounts(true),
};

/** "How much is in checking?", "Which account has the most?" */
export const balances: Measure = {
  noun: 'balances',
  examples: ['How much money do I have?', 'Which account has the most?'],
  marks: ['about balances', 'only updated', 'tell held'],
  names: ACCOUNT_NAMES,
  own: ['account', 'accountType'],
  answers: [
    'tell when',
    'tell sum',
    'tell count',
    'rest left',
    'change',
    'by anything',
    ...RANKED,
    ...NARROWED,
    'by month',
    'sumLimits',
  ],
  tell: ofAccounts(false),
};

/** "What is my net worth made of?" */
async function tellParts({ filters, without, runTool }: Ask) {
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const { assets, owed, parts } = data;
  if (parts.length === 0) return composeNothing(runTool, 'Net worth', ['I found no balances.']);
  const list = (isOfOwed: boolean) =>
    joinNames(
      parts
        .filter(({ isOwed }) => isOwed === isOfOwed)
        .map(({ name, balance }) => `${name} (${formatDollars(balance)})`),
    );
  return compose(
    'Net worth',
    [
      `Your net worth${without} is ${bold(difference(assets, owed))}: ${formatDollars(assets)} that you own, less ${formatDollars(owed)} that you owe.`,
      assets !== 0 && `You own ${list(false)}.`,
      owed !== 0 && `You owe ${list(true)}.`,
    ],
    blocks,
  );
}

/** What is owned less what is owed, and how that has changed. */
export const netWorth: Measure = {
  noun: 'the net worth',
  examples: ['How has my net worth changed this year?', 'What is my net worth made of?'],
  marks: ['about worth'],
  names: ACCOUNT_NAMES,
  answers: ['tell sum', 'tell held', 'change', 'by anything', ...NARROWED, 'by month', 'sumLimits'],
  tell: async (ask) => (isOfAnyDay(ask) ? undefined : ask.by === 'anything' ? tellParts(ask) : follow(ask, false)),
};

/** The part of the homes that is paid for. */
export const equity: Measure = {
  noun: 'home equity',
  examples: ['How much home equity do I have?'],
  marks: ['about equity'],
  names: ['accountType'],
  answers: ['tell sum', 'tell held'],
  async tell({ matches, runTool }) {
    if (matches.some(({ id }) => !HOMES.includes(id))) return undefined;
    const property = await useTool(runTool, listBalances, { types: ['real_estate'] });
    const { data, blocks } = await useTool(runTool, listBalances, { types: ['real_estate', ...HOME_LOANS] });
    if (property.data.accounts.length === 0) {
      return compose('Real estate', [
        'You have no real estate among your accounts. Once you add a home, I can tell you what part of it is yours.',
      ]);
    }
    return compose(
      'Real estate',
      [
        `You have ${bold(difference(data.assets, data.owed))} of equity in real estate: ${formatDollars(data.assets)} in property, less ${formatDollars(data.owed)} owed on home loans.`,
      ],
      blocks,
    );
  },
};

import { maxBy, minBy } from 'es-toolkit';
import { ACCOUNT_TYPES } from '../../../accounts/accountTypes.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { listBalances, readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { NameKind } from '../../tools/lookUpName.ts';
import { difference } from '../../tools/readMoney.ts';
import type { RunTool } from '../../types.ts';
import { describeNames, joinNames, type Names } from '../findNames.ts';
import { cutAlike, describePeriod, findCurrent, lastMonths, type Period } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf, formatDay, judgeSum } from '../sentences.ts';
import type { Reading, Subject } from '../subject.ts';

const ACCOUNT_NAMES: NameKind[] = ['account', 'accountType', 'member'];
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

const toOwed = (filters: Names['filters']) =>
  filters.types ? { ...filters, types: filters.types.flatMap((type) => LOANS_FOR[type] ?? type) } : filters;

/** "In Savings", "on Joint Card". */
const describePlaces = ({ matches }: Names, isOwed: boolean) =>
  describeNames(matches, {
    member: isOwed ? 'on accounts of' : 'in accounts of',
    business: isOwed ? 'on accounts of' : 'in accounts of',
    ...(isOwed ? { account: 'on', accountType: 'on' } : { account: 'in' }),
  });

/** "Higher than last year" is from this day of last year on, and "a year ago" the balance of one day. */
function toSpan({ has, periods, today }: Reading): Period {
  const [asked] = periods;
  if (!asked) return lastMonths(today, 12);
  const { startDate, endDate, day } = asked;
  if (!has('more', 'less', 'compare')) return day ? { startDate: day, endDate: day } : { startDate, endDate };
  const current = findCurrent(asked, today);
  const isPast = endDate !== undefined && endDate < today;
  return {
    startDate: day ?? (isPast ? current && cutAlike(asked, current, today).endDate : startDate),
    endDate: today,
  };
}

async function followBalances(reading: Reading) {
  const { has, names, today, runTool } = reading;
  const period = toSpan(reading);
  const asked = has('owed') ? { types: DEBTS, ...toOwed(names.filters) } : names.filters;
  const { data, blocks } = await useTool(runTool, readNetWorth, { ...asked, ...period });
  const isPart = names.matches.length > 0 || has('owed');
  const isOwed = isPart && (data?.last.balance ?? 0) < 0;
  const phrase = describePlaces(names, isOwed);
  const what = isPart ? `balance${phrase}` : 'net worth';
  if (!data) {
    const nothing = `I found no balances${phrase} ${describePeriod(period, today)}.`;
    return composeNothing(runTool, 'Net worth', [nothing]);
  }
  const { first, last, change, largestChanges } = data;
  const when = last.date === today ? '' : ` on ${formatDay(last.date)}`;
  const [up, down] = isOwed ? ['less than', 'more than'] : ['more than', 'less than'];
  const isOneDay = first.date === last.date;
  const moved = change === 0 ? 'as much as' : `${formatDollars(Math.abs(change))} ${change > 0 ? up : down}`;
  const sum = isOwed
    ? `You ${when ? 'owed' : 'owe'} ${bold(-last.balance)}${phrase}${when}`
    : `Your ${what} ${when ? `was ${bold(last.balance)}${when}` : `is ${bold(last.balance)}`}`;
  const causes = largestChanges.map(({ name, change: ofAccount }) => {
    // A debt that shrinks is a gain for the net worth, and less of a debt.
    const shown = isOwed ? -ofAccount : ofAccount;
    return `${toMarkdown(name)} (${shown > 0 ? '+' : ''}${formatDollars(shown)})`;
  });
  const [verdict, distance] = judgeSum(Math.abs(last.balance), reading.sumLimits);
  return compose(
    names.title || 'Net worth',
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

export const netWorth: Subject = {
  about: [['netWorth']],
  also: ['howMuch', 'madeOf', 'change', 'doing', 'more', 'less', 'compare', 'why', 'period', 'sumLimit'],
  told: ['madeOf', 'change', 'doing', 'more', 'less', 'why'],
  nameKinds: ACCOUNT_NAMES,
  answer: followBalances,
};

/** "What is my net worth made of?" */
export const netWorthParts: Subject = {
  about: [
    ['netWorth', 'madeOf'],
    ['netWorth', 'where'],
  ],
  also: [],
  async answer({ runTool }) {
    const { data, blocks } = await useTool(runTool, listBalances, {});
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
        `Your net worth is ${bold(difference(assets, owed))}: ${formatDollars(assets)} that you own, less ${formatDollars(owed)} that you owe.`,
        assets !== 0 && `You own ${list(false)}.`,
        owed !== 0 && `You owe ${list(true)}.`,
      ],
      blocks,
    );
  },
};

/** The balance of some accounts, or of all debts, as it has changed. */
export const pastBalances: Subject = {
  about: [
    ['balance', 'change'],
    ['balance', 'doing'],
    ['balance', 'period'],
    ['have', 'change'],
    ['have', 'doing'],
    ['name', 'have', 'period'],
    ['owed', 'change'],
    ['owed', 'doing'],
    ['owed', 'period'],
    ['name', 'change'],
    ['name', 'doing'],
    ['name', 'worth', 'more'],
    ['name', 'worth', 'less'],
  ],
  also: ['howMuch', 'compare', 'why', 'period'],
  told: ['why'],
  nameKinds: ACCOUNT_NAMES,
  answer: async (reading) => (reading.isOfFlow ? undefined : followBalances(reading)),
};

export const equity: Subject = {
  about: [['equity']],
  also: ['howMuch', 'have'],
  nameKinds: ['accountType'],
  async answer({ names, runTool }) {
    if (names.matches.some(({ id }) => !HOMES.includes(id))) return undefined;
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
        `You have ${bold(Math.round((data.assets - data.owed) * 100) / 100)} of equity in real estate: ${formatDollars(data.assets)} in property, less ${formatDollars(data.owed)} owed on home loans.`,
      ],
      blocks,
    );
  },
};

/** Words that hold one account against another. */
const COMPARED = ['more', 'less', 'compare', 'difference'] as const;

/** Of several that were named, what each has: "checking compared to savings" asks for no sum. */
async function tellEach(runTool: RunTool, { matches }: Names, isOwed: boolean) {
  const kinds = new Set(matches.map(({ kind }) => kind));
  // "Cash in my wallet" names an account and its type, and no two accounts.
  if (matches.length < 2 || kinds.size > 1 || !(kinds.has('account') || kinds.has('accountType'))) return undefined;
  const balances: number[] = [];
  for (const { kind, id } of matches) {
    const filters = kind === 'account' ? { accounts: [id] } : { types: [id] };
    const { data } = await useTool(runTool, listBalances, isOwed ? toOwed(filters) : filters);
    balances.push(difference(data.assets, data.owed));
  }
  const parts = matches.map(
    ({ name }, index) => `${formatDollars(Math.abs(balances[index] ?? 0))} ${isOwed ? 'on' : 'in'} ${toMarkdown(name)}`,
  );
  const [one = 0, other = 0] = balances;
  const gap = matches.length === 2 ? `, a difference of ${formatDollars(Math.abs(difference(one, other)))}` : '';
  return `That is ${joinNames(parts)}${gap}.`;
}

/** What is in the accounts now, or owed on them. */
export const balances: Subject = {
  about: [
    ['balance'],
    ['have'],
    ['owed'],
    ['name', 'worth'],
    ['name', 'sumLimit'],
    ['name', 'howMuch'],
    ['name', 'difference'],
  ],
  also: ['howMany', 'largest', 'smallest', 'remaining', 'where', ...COMPARED],
  told: ['howMany', 'remaining', 'where'],
  nameKinds: ACCOUNT_NAMES,
  async answer({ has, names, sumLimits, isOfFlow, runTool }) {
    if (isOfFlow || (has(...COMPARED) && names.matches.length !== 2)) return undefined;
    const isOwed = (has('owed') && !has('have', 'balance')) || undefined;
    const { data, blocks } = await useTool(runTool, listBalances, {
      ...(isOwed ? toOwed(names.filters) : names.filters),
      isOwed,
    });
    const { accounts, assets, cash, owed } = data;
    const isOnlyOwed = isOwed ?? (accounts.length > 0 && accounts.every((account) => account.isOwed));
    const isOnlyHeld = accounts.every((account) => !account.isOwed);
    const rank = has('largest') ? 'largest' : has('smallest') && 'smallest';
    const ranked = rank && (rank === 'largest' ? maxBy : minBy)(accounts, ({ balance }) => balance);
    const phrase = describePlaces(names, isOnlyOwed);
    if (accounts.length === 0) {
      const nothing = isOwed
        ? `You owe nothing${phrase}.`
        : `You have no accounts${describeNames(names.matches, { account: 'in', member: 'of', business: 'of' })} here.`;
      return composeNothing(runTool, 'Accounts', [nothing]);
    }
    if (has('howMany'))
      return compose('Accounts', [`You have **${countOf(accounts.length, 'account')}**${phrase}.`], blocks);
    if (ranked) {
      const whole = isOnlyOwed && accounts.length > 1 && `You owe ${formatDollars(owed)}${phrase || ' in all'}.`;
      return compose(
        'Accounts',
        [`The ${rank} is ${toMarkdown(ranked.name)} (${bold(ranked.balance)}).`, whole],
        blocks,
      );
    }
    const apart = await tellEach(runTool, names, isOnlyOwed);
    const [verdict, distance] = judgeSum(
      isOnlyOwed ? owed : names.matches.length === 0 && !has('balance') ? cash : assets,
      sumLimits,
    );
    if (isOnlyOwed) {
      return compose(
        'What you owe',
        [verdict, `You owe ${bold(owed)}${phrase || ' in all'}.`, apart, distance],
        blocks,
      );
    }
    const rest = isOnlyHeld ? '.' : `, and you owe ${bold(owed)}.`;
    if (names.matches.length === 0 && !has('balance')) {
      const held = `You have ${bold(cash)} in cash accounts`;
      const whole = `With everything else that you own it is ${bold(assets)}${rest}`;
      return compose(
        'Accounts',
        [verdict, ...(cash === assets ? [`${held}${rest}`] : [`${held}.`, whole]), distance],
        blocks,
      );
    }
    return compose(
      names.title || 'Accounts',
      [verdict, `You have ${bold(assets)}${phrase || ' in your accounts'}${rest}`, apart, distance],
      blocks,
    );
  },
};

/** "What is my biggest loan?" asks for no purchase. */
export const rankedBalances: Subject = {
  ...balances,
  about: [
    ['name', 'largest'],
    ['name', 'smallest'],
  ],
  also: ['have', 'balance', 'owed'],
  nameKinds: ['accountType'],
  answer: async (reading) => (reading.isPast ? undefined : balances.answer(reading)),
};

/** "How much money does the business have?" */
export const balancesOfBusiness: Subject = {
  ...balances,
  about: [
    ['name', 'have'],
    ['name', 'balance'],
    ['name', 'owed'],
    ['name', 'howMuch'],
  ],
  nameKinds: ['business'],
};

/** "How much did my 401k grow?" */
export const changedBalance: Subject = {
  ...pastBalances,
  about: [
    ['name', 'more'],
    ['name', 'less'],
  ],
  nameKinds: ['account', 'accountType'],
};

/** "What's left on the mortgage?" */
export const leftOnLoan: Subject = {
  about: [
    ['name', 'remaining'],
    ['name', 'leftOn'],
  ],
  also: ['howMuch', 'have'],
  nameKinds: ['account', 'accountType'],
  async answer({ names, runTool }) {
    const { data, blocks } = await useTool(runTool, listBalances, { ...toOwed(names.filters), isOwed: true });
    const isLoan = data.accounts.length > 0 && data.accounts.every(({ type }) => type === 'loan');
    // A budget may have the same name.
    if (!isLoan) return undefined;
    return compose('What you owe', [`You owe ${bold(data.owed)}${describePlaces(names, true)}.`], blocks);
  },
};

/** "Joint Checking" */
export const bareBalance: Subject = { ...balances, about: [['name']], also: [] };

import { ACCOUNT_TYPES } from '../../../accounts/accountTypes.ts';
import { shiftDay } from '../../../frame/dates.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Answer } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { cutAlike, describePeriod, findCurrent, joinPeriods, lastMonths, unitOf, type Period } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, formatDay, judgeSum, tellFigure, tellGap } from '../sentences.ts';

/** Loans that a home secures. */
export const HOME_LOANS = ['mortgage', 'home_equity'];
const DEBTS = ACCOUNT_TYPES.filter(({ group }) => group === 'liability').map(({ name }) => name);

/** What is owed "on the house" or "on the car" is owed on the loan for it. */
const LOANS_FOR: Partial<Record<string, string[]>> = {
  real_estate: HOME_LOANS,
  primary_home: HOME_LOANS,
  vehicle: ['auto'],
  car: ['auto'],
};

export const toOwed = ({ types, except, ...filters }: Ask['filters']) => ({
  ...filters,
  except: except?.flatMap((id) => LOANS_FOR[id] ?? id),
  types: types?.flatMap((type) => LOANS_FOR[type] ?? type) ?? (filters.accounts ? undefined : DEBTS),
});

/** "In Savings", "on Joint Card". */
export const describePlaces = ({ matches, without }: Pick<Ask, 'matches' | 'without'>, isOwed: boolean) =>
  describeNames(matches, {
    member: isOwed ? 'on accounts of' : 'in accounts of',
    business: isOwed ? 'on accounts of' : 'in accounts of',
    ...(isOwed ? { account: 'on', accountType: 'on' } : { account: 'in' }),
  }) + without;

/** A change counts from the evening before. What it is held against "than" or "since" reaches up to today. */
function toSpan({ periods, than, all, change, today }: Ask): Period {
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
  // "Compare it now and a year ago"
  return day
    ? { startDate: day, endDate: change === 'any' && day < today ? today : day }
    : { startDate: startDate && shiftDay(startDate, { days: -1 }), endDate };
}

/** Whether a balance was as much "ever" or "this year" is for each of the days to tell. */
const isOfAnyDay = ({ sumLimits, periods }: Ask) =>
  sumLimits !== undefined && periods.some((period) => !period.day && unitOf(period) !== 'day');

/** What is followed: all that is owned less what is owed, or only one of them. */
export type Side = 'worth' | 'owned' | 'owed';

const toSearch = ({ filters, matches }: Ask, side: Side) =>
  side === 'owed'
    ? toOwed(filters)
    : { ...filters, isOwed: side === 'owned' && matches.length === 0 ? false : undefined };

/** "Has checking ever been below $5,000?", "What was our highest net worth?" */
async function tellExtreme(ask: Ask, side: Side) {
  const { matches, periods, order, sumLimits, today, runTool } = ask;
  // Which of several had the most then isn't known.
  if (order && matches.length !== 1 && side !== 'worth') return undefined;
  const [period = {}] = periods;
  const { startDate, endDate } = period;
  const search = { ...toSearch(ask, side), startDate, endDate, isDaily: true };
  const { data, blocks } = await useTool(runTool, readNetWorth, search);
  if (!data) return undefined;
  const isOwed = side !== 'worth' && data.highest.balance <= 0;
  const isHighest = order ? order === 'most' : sumLimits?.min !== undefined;
  const { date, balance } = isHighest === isOwed ? data.lowest : data.highest;
  const amount = isOwed ? -balance : balance;
  const [verdict, distance] = judgeSum(amount, sumLimits);
  const what = `${side === 'worth' ? 'net worth' : isOwed ? 'debt' : 'balance'}${describePlaces(ask, isOwed)}`;
  return compose(
    'Balances',
    [
      verdict,
      `The ${isHighest ? 'highest' : 'lowest'} ${what} ${describePeriod(period, today)} was ${bold(amount)} on ${formatDay(date)}.`,
      distance,
    ],
    blocks,
  );
}

/** A balance as it has changed: "How has our net worth changed in March?" */
export async function follow(ask: Ask, side: Side): Promise<Answer | undefined> {
  const { matches, order, today, runTool } = ask;
  const [one, other, ...more] = ask.periods;
  if (one && other) {
    const joined = more.length > 0 || ask.isChoice ? undefined : joinPeriods(one, other);
    return joined && follow({ ...ask, periods: [joined] }, side);
  }
  // On which day it was, and in which months it fell, is known of the highest and the lowest alone.
  if (ask.tell === 'when' && !order) return undefined;
  // What changed most is told of in any case.
  if ((order && !ask.change) || isOfAnyDay(ask)) return tellExtreme(ask, side);
  const period = toSpan(ask);
  const { data, blocks } = await useTool(runTool, readNetWorth, { ...toSearch(ask, side), ...period });
  const isPart = matches.length > 0 || side !== 'worth';
  const isOwed = isPart && (data?.last.balance ?? 0) < 0;
  const phrase = describePlaces(ask, isOwed);
  if (!data) {
    const nothing = `I found no balances${phrase} ${describePeriod(period, today)}.`;
    return composeNothing(runTool, 'Net worth', [nothing]);
  }
  const { first, last, largestChanges } = data;
  const what =
    matches.length > 0 ? `balance${phrase}` : side === 'worth' ? `net worth${phrase}` : 'balance of all accounts';
  const toFigure = ({ date, balance }: typeof first) => ({
    amount: isOwed ? -balance : balance,
    say: (amount: number, rest = '') =>
      isOwed
        ? `You ${date === today ? 'owe' : 'owed'} ${bold(amount)}${rest}${phrase}`
        : `Your ${what} ${date === today ? 'is' : 'was'} ${bold(amount)}${rest}`,
    when: date === today ? '' : `on ${formatDay(date)}`,
    isLevel: true,
  });
  const figure = toFigure(last);
  const causes = largestChanges.map(({ name, change: ofAccount }) => {
    // A debt that shrinks is a gain for the net worth, and less of a debt.
    const shown = isOwed ? -ofAccount : ofAccount;
    return `${toMarkdown(name)} (${shown > 0 ? '+' : ''}${formatDollars(shown)})`;
  });
  const [verdict, distance] = judgeSum(figure.amount, ask.sumLimits);
  const isOneDay = first.date === last.date;
  const answer = compose(
    joinNames(matches.map(({ name }) => name)) || 'Net worth',
    [
      verdict,
      ...(isOneDay ? [tellFigure(figure)] : tellGap(figure, toFigure(first), ask)),
      distance,
      isPart && !isOwed && !isOneDay && 'That includes what was paid in or taken out.',
      causes.length > 1 && `What changed most: ${joinNames(causes)}.`,
    ],
    blocks,
  );
  return { ...answer, figure };
}

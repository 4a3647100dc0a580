import { omit } from 'es-toolkit';
import { ACCOUNT_TYPES } from '../../../accounts/accountTypes.ts';
import { readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { bold, formatGap, listAmounts } from '../sentences.ts';
import { tellLevels } from './levels.ts';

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

/** So many have a place in one sentence. */
const FEW = 3;

/** "Our checking" may be several accounts. */
export const tellEach = ({ matches }: Ask, accounts: { name: string; balance: number }[]) =>
  matches.length > 0 &&
  matches.every(({ kind }) => kind === 'account' || kind === 'accountType') &&
  accounts.length > 1 &&
  accounts.length <= FEW &&
  `That is ${listAmounts(accounts, ({ balance }) => Math.abs(balance))}.`;

/** What is followed: all that is owned less what is owed, or only one of them. */
export type Side = 'worth' | 'owned' | 'owed';

const toSearch = ({ filters, matches }: Ask, side: Side) =>
  side === 'owed'
    ? toOwed(filters)
    : { ...filters, isOwed: side === 'owned' && matches.length === 0 ? false : undefined };

/** A balance as it has changed, or on the day on which it was highest: "How has our net worth changed in March?" */
export async function follow(ask: Ask, side: Side) {
  const { matches, order, place, change, runTool } = ask;
  // Which of several had the most then isn't known.
  if ((order ?? place) && !change && matches.length !== 1 && side !== 'worth') return undefined;
  return tellLevels(ask, async (span, isDaily) => {
    const search = {
      ...omit(toSearch(ask, side), ['minAmount', 'maxAmount']),
      startDate: span.startDate,
      endDate: span.endDate,
      isDaily: isDaily || undefined,
    };
    const { data, blocks } = await useTool(runTool, readNetWorth, search);
    const isPart = matches.length > 0 || side !== 'worth';
    const isChange = (data?.days.length ?? 0) > 1;
    const isOwed = isPart && (data?.last.balance ?? 0) < 0;
    const phrase = describePlaces(ask, isOwed);
    const what =
      matches.length > 0 ? `balance${phrase}` : side === 'worth' ? `net worth${phrase}` : 'balance of all accounts';
    // A debt that shrinks is a gain for the net worth, and less of a debt.
    const parts = data?.largestChanges.map(({ name, change: gain }) => ({ name, amount: isOwed ? -gain : gain })) ?? [];
    return {
      subject: joinNames(matches.map(({ name }) => name)) || 'Net worth',
      points: (data?.days ?? []).map(({ date, balance }) => ({ date, amount: isOwed ? -balance + 0 : balance })),
      say:
        (isNow) =>
        (amount, rest = '') =>
          isOwed
            ? `You ${isNow ? 'owe' : 'owed'} ${bold(amount)}${rest}${phrase}`
            : `Your ${what} ${isNow ? 'is' : 'was'} ${bold(amount)}${rest}`,
      causes: [
        tellEach(ask, data?.accounts ?? []),
        isChange && isPart && !isOwed && 'That includes what was paid in or taken out.',
        isChange && parts.length > 1 && `What changed most: ${listAmounts(parts, ({ amount }) => formatGap(amount))}.`,
      ],
      parts,
      blocks,
    };
  });
}

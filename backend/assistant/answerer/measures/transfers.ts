import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import type { Ask } from '../ask.ts';
import { describeNames } from '../findNames.ts';
import type { Part } from '../request.ts';
import { bold } from '../sentences.ts';
import { findCategory } from './findCategory.ts';
import type { Measure } from './measure.ts';
import { tellPayments, type Payments } from './money/payments.ts';
import type { Search } from './money/side.ts';

const ANSWERS: Part[] = ['tell sum', 'tell count', 'tell often', 'tell when', 'order latest', 'period', 'limits'];

/** What was moved, by the first of these searches that finds anything. */
async function tellMoved(ask: Ask, searches: Search[], verb: string, words: Omit<Payments, 'search' | 'say'>) {
  const { types: _, members: __, ...filters } = ask.filters;
  const which = words.which + ask.without;
  let search = { ...filters, ...searches[0] };
  for (const other of searches.slice(1)) {
    if ((await useTool(ask.runTool, findTransactions, { ...search, limit: 0 })).data.count > 0) break;
    search = { ...filters, ...other };
  }
  const say = (sum: number, rest = '') => `You ${verb} ${bold(sum)}${rest}${which}`;
  return tellPayments({ ...ask, filters }, { ...words, search, which, say });
}

/** "Did we move money to savings?", "How much went into the brokerage?", "Did I pay the credit card?" */
export const transfers: Measure = {
  noun: 'transfers',
  examples: ['How much did I move to savings this year?'],
  marks: ['about transfers', 'about payments'],
  names: ['account', 'accountType', 'member'],
  own: ['account', 'accountType'],
  answers: ['tell paid', 'only bills', 'about saving', 'about balances', 'about spending', 'about debts', ...ANSWERS],
  async tell(ask) {
    const { about, matches, leads, filters, runTool } = ask;
    const isInto =
      !about.includes('debts') &&
      !about.includes('balances') &&
      leads.some((lead) => ['to', 'into', 'toward', 'towards', 'in'].includes(lead));
    const isPaid = about.some((each) => each === 'payments' || each === 'spending') && !leads.includes('with');
    // Only what reached an account is looked for.
    if (matches.length === 0 || leads.includes('from') || !(about.includes('transfers') || isInto || isPaid))
      return undefined;
    const named = { accounts: filters.accounts, types: filters.types, members: filters.members };
    const { accounts } = (await useTool(runTool, listBalances, named)).data;
    const isOwed = accounts.every((account) => account.isOwed);
    // What goes to a loan is spent.
    if (accounts.length === 0 || accounts.some(({ type }) => type === 'loan') || (isPaid && !isInto && !isOwed))
      return undefined;
    const search = { accounts: accounts.map(({ id }) => id), kind: 'transfersIn' } as const;
    // Not every card tells its own transactions.
    const categories = isOwed ? await findCategory(runTool, 'credit card payment') : undefined;
    const others = categories ? [{ accounts: undefined, categories, kind: 'transfers' as const }] : [];
    return tellMoved(ask, [search, ...others], isOwed ? 'paid' : 'moved', {
      noun: isOwed ? 'payment' : 'transfer',
      which: describeNames(matches, { account: 'to', accountType: 'to' }),
      accounts: accounts.length,
    });
  },
};

/** "How much cash did I withdraw?" Some keep it as spending on cash, others as a transfer to a wallet. */
export const withdrawals: Measure = {
  noun: 'withdrawals',
  examples: ['How much cash did I withdraw this month?'],
  marks: ['about withdrawals'],
  names: ['account', 'member', 'business'],
  answers: ANSWERS,
  async tell(ask) {
    // Banks call what pays a card a withdrawal too.
    const except = await findCategory(ask.runTool, 'credit card payment');
    const categories = await findCategory(ask.runTool, 'cash & atm');
    const spent = categories ? [{ kind: 'spending' as const, categories }] : [];
    // "In cash" says nothing more.
    const places = ask.matches.filter(({ kind }) => kind !== 'accountType');
    // What an owner takes out of a business is a draw.
    const moved = ['withdrawal', 'draw'].map((word) => ({ kind: 'transfers' as const, search: [word], except }));
    return tellMoved(ask, [...moved, ...spent], 'withdrew', {
      noun: 'withdrawal',
      which: describeNames(places, { account: 'from' }),
    });
  },
};

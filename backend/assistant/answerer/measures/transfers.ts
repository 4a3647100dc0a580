import { difference } from 'es-toolkit';
import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { findPayees } from '../../tools/findPayees.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import type { Ask } from '../ask.ts';
import { describeNames } from '../findNames.ts';
import { composeNothing } from '../records.ts';
import type { Part } from '../request.ts';
import { bold } from '../sentences.ts';
import { findCategory } from './findCategory.ts';
import type { Measure } from './measure.ts';
import { tellPayments, type Payments } from './money/payments.ts';
import { findWay, type Search } from './money/side.ts';

const ANSWERS: Part[] = [
  ...(['tell sum', 'tell count', 'tell often', 'tell when', 'tell paid', 'tell list', 'place', 'count'] as const),
  ...(['order latest', 'order first', 'order most', 'order least', 'period', 'limits'] as const),
];

/** What was moved, by the first of these searches that finds anything. */
async function tellMoved(
  ask: Ask,
  searches: Search[],
  { verb, isInto, ...words }: Pick<Payments, 'noun' | 'accounts'> & { verb: string; isInto?: boolean },
) {
  const { types: _, ...filters } = ask.filters;
  let search: Search = {};
  for (const each of searches) {
    search = { ...filters, ...each };
    if ((await useTool(ask.runTool, findTransactions, { ...search, limit: 0 })).data.count > 0) break;
  }
  const lead = (isInto ?? search.kind === 'transfersIn') ? 'to' : 'from';
  const which = describeNames(ask.matches, { account: lead, accountType: lead }) + ask.without;
  const say = (sum: number, rest = '') => `You ${verb} ${bold(sum)}${rest}${which}`;
  return tellPayments({ ...ask, filters }, { ...words, search, which, say });
}

/** What was paid on cards: "Did I pay the credit card?" Not every card lists its payments, and then the bank tells of them. */
async function tellPaidOff(ask: Ask, accounts: { id: string }[]) {
  const { runTool } = ask;
  const ids = accounts.map(({ id }) => id);
  const words = { noun: 'payment', verb: 'paid', isInto: true, accounts: accounts.length || 1 };
  const countArrived = async (cards: string[]) =>
    cards.length > 0
      ? (await useTool(runTool, findTransactions, { accounts: cards, kind: 'transfersIn', limit: 0 })).data.count
      : 0;
  // What the household lacks stays an id that nothing matches, since an empty list would stand for all accounts.
  const listed: Search = { accounts: ids.length > 0 ? ids : ['none'], members: undefined, kind: 'transfersIn' };
  if ((await countArrived(ids)) > 0) return tellMoved(ask, [listed], words);
  const asked = ids.length > 0 ? { accounts: ids } : { types: ['credit'] };
  const { payees, categories, isForOthers } = (await useTool(runTool, findPayees, asked)).data;
  const cards = (await useTool(runTool, listBalances, { types: ['credit'] })).data.accounts.map(({ id }) => id);
  // Where other cards list their payments, what the bank paid was for those, unless it says otherwise.
  if (payees.length === 0 && (await countArrived(difference(cards, ids))) > 0) return tellMoved(ask, [listed], words);
  const paid: Search = {
    accounts: undefined,
    members: undefined,
    merchants: payees.length > 0 ? payees.map(({ id }) => id) : undefined,
    categories: categories.map(({ id }) => id),
    kind: 'transfers',
  };
  const matches = isForOthers ? categories.map((each) => ({ ...each, kind: 'account' as const })) : ask.matches;
  // A payment of any card is no sign that this one was paid.
  return tellMoved({ ...ask, matches }, [paid], isForOthers ? { ...words, accounts: undefined } : words);
}

/** "Did we move money to savings?", "What came out of checking?", "Did I pay the credit card?" */
export const transfers: Measure = {
  noun: 'transfers',
  examples: ['How much did I move to savings this year?'],
  marks: ['about transfers', 'about payments'],
  names: ['account', 'accountType', 'member'],
  own: ['account', 'accountType'],
  answers: [
    ...(['about saving', 'about balances', 'about spending', 'about income'] as const),
    ...(['about debts', 'about withdrawals', 'only bills', ...ANSWERS] as const),
  ],
  async tell(ask) {
    const { about, filters, runTool } = ask;
    const named = { accounts: filters.accounts, types: filters.types, members: filters.members };
    const { accounts } = (await useTool(runTool, listBalances, named)).data;
    const way = findWay(ask);
    const isHere = accounts.length > 0;
    const types = (isHere ? accounts : ask.matches).map(({ type }) => type);
    // What goes to a loan is spent.
    if (!way || (ask.matches.length > 0 && types.includes('loan'))) return undefined;
    // What the household lacks stays an id that nothing matches, since an empty list would stand for all accounts.
    const ids = { accounts: isHere ? accounts.map(({ id }) => id) : ['none'], members: undefined };
    const isInto = way === 'in';
    if (isInto && (isHere ? accounts.every(({ isOwed }) => isOwed) : types.includes('credit')))
      return tellPaidOff(ask, accounts);
    if (!isHere) {
      const nothing = `I found no accounts${describeNames(ask.matches)}.`;
      return composeNothing(runTool, 'Accounts', [nothing]);
    }
    const isMoved = about.includes('transfers') || about.includes('withdrawals');
    const kind = !isMoved ? way : isInto ? 'transfersIn' : 'transfers';
    return tellMoved(ask, [{ ...ids, kind }], {
      noun: isMoved ? 'transfer' : 'transaction',
      verb: 'moved',
      isInto,
      accounts: 1,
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
    // What an owner takes out of a business is a draw, and cash that leaves a bank arrives in a wallet.
    const moved = (['transfers', 'transfersIn'] as const).flatMap((kind) =>
      ['withdrawal', 'draw'].map((word) => ({ kind, search: [word], except })),
    );
    // "In cash" says nothing more.
    const matches = ask.matches.filter(({ kind }) => kind !== 'accountType');
    return tellMoved({ ...ask, matches }, [...moved, { kind: 'spending', categories }], {
      noun: 'withdrawal',
      verb: 'withdrew',
    });
  },
};

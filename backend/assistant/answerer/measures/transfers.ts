import { upperFirst } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { chooseNearest, describePeriod, parse, whole } from '../periods.ts';
import { composeNothing } from '../records.ts';
import type { Part } from '../request.ts';
import { bold, compose, countOf, formatDay } from '../sentences.ts';
import { findCategory } from './findCategory.ts';
import type { Measure } from './measure.ts';
import { choosePeriod, tellOfOne, toSpan } from './money/side.ts';

type Search = Parameters<NonNullable<typeof findTransactions.takes>>[0];

const ANSWERS: Part[] = ['tell sum', 'tell count', 'tell when', 'order latest', 'by payment', 'period', 'limits'];

/** What the first of these searches finds, and when that was last. */
async function tellMoved(ask: Ask, searches: Search[], verb: string, noun: string, where: string) {
  const { tell, order, periods, filters, without, today, runTool } = ask;
  const { types: _, members: __, ...narrowed } = filters;
  const isOne = tell === 'when' || order === 'latest';
  const period = isOne && !periods[0] ? { endDate: today } : choosePeriod(ask);
  const found = await Promise.all(
    searches.map((search) => useTool(runTool, findTransactions, { ...narrowed, ...search, ...toSpan(period) })),
  );
  const { data, blocks } = found.find((each) => each.data.count > 0) ?? { data: undefined, blocks: [] };
  const when = describePeriod(period, today);
  const title = `${upperFirst(noun)}s`;
  const last = data?.transactions[0];
  if (!data || !last) return composeNothing(runTool, title, [`I found no ${noun}s${where}${without} ${when}.`]);
  const say = (amount: number, rest = '') => `You ${verb} ${bold(amount)}${rest}${where}${without}`;
  const sum = Math.abs(data.sum);
  const answer = compose(
    title,
    [
      !isOne && `${say(sum)} ${when}, in ${countOf(data.count, noun)}.`,
      `The latest was ${bold(Math.abs(last.amount))} on ${formatDay(last.date)}.`,
    ],
    blocks,
  );
  return isOne ? answer : { ...answer, figure: { amount: sum, say, when } };
}

/** "Did I pay the credit card?" is asked of each that there is. */
async function tellWhetherMoved({ periods, isPast, today, runTool }: Ask, accounts: { id: string; name: string }[]) {
  const { startDate = '', endDate } = chooseNearest({ periods, isPast, today }) ?? whole(parse(today), 'month');
  const found = await Promise.all(
    accounts.map(async ({ id, name }) => {
      const { data } = await useTool(runTool, findTransactions, {
        accounts: [id],
        kind: 'transfersIn',
        endDate,
        limit: 1,
      });
      return { name, last: data.transactions[0] };
    }),
  );
  const tell = ({ name, last }: (typeof found)[number]) =>
    last ? `${bold(last.amount)} to ${toMarkdown(name)} on ${formatDay(last.date)}` : `nothing to ${toMarkdown(name)}`;
  const isKnown = found.some(({ last }) => last);
  // Not every card tells its own transactions.
  const categories = isKnown ? undefined : await findCategory(runTool, 'credit card payment');
  const search = { categories, kind: 'transfers', endDate, limit: 1 } as const;
  const [paid] = categories ? (await useTool(runTool, findTransactions, search)).data.transactions : [];
  const isSo = paid ? paid.date >= startDate : found.every(({ last }) => last && last.date >= startDate);
  const told = paid ? tellOfOne(paid) : joinNames(found.map(tell));
  return { ...compose('Payments', [`${isSo ? 'Yes' : 'The latest'}: ${told}.`]), detail: `${told}.` };
}

/** "Did we move money to savings?", "How much went into the brokerage?" */
export const transfers: Measure = {
  noun: 'transfers',
  examples: ['How much did I move to savings this year?'],
  marks: ['about transfers', 'about payments'],
  names: ['account', 'accountType', 'member'],
  own: ['account', 'accountType'],
  answers: ['tell paid', 'only bills', 'about saving', 'about balances', 'about spending', ...ANSWERS],
  async tell(ask) {
    const { about, matches, leads, filters, runTool } = ask;
    const isInto = leads.some((lead) => ['to', 'into', 'toward', 'towards', 'in'].includes(lead));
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
    if (ask.tell === 'paid') return tellWhetherMoved(ask, accounts);
    const search = { accounts: accounts.map(({ id }) => id), kind: 'transfersIn' } as const;
    const to = describeNames(matches, { account: 'to', accountType: 'to' });
    return tellMoved(ask, [search], isOwed ? 'paid' : 'moved', isOwed ? 'payment' : 'transfer', to);
  },
};

/** "How much cash did I withdraw?" Some keep it as spending on cash, others as a transfer to a wallet. */
export const withdrawals: Measure = {
  noun: 'withdrawals',
  examples: ['How much cash did I withdraw this month?'],
  marks: ['about withdrawals'],
  names: ['account', 'member'],
  answers: ANSWERS,
  async tell(ask) {
    // Banks call what pays a card a withdrawal too.
    const except = await findCategory(ask.runTool, 'credit card payment');
    const categories = await findCategory(ask.runTool, 'cash & atm');
    const searches: Search[] = [
      { kind: 'transfers', search: ['withdrawal'], except },
      ...(categories ? [{ kind: 'spending' as const, categories }] : []),
    ];
    // "In cash" says nothing more.
    const places = ask.matches.filter(({ kind }) => kind !== 'accountType');
    return tellMoved(ask, searches, 'withdrew', 'withdrawal', describeNames(places, { account: 'from' }));
  },
};

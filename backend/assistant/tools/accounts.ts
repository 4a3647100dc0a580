import { maxBy, minBy, sumBy } from 'es-toolkit';
import { isHidden, listAccounts, withCountedTime, type Account } from '../../accounts/accounts.ts';
import { ACCOUNT_TYPES, INVESTMENT_TYPE } from '../../accounts/accountTypes.ts';
import { readUpdatedAt } from '../../accounts/balances.ts';
import { readAggregateSnapshots, readBalanceCents, readDisplayCents } from '../../accounts/netWorth.ts';
import type { Scope } from '../../frame/context.ts';
import { fromCents } from '../../frame/money.ts';
import { isAmong } from '../../frame/search.ts';
import { displayNameOf, listMembers } from '../../household/members.ts';
import { selectMatching } from '../../transactions/filters.ts';
import { chartBlock, listBlock } from '../blocks/blocks.ts';
import { day, defineTool, flag, listOf } from './defineTool.ts';
import { toOwnershipSet } from './transactionFilters.ts';

const MAX_POINTS = 60;
/** A table in the chart's place, and what a language model reads. */
const FEW_POINTS = 13;
const MAX_CHANGES = 8;

/** Brokerage is a type of accounts, and also the name of one kind among them. */
export const toSubtypeId = (type: string, subtype: string) => (type === subtype ? `only ${subtype}` : subtype);

/** What people call several kinds of account together. */
export const ACCOUNT_FAMILIES = [
  {
    id: 'retirement',
    name: 'Retirement Accounts',
    type: INVESTMENT_TYPE,
    subtypes: ['st_401k', 'st_403b', 'ira', 'roth', 'pension'],
  },
  { id: 'iras', name: 'IRAs', type: INVESTMENT_TYPE, subtypes: ['ira', 'roth'] },
];

export const accountParameters = {
  accounts: listOf('Ids of accounts'),
  types: listOf(
    `${ACCOUNT_TYPES.map(({ name }) => name).join(', ')}, or a narrower type that was looked up by its name`,
  ),
  members: listOf('Ids of the members who own them'),
  businesses: listOf('Ids of the businesses that they belong to'),
  except: listOf('Ids or types of any of these to leave out'),
};

const limitOf = ({ limitCents, providerLimitCents }: Account) => limitCents ?? providerLimitCents;

const hasType = ({ type, subtype }: Account, types: string[]) =>
  types.includes(type) ||
  types.includes(toSubtypeId(type, subtype)) ||
  ACCOUNT_FAMILIES.some(({ id, subtypes }) => types.includes(id) && subtypes.includes(subtype));

/** The accounts that are asked for. Closed and hidden ones still count in the household's net worth. */
export async function listAsked(
  scope: Scope,
  { accounts: ids, types, members, businesses, except = [] }: Partial<Record<keyof typeof accountParameters, string[]>>,
) {
  const listed = await listAccounts(scope, {
    ids,
    ownershipSet: members && toOwnershipSet(members),
    businessEntitySet: businesses && { businessEntityIds: businesses },
  });
  // One that is asked for by its name tells what it held at last.
  const accounts = ids?.length ? listed : withCountedTime(scope, listed);
  return accounts.filter(
    (account) =>
      (!types?.length || hasType(account, types)) &&
      !hasType(account, except) &&
      ![account.id, account.ownerUserId, account.businessEntityId].some((id) => id !== null && except.includes(id)),
  );
}

const sumOf = (amounts: { cents: number }[]) => fromCents(sumBy(amounts, ({ cents }) => cents));

export const listBalances = defineTool({
  name: 'listBalances',
  description:
    'Accounts with their current balances and terms, in dollars and percent. What is owed on a card or a loan is positive there. ' +
    'The totals leave out what the household keeps out of its net worth.',
  parameters: { ...accountParameters, isOwed: flag('Only cards, loans and other debts, or only the others') },
  describe: () => ({ title: 'Looking at your accounts' }),
  async run(scope, { isOwed, ...args }) {
    const accounts = (await listAsked(scope, args)).filter(
      (account) => isOwed === undefined || account.isAsset !== isOwed,
    );
    const balances = await Promise.all(
      accounts.map(async (account) => ({
        account,
        cents: await readDisplayCents(scope, account),
        updatedOn: scope.dayOf(await readUpdatedAt(scope, account)),
      })),
    );
    const firstTold = await readFirstTold(scope, accounts);
    const owners = new Map((await listMembers(scope)).map((user) => [user.id, displayNameOf(user)]));
    // An account that is asked for by its name counts, as on its own page.
    const isCounted = (account: Account) => account.includeInNetWorth || Boolean(args.accounts?.length);
    const counted = balances.filter(({ account }) => isCounted(account));
    const shown = balances.filter(({ account }) => args.accounts?.length || !isHidden(account));
    return {
      data: {
        assets: sumOf(counted.filter(({ account }) => account.isAsset)),
        owed: sumOf(counted.filter(({ account }) => !account.isAsset)),
        /** The part of the assets that can be spent at once. */
        cash: sumOf(counted.filter(({ account }) => account.type === 'depository')),
        /** The same by type of account, the largest first. */
        parts: ACCOUNT_TYPES.map(({ name, display, group }) => ({
          name: display,
          isOwed: group === 'liability',
          balance: sumOf(counted.filter(({ account }) => account.type === name)),
        }))
          .filter(({ balance }) => balance !== 0)
          .sort((a, b) => b.balance - a.balance),
        accounts: shown.map(({ account, cents, updatedOn }) => ({
          id: account.id,
          name: account.name,
          type: account.type,
          subtype: account.subtype,
          owner: owners.get(account.ownerUserId ?? '') ?? 'Shared',
          isOwed: !account.isAsset,
          /** Whether it is part of the totals. */
          isCounted: isCounted(account),
          balance: fromCents(cents),
          updatedOn,
          toldSince: firstTold.get(account.id),
          // Null where nobody has entered it.
          interestRate: account.type === 'credit' ? account.apr : account.interestRate,
          creditLimit: fromCents(limitOf(account)),
          availableCredit: limitOf(account) === null ? null : fromCents((limitOf(account) ?? 0) - cents),
          /** In percent of its limit */
          usedCredit: limitOf(account) ? Math.round((1000 * cents) / (limitOf(account) ?? 0)) / 10 : null,
          minimumPayment: fromCents(account.minimumPaymentCents),
        })),
      },
      blocks: listBlock(
        'accounts',
        shown.map(({ account }) => account.id),
      ),
    };
  },
});

/** Finds the first day of which a bank, a file or a member gave each account's balance. Earlier ones are only worked out. */
async function readFirstTold({ db }: Scope, accounts: Account[]) {
  const rows = await db
    .selectFrom('toldBalance')
    .select(({ fn }) => ['accountId', fn.min('firstDay').as('firstDay')])
    .where(
      isAmong(
        'accountId',
        accounts.map(({ id }) => id),
      ),
    )
    .groupBy('accountId')
    .execute();
  return new Map(rows.map(({ accountId, firstDay }) => [accountId, firstDay]));
}

/** Evenly spread, with the first and the last. */
function thin<Item>(items: Item[], count: number) {
  if (items.length <= count) return items;
  const step = (items.length - 1) / (count - 1);
  return Array.from({ length: count }, (_, index) => items[Math.round(index * step)] as Item);
}

async function readChange(scope: Scope, account: Account, from: string, to: string) {
  const cents = await readBalanceCents(scope, account, to);
  const change = cents - (await readBalanceCents(scope, account, from));
  return { id: account.id, name: account.name, balance: fromCents(cents), change: fromCents(change) };
}

/** Adds up what people put into investments, or took out of them, after one day and until another. Trades stay within the account. */
async function readPutIn(scope: Scope, accounts: Account[], from: string, to: string) {
  if (accounts.some(({ type }) => type !== INVESTMENT_TYPE)) return undefined;
  const ids = accounts.map(({ id }) => id);
  const moved = selectMatching(scope, { accounts: ids, categoryType: 'transfer', startDate: from, endDate: to });
  const { cents } = await moved
    .where('isTrade', '=', false)
    .where('transaction.date', '>', from)
    .select(({ fn }) => fn.sum<number | null>('cents').as('cents'))
    .executeTakeFirstOrThrow();
  return fromCents(cents ?? 0);
}

export const readNetWorth = defineTool({
  name: 'readNetWorth',
  description:
    'Net worth over time, in dollars, with the accounts that changed it most. With accounts or types: their balance ' +
    'alone, below zero where it is owed.',
  parameters: {
    ...accountParameters,
    isOwed: flag('Only cards, loans and other debts, or only the others'),
    startDate: day('The first day; absent for all time'),
    endDate: day('The last day'),
    isDaily: flag('Looks at every day, so that the lowest and the highest are exact'),
  },
  /** A few points tell it as much as every day. */
  tellModel: (data) => data && { ...data, days: undefined },
  describe: ({ accounts, types }) => ({
    title: (accounts ?? types) ? 'Following your balances' : 'Following your net worth',
  }),
  async run(scope, { startDate, endDate, isOwed: isDebt, isDaily, ...args }) {
    const isWhole = isDebt === undefined && Object.values(args).every((ids) => !ids);
    const asked = (await listAsked(scope, args)).filter(
      (account) => (account.includeInNetWorth || args.accounts) && (isDebt === undefined || account.isAsset !== isDebt),
    );
    const snapshots =
      asked.length > 0
        ? await readAggregateSnapshots(scope, {
            startDate,
            endDate,
            useAdaptiveGranularity: !isDaily,
            accountFilters: isWhole ? undefined : { ids: asked.map(({ id }) => id) },
          })
        : [];
    const [first, last] = [snapshots[0], snapshots.at(-1)];
    if (!first || !last) return { data: undefined, blocks: [] };
    const changes = await Promise.all(asked.map((account) => readChange(scope, account, first.date, last.date)));
    // What is owed all along is drawn as such; a balance that is below zero now and then can't be drawn.
    const isOwed = snapshots.every(({ balance }) => balance <= 0);
    const isDrawn = isOwed || snapshots.every(({ balance }) => balance >= 0);
    return {
      data: {
        last,
        /** Of investments: what was put in since the first day, which is no gain. */
        putIn: await readPutIn(scope, asked, first.date, last.date),
        /** What each of them had on the last day. */
        accounts: changes.map(({ name, balance }) => ({ name, balance })),
        lowest: minBy(snapshots, ({ balance }) => balance) ?? first,
        highest: maxBy(snapshots, ({ balance }) => balance) ?? first,
        largestChanges: changes
          .filter(({ change }) => change !== 0)
          .sort((a, b) => Math.abs(b.change) - Math.abs(a.change))
          .slice(0, MAX_CHANGES),
        days: snapshots.map(({ date, balance }) => ({ date, balance })),
        points: thin(snapshots, FEW_POINTS).map(({ date, balance }) => ({ date, balance })),
      },
      blocks:
        snapshots.length > 1
          ? chartBlock(
              'line',
              'Date',
              [isOwed ? 'Owed' : isWhole ? 'Net worth' : 'Balance'],
              thin(snapshots, isDrawn ? MAX_POINTS : FEW_POINTS).map(({ date, balance }) => ({
                label: date,
                values: [isOwed ? -balance + 0 : balance],
              })),
            )
          : [],
    };
  },
});

import { sql } from 'kysely';
import { loadAccount } from '../../accounts/accounts.ts';
import { loadCategory } from '../../categories/categories.ts';
import { displayNameOf, listMembers } from '../../household/members.ts';
import type { Scope } from '../../frame/context.ts';
import { fromCents } from '../../frame/money.ts';
import { loadMerchant } from '../../merchants/merchants.ts';
import { readTotal } from '../../transactions/counts.ts';
import { selectMatching, type MatchFilters } from '../../transactions/filters.ts';
import { loadTagsOfTransaction } from '../../transactions/tagging.ts';
import { listTransactions } from '../../transactions/transactions.ts';
import { listBlock } from '../blocks/blocks.ts';
import { amount, defineTool, flag, oneOf } from './defineTool.ts';
import { filterParameters, toFilters } from './transactionFilters.ts';

const MAX_RESULTS = 25;

const KINDS = {
  spending: { categoryType: 'expense', debitsOnly: true },
  refunds: { isRefund: true },
  income: { categoryType: 'income', creditsOnly: true },
  transfers: { categoryType: 'transfer', debitsOnly: true },
  transfersIn: { categoryType: 'transfer', creditsOnly: true },
  out: { debitsOnly: true },
  in: { creditsOnly: true },
} satisfies Record<string, MatchFilters>;
const KIND_NAMES = Object.keys(KINDS) as (keyof typeof KINDS)[];

async function countVisits(scope: Scope, filters: MatchFilters) {
  const visits = sql<number>`count(distinct coalesce("parentId", "id"))`.as('visits');
  return (await selectMatching(scope, filters).select(visits).executeTakeFirstOrThrow()).visits;
}

export const findTransactions = defineTool({
  name: 'findTransactions',
  description: `Lists up to ${MAX_RESULTS} transactions, and tells how many match and what they add up to. Expenses are negative.`,
  parameters: {
    ...filterParameters,
    kind: oneOf(
      'Only income, only spending, only refunds, only what transfers took out of an account, or brought into one, or ' +
        'all that went out or came in; absent for both',
      KIND_NAMES,
    ),
    orderBy: oneOf('The largest, the smallest, the latest or the earliest first', [
      'amount',
      'inverse_amount',
      'date',
      'inverse_date',
    ]),
    limit: amount(`How many to list, at most ${MAX_RESULTS}`),
    isByVisit: flag('Counts the parts of a split as the one payment that they were'),
  },
  describe: ({ needsReview, reviewer }) => ({
    title: needsReview || reviewer ? 'Looking at what needs review' : 'Looking through your transactions',
  }),
  async run(scope, { kind, orderBy, limit, isByVisit, ...args }) {
    const filters: MatchFilters = {
      ...(await toFilters(scope, args)),
      ...(kind && KINDS[kind]),
    };
    const { count: all, sum } = await readTotal(scope, filters);
    const count = isByVisit ? await countVisits(scope, filters) : all;
    const found = await listTransactions(scope, filters, {
      orderBy: orderBy ?? 'date',
      limit: Math.min(Math.floor(limit ?? MAX_RESULTS), MAX_RESULTS),
    });
    const members = await listMembers(scope);
    const transactions = await Promise.all(
      found.map(async ({ id, date, cents, merchantId, categoryId, accountId, ownerUserId, notes }) => ({
        id,
        date,
        amount: fromCents(cents),
        merchant: (await loadMerchant(scope, merchantId))?.name ?? '',
        category: (await loadCategory(scope, categoryId))?.name ?? '',
        account: (await loadAccount(scope, accountId))?.name ?? '',
        notes,
        tags: (await loadTagsOfTransaction(scope, id)).map(({ name }) => name),
        member: members.flatMap((user) => (user.id === ownerUserId ? displayNameOf(user) : []))[0],
      })),
    );
    const ids = found.map(({ id }) => id);
    return { data: { count, sum, transactions }, blocks: listBlock('transactions', ids) };
  },
});

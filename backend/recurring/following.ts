/*
 * Keeps recurring streams in step with changes to transactions, cards, accounts, connections,
 * merchants and categories. Most hooks take the same path: they find the streams around the
 * transactions concerned and have them matched anew. What could change the outcome, such as a
 * member's choice or a payment's new merchant, is stored before that. Hooks that run ahead of a
 * deletion tell the matching what is about to go, since it is still in the tables.
 */
import { difference } from 'es-toolkit';
import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import { readIds } from '../transactions/selection.ts';
import { dismissStream } from './editing.ts';
import { noteLostCardPayments, noteLostPayments } from './lostPayments.ts';
import { matchStreams } from './matching.ts';
import { changeAccountBill } from './review.ts';
import { scheduleSearch } from './search.ts';
import { listStreamsAround } from './streams.ts';
import { moveStreams } from './joining.ts';
import { correctSettled, selectPayments, settleMatches, settleMerchants } from './settling.ts';
import { claimPayments, followPayments, leaveMerchant } from './successors.ts';

/**
 * A change to one of these has the streams around matched anew; one to the notes alone doesn't.
 */
const MATCHED_BY = ['date', 'cents', 'merchantId', 'accountId'] as const;

/**
 * A count without grouping gives a row even where nothing is found, so no streams come out as 0
 * and not as an error.
 */
const countWhere = async ({ db }: Scope, column: 'merchantId' | 'categoryId' | 'accountId', id: string) => {
  const { count } = await db
    .selectFrom('recurringStream')
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .where(column, '=', id)
    .executeTakeFirstOrThrow();
  return count;
};

/**
 * Copies the ids within the database. Those noted before are left out, so a repeated choice adds
 * no second row, and an id without a transaction adds none at all.
 */
const noteChoices = ({ db }: Scope, ids: string[]) =>
  db
    .insertInto('recurringChoice')
    .columns(['transactionId'])
    .expression(
      db
        .selectFrom('transaction')
        .select('id')
        .where(isAmong('id', ids))
        .where('id', 'not in', db.selectFrom('recurringChoice').select('transactionId')),
    )
    .execute();

/** Dismisses the streams of which a member said that no payment is recurring. A single one may be a purchase. */
async function dismissDenied(scope: Scope, ids: string[]) {
  // The sum counts a stream's matches that are among `ids`. With 3 matches, all 3 have to be among
  // them: 2 of 3 leave the stream alone.
  const denied = await scope.db
    .selectFrom('recurringMatch')
    .select('streamId')
    .groupBy('streamId')
    .having(({ fn }) => fn.countAll(), '>', 1)
    .having(({ eb, fn }) => eb(fn.countAll(), '=', fn.sum(isAmong('transactionId', ids))))
    .execute();
  for (const { streamId } of denied) await dismissStream(scope, streamId);
}

/** How streams follow what earlier features do. */
export const following = {
  async onTransactionsAdded(scope, ids, cause) {
    // Claiming comes first, as it may change the payments by which the streams around are then
    // found.
    if (cause === 'refresh') await claimPayments(scope, ids);
    await matchStreams(scope, await listStreamsAround(scope, ids));
    if (cause === 'firstImport') await scheduleSearch(scope);
  },
  async onTransactionsChanged(scope, ids, changes, cause) {
    // Compared with undefined, because false is a choice too: it is noted like true, and may
    // dismiss streams besides.
    const isChoice = cause === 'byHand' && changes.isRecurring !== undefined;
    if (isChoice) await noteChoices(scope, ids);
    if (isChoice && !changes.isRecurring) await dismissDenied(scope, ids);
    // A bill stays where it is when a file is taken back that had named its payments.
    if (changes.merchantId && cause !== 'firstImport') {
      // A rule may have taken them back to the merchant that their bank names. `claimPayments` itself also sets the
      // given name.
      const isByRule = cause === 'refresh' && !changes.givenNameKey;
      // Claimed payments are taken out below. Of a, b and c with b claimed, only a and c are
      // followed to the new merchant.
      const claimed = isByRule ? await claimPayments(scope, ids) : [];
      await followPayments(scope, difference(ids, claimed), changes.merchantId, cause);
    }
    // An amount of 0 cents is a change as well, so a plain truth test would miss it.
    if (changes.date !== undefined || changes.cents !== undefined) {
      await correctSettled(scope, ids);
    }
    if (isChoice || MATCHED_BY.some((column) => changes[column] !== undefined)) {
      await matchStreams(scope, await listStreamsAround(scope, ids));
    }
  },
  async beforeTransactionsDeleted(scope, transactionIds, cause) {
    // Has to happen while the payments can still be read.
    if (cause === 'historyDeletion') {
      await noteLostPayments(scope, transactionIds);
      await noteLostCardPayments(scope, transactionIds);
    }
    await matchStreams(scope, await listStreamsAround(scope, transactionIds), { transactionIds });
  },

  /** Adds the monthly bill of each card. It waits for a review, and begins with the card's first statement. */
  async onBillsReported({ db, now }, liabilityIds) {
    // The earliest due date of each card becomes its base date: statements due in March and April
    // give a bill that begins in March. A card without statements has no group, and so gets no
    // bill.
    const statements = await db
      .selectFrom('liabilityStatement')
      .select(({ fn }) => ['liabilityId', fn.min('dueDate').as('baseDate')])
      .where('liabilityId', 'in', liabilityIds)
      .groupBy('liabilityId')
      .execute();
    const common = { frequency: 'monthly', reviewStatus: 'pending', createdAt: now().toISOString() } as const;
    await insertMany(
      db,
      'recurringStream',
      statements.map((statement) => ({ ...statement, ...common, id: newId() })),
    );
  },

  async onAccountRestored(scope, accountId) {
    const ids = await readIds(scope.db.selectFrom('transaction').where('accountId', '=', accountId));
    await matchStreams(scope, await listStreamsAround(scope, ids));
  },

  /** A deleted connection takes along the bills that only its accounts have paid, until it is linked anew. */
  async onConnectionChanged(scope, credentialId, event) {
    if (event !== 'deleted') return;
    const { db } = scope;
    // Only a query so far. It is built into the statements below and runs as a part of each.
    const accounts = db.selectFrom('account').select('account.id').where('credentialId', '=', credentialId);
    const transactions = db.selectFrom('transaction');
    await noteLostPayments(scope, await readIds(transactions.where('accountId', 'in', accounts)));
    // Refers to the stream of the surrounding query, so it only works inside one on
    // `recurringStream`.
    const ofMerchant = transactions
      .select('transaction.id')
      .where('merchantId', '=', sql.ref<string>('recurringStream.merchantId'));
    const [fromAccounts, fromOthers] = [
      ofMerchant.where('accountId', 'in', accounts),
      ofMerchant.where('accountId', 'not in', accounts),
    ];
    // What other accounts pay these merchants stays, and must not pass for the bills that go.
    await settleMatches(
      scope,
      await db
        .selectFrom('recurringStream')
        .selectAll()
        .where(({ and, exists }) => and([exists(fromAccounts), exists(fromOthers)]))
        .execute(),
    );
    // Runs as part of the update below, and so sees the matches as `settleMatches` has left them.
    const paid = db
      .selectFrom('recurringMatch')
      .innerJoin('transaction', 'transaction.id', 'transactionId')
      .select('recurringMatch.streamId');
    // A stream leaves in two cases: its merchant has payments from these accounts and from no
    // others, or its own matches do. So where a merchant was also paid from elsewhere, a bill
    // still goes if these accounts paid all its matches. A stream with neither payments nor
    // matches stays.
    await db
      .updateTable('recurringStream')
      .set({ leftAt: scope.now().toISOString() })
      .where(({ eb, exists, not, or, and }) =>
        or([
          and([exists(fromAccounts), not(exists(fromOthers))]),
          and([
            eb('id', 'in', paid.where('accountId', 'in', accounts)),
            eb('id', 'not in', paid.where('accountId', 'not in', accounts)),
          ]),
        ]),
      )
      .execute();
  },

  async onAccountUpdated(scope, accountId, { recurrence }) {
    if (recurrence) await changeAccountBill(scope, accountId, recurrence);
  },

  onMerchantLeft: leaveMerchant,
  beforeMerchantsJoined: settleMerchants,

  references: {
    merchant: { count: (scope, id) => countWhere(scope, 'merchantId', id), move: moveStreams },
    category: {
      count: (scope, id) => countWhere(scope, 'categoryId', id),
      async move({ db }, categoryId, successorId) {
        // Without a successor, the streams stay and merely lose their category.
        const changes = { categoryId: successorId ?? null };
        await db.updateTable('recurringStream').set(changes).where('categoryId', '=', categoryId).execute();
      },
    },
    account: {
      count: (scope, id) => countWhere(scope, 'accountId', id),
      async move(scope, accountId) {
        // Nothing is handed to another account here: the streams around this account's payments
        // are matched anew, with the account named to the matching.
        const payments = await selectPayments(scope).where('accountId', '=', accountId).execute();
        const ids = payments.map(({ transactionId }) => transactionId);
        await matchStreams(scope, await listStreamsAround(scope, ids), { accountId });
      },
    },
  },
} satisfies Partial<Feature>;

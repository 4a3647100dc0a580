import type { Scope } from '../frame/context.ts';
import type { Feature, References } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import { matchStreams } from './matching.ts';
import { changeAccountBill } from './review.ts';
import { scheduleSearch } from './search.ts';
import { listStreamsAround, requireStream } from './streams.ts';

const MATCHED_BY = ['date', 'cents', 'merchantId', 'accountId'] as const;

const countWhere = async ({ db }: Scope, column: 'merchantId' | 'categoryId' | 'accountId', id: string) => {
  const { count } = await db
    .selectFrom('recurringStream')
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .where(column, '=', id)
    .executeTakeFirstOrThrow();
  return count;
};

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

/** A merchant that goes hands its stream to its successor, unless that has one which somebody approved. */
const merchantReferences: References = {
  count: (scope, id) => countWhere(scope, 'merchantId', id),
  async move(scope, merchantId, successorId) {
    const { db } = scope;
    const ofMerchant = (id: string) => db.selectFrom('recurringStream').selectAll().where('merchantId', '=', id);
    const stream = await ofMerchant(merchantId).executeTakeFirst();
    if (!stream) return;
    const rival = successorId ? await ofMerchant(successorId).executeTakeFirst() : undefined;
    const loser = !successorId || (rival && rival.reviewStatus !== 'dismissed') ? stream : rival;
    if (loser) {
      await db.updateTable('recurringStream').set({ reviewStatus: 'dismissed' }).where('id', '=', loser.id).execute();
      await matchStreams(scope, [await requireStream(scope, loser.id)]);
      await db.deleteFrom('recurringStream').where('id', '=', loser.id).execute();
    }
    if (!successorId || loser === stream) return;
    await db.updateTable('recurringStream').set({ merchantId: successorId }).where('id', '=', stream.id).execute();
    await matchStreams(scope, [await requireStream(scope, stream.id)]);
  },
};

/** How streams follow what earlier features do. */
export const following = {
  async onTransactionsAdded(scope, ids, cause) {
    await matchStreams(scope, await listStreamsAround(scope, ids));
    if (cause === 'firstImport') await scheduleSearch(scope);
  },
  async onTransactionsChanged(scope, ids, changes, cause) {
    if (cause === 'byHand' && changes.isRecurring !== undefined) await noteChoices(scope, ids);
    if (MATCHED_BY.some((column) => changes[column] !== undefined)) {
      await matchStreams(scope, await listStreamsAround(scope, ids));
    }
  },
  async beforeTransactionsDeleted(scope, transactionIds) {
    await matchStreams(scope, await listStreamsAround(scope, transactionIds), { transactionIds });
  },

  /** Each waits for a review, and begins with the card's first statement. */
  async onBillsReported({ db, now }, liabilityIds) {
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
    const rows = await scope.db.selectFrom('transaction').select('id').where('accountId', '=', accountId).execute();
    const ids = rows.map(({ id }) => id);
    await matchStreams(scope, await listStreamsAround(scope, ids));
  },

  /** A deleted connection takes along the bills that only its accounts have paid. */
  async onConnectionChanged({ db }, credentialId, event) {
    if (event !== 'deleted') return;
    const accounts = db.selectFrom('account').select('account.id').where('credentialId', '=', credentialId);
    const merchants = db.selectFrom('transaction').select('transaction.merchantId');
    await db
      .deleteFrom('recurringStream')
      .where('reviewStatus', '!=', 'dismissed')
      .where('merchantId', 'in', merchants.where('accountId', 'in', accounts))
      .where('merchantId', 'not in', merchants.where('accountId', 'not in', accounts))
      .execute();
  },

  async onAccountUpdated(scope, accountId, { recurrence }) {
    if (recurrence) await changeAccountBill(scope, accountId, recurrence);
  },

  references: {
    merchant: merchantReferences,
    category: {
      count: (scope, id) => countWhere(scope, 'categoryId', id),
      async move({ db }, categoryId, successorId) {
        const changes = { categoryId: successorId ?? null };
        await db.updateTable('recurringStream').set(changes).where('categoryId', '=', categoryId).execute();
      },
    },
    account: {
      count: (scope, id) => countWhere(scope, 'accountId', id),
      async move(scope, accountId) {
        const { db } = scope;
        await db.updateTable('recurringStream').set({ accountId: null }).where('accountId', '=', accountId).execute();
        const matches = await db
          .selectFrom('recurringMatch')
          .innerJoin('transaction', 'transaction.id', 'transactionId')
          .select('transactionId')
          .where('accountId', '=', accountId)
          .execute();
        const ids = matches.map(({ transactionId }) => transactionId);
        await matchStreams(scope, await listStreamsAround(scope, ids), { accountId });
      },
    },
  },
} satisfies Partial<Feature>;

import { PAYER_TYPES } from '../../common/rules/accountTypes.ts';
import { DEFAULT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import { requireAccount } from '../accounts/accounts.ts';
import { requireCategory } from '../categories/categories.ts';
import { linkToAccount, loadLiabilityOfAccount } from '../creditReport/liabilities.ts';
import type { Scope } from '../frame/context.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type {
  AccountMapping,
  AccountRecurringFieldsInput,
  RecurringStreamReviewStatus,
  ReviewRecurringStreamInput,
} from '../generated/resolvers.ts';
import { changeStream } from './editing.ts';
import { requireFrequency, toBaseDate, toDayOfTheMonth, toUsualCents } from './input.ts';
import { loadLiabilityStream, requireStream, type Stream } from './streams.ts';

const REVIEW_STATUSES: RecurringStreamReviewStatus[] = ['approved', 'automatic_approved', 'pending'];

function toReviewStatus(text: string | null | undefined) {
  const status = REVIEW_STATUSES.find((known) => known === text);
  if (text && !status) throw new Refusal('This review status is not known.', { field: 'reviewStatus' });
  return status;
}

function toFrequency({ liabilityId }: Stream, name: string | null | undefined) {
  const frequency = name ? requireFrequency(name) : undefined;
  if (liabilityId && frequency && frequency !== 'monthly') {
    throw new Refusal('The bill of a card comes every month.', { field: 'frequency' });
  }
  return frequency;
}

/** Takes a member's decision on a stream with the values that they gave it, or takes the decision back. */
export async function reviewStream(scope: Scope, input: ReviewRecurringStreamInput) {
  const stream = await requireStream(scope, input.streamId);
  const { liabilityId } = stream;
  if (liabilityId && input.accountId !== undefined) await linkToAccount(scope, liabilityId, input.accountId || null);
  return changeStream(scope, stream, {
    reviewStatus: toReviewStatus(input.reviewStatus),
    // What a card's bills come to is on its statements.
    cents: liabilityId ? undefined : toUsualCents(input.amount),
    frequency: toFrequency(stream, input.frequency),
    baseDate: toBaseDate(scope, input.baseDate),
    dayOfTheMonth: toDayOfTheMonth(input.dayOfTheMonth),
    isActive: input.isActive ?? undefined,
  });
}

/** Says which accounts the cards of a credit report are, and when their bills are due. */
export async function linkLiabilities(scope: Scope, mappings: readonly AccountMapping[]) {
  const known = mappings.map(({ spinwheelLiabilityId: id, ...mapping }) => {
    if (!id) throw new Refusal(DEFAULT_REQUIRED_MESSAGE, { field: 'spinwheelLiabilityId' });
    return { ...mapping, id };
  });
  const linked = known.filter(({ accountId }) => accountId !== undefined);
  // Two cards may change places.
  for (const { id } of linked) await linkToAccount(scope, id, null);
  for (const { id, accountId } of linked) await linkToAccount(scope, id, accountId || null);

  // Whoever links a card wants its bills, also after saying that it isn't recurring.
  const wanted = linked.filter(({ accountId }) => accountId).map(({ id }) => id);
  await scope.db
    .updateTable('recurringStream')
    .set({ reviewStatus: 'pending' })
    .where('liabilityId', 'in', wanted)
    .where('reviewStatus', '=', 'dismissed')
    .execute();

  for (const { id, baseDate, dayOfTheMonth } of known) {
    const stream = await loadLiabilityStream(scope, id);
    if (!stream) continue;
    await changeStream(scope, stream, {
      baseDate: toBaseDate(scope, baseDate),
      dayOfTheMonth: toDayOfTheMonth(dayOfTheMonth),
    });
  }
}

async function requirePayer(scope: Scope, id: string) {
  const payer = await requireAccount(scope, id);
  if (PAYER_TYPES.includes(payer.type)) return payer.id;
  throw new Refusal('Please choose a cash account.', { field: 'defaultPaymentAccountId' });
}

/** What an account's form says of the bill that is synced for it. */
export async function changeAccountBill(scope: Scope, accountId: string, input: AccountRecurringFieldsInput) {
  const liability = await loadLiabilityOfAccount(scope, accountId);
  const stream = found(await loadLiabilityStream(scope, liability?.id), 'synced bill');
  const { defaultPaymentAccountId: payerId, defaultPaymentCategoryId: categoryId } = input;
  await changeStream(scope, stream, {
    baseDate: toBaseDate(scope, input.baseDate),
    dayOfTheMonth: toDayOfTheMonth(input.dayOfTheMonth),
    accountId: payerId && payerId !== stream.accountId ? await requirePayer(scope, payerId) : payerId,
    categoryId: categoryId ? (await requireCategory(scope, categoryId, 'defaultPaymentCategoryId')).id : categoryId,
    isActive: input.isActive ?? undefined,
  });
}

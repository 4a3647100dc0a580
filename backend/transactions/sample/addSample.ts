/*
 * Writes a made-up history into a household whose accounts, categories and tags are already there.
 * The drafted days come oldest first; each draft names a role, a merchant and a category, which
 * are looked up here and become a row, with two more rows for a split. Rows are written in
 * batches, and the tag links follow at the end, when the transactions they point to exist.
 */
import type { Insertable } from 'kysely';
import { listAccounts, type Account } from '../../accounts/accounts.ts';
import { dayInBalance } from '../../accounts/manualBalances.ts';
import { listBusinessEntities } from '../../businessEntities/businessEntities.ts';
import { readSystemCategoryIds } from '../../categories/categories.ts';
import type { Scope } from '../../frame/context.ts';
import type { Sample } from '../../frame/feature.ts';
import { newId } from '../../frame/ids.ts';
import { insertMany } from '../../frame/insertMany.ts';
import type { Tables } from '../../frame/tables.ts';
import { findOrAddMerchant } from '../../merchants/merchants.ts';
import { listTags } from '../../tags/tags.ts';
import { addTransactions, type NewTransaction } from '../writes.ts';
import { toStatement, type Draft } from './drafts.ts';
import type { Role } from './habits.ts';
import { draftLife, type Day } from './life.ts';

/**
 * Counted with a strict less-than, so this means today and yesterday.
 */
const PENDING_DAYS = 2;
const UNREVIEWED_DAYS = 10;
/**
 * Checked only after a whole day, so a batch may be somewhat larger than this.
 */
const ROWS_PER_BATCH = 1000;

/** Who plays which part among the sample's accounts. */
export function castAccounts(accounts: Account[]): Record<Role, Account | undefined> {
  // Leaves out accounts of a business, so that a business's card can't be taken for a personal
  // one. Where several match, the order of the list decides.
  const personal = (subtype: string) =>
    accounts.filter((account) => account.subtype === subtype && !account.businessEntityId);
  // With a single card, partnerCard is undefined and its drafts go to the checking account.
  const [ownerCard, partnerCard] = personal('credit_card');
  return {
    checking: personal('checking')[0],
    savings: personal('savings')[0],
    cash: personal('cash')[0],
    brokerage: personal('brokerage')[0],
    business: accounts.find((account) => account.businessEntityId),
    ownerCard,
    partnerCard,
  };
}

/** Of the last days' purchases, those on cards are pending at first, and about half wait for a review. */
function draftStatus({ random, ownerId, partnerId }: Sample, { daysAgo }: Day, draft: Draft, account: Account) {
  // Goes by what the draft is not, so a refund to a card counts too. Manual accounts are left out,
  // as no bank reports on them.
  const isPurchase = !draft.isRecurring && draft.category !== 'credit_card_payment' && !account.isManual;
  const pending = isPurchase && daysAgo < PENDING_DAYS && account.type === 'credit' && !draft.splitOff;
  // A pending purchase isn't up for review yet, so on cards the reviews begin with purchases two
  // days old.
  const isOpen = isPurchase && !pending && daysAgo < UNREVIEWED_DAYS && !draft.isHidden && !draft.splitOff;
  // An uncategorized purchase needs a review in any case and uses up no random number. Reordering
  // the two conditions would shift whatever chance decides afterwards.
  const needsReview = isOpen && (draft.category === 'uncategorized' || random.chance(0.5));
  // Null stands twice among the four choices, so many open reviews are assigned to nobody in
  // particular.
  return { pending, needsReview, reviewerId: needsReview ? random.pick([null, null, ownerId, partnerId]) : null };
}

export async function addSampleTransactions(scope: Scope, sample: Sample) {
  const accounts = castAccounts(await listAccounts(scope));
  // The second business is the one without an account of its own; its drafts are booked on a
  // personal account and carry its id.
  const [, sideline] = await listBusinessEntities(scope);
  const categoryIdOf = await readSystemCategoryIds(scope);
  const tagIds = new Map((await listTags(scope)).map(({ name, id }) => [name, id]));
  // Remembers ids by name, so that each merchant is looked up or added once and not for every
  // purchase.
  const merchantIds = new Map<string, string>();
  const rows: NewTransaction[] = [];
  const links: Insertable<Tables['transactionTag']>[] = [];

  for (const day of draftLife(sample)) {
    // Empties each day as it is read, so the drafts needn't stay in memory beside the rows made
    // from them.
    for (const draft of day.drafts.splice(0)) {
      // A household without the fitting account uses checking instead. Without that as well, the
      // draft is dropped.
      const account = accounts[draft.role] ?? accounts.checking;
      if (!account) continue;
      const merchantId = merchantIds.get(draft.merchant) ?? (await findOrAddMerchant(scope, draft.merchant, 'name'));
      merchantIds.set(draft.merchant, merchantId);

      const row = {
        id: newId(),
        date: day.date,
        accountId: account.id,
        cents: draft.cents,
        merchantId,
        categoryId: categoryIdOf(draft.category),
        statement: account.isManual ? null : toStatement(sample.random, draft),
        notes: draft.notes ?? null,
        isManual: account.isManual,
        inBalanceFrom: dayInBalance(scope, account, day.date),
        isRecurring: draft.isRecurring ?? false,
        hideFromReports: draft.isHidden ?? false,
        ownerUserId: account.ownerUserId,
        businessEntityId: draft.isSideline ? sideline?.id : account.businessEntityId,
        businessEntityOverriddenAt: draft.isSideline ? `${day.date}T12:00:00.000Z` : null,
        hasSplits: draft.splitOff !== undefined,
        parentId: null,
        splitPosition: null,
        // The sample's household has budgeted with it.
        wasUnknown: false,
        ...draftStatus(sample, day, draft, account),
      };
      rows.push(row);
      if (draft.splitOff) {
        const { category, cents } = draft.splitOff;
        // The parts copy the original but move no balance, or the amount would count twice. Of
        // -18432 cents with -6210 split off, the parts get -12222 and -6210, which add up to the
        // original.
        const part = { ...row, hasSplits: false, parentId: row.id, inBalanceFrom: null };
        rows.push(
          { ...part, id: newId(), splitPosition: 0, cents: row.cents - cents },
          { ...part, id: newId(), splitPosition: 1, cents, categoryId: categoryIdOf(category) },
        );
      }
      // A tag that the household doesn't have is skipped. For a split, the link goes to the
      // original and not to its parts.
      const tagId = draft.tag && tagIds.get(draft.tag);
      if (tagId) links.push({ transactionId: row.id, tagId });
    }
    // Taking the rows out with splice empties the array for the next batch. As this happens
    // between days, an original and its parts go into the same batch.
    if (rows.length >= ROWS_PER_BATCH) await addTransactions(scope, rows.splice(0), 'firstImport');
  }
  await addTransactions(scope, rows, 'firstImport');
  await insertMany(scope.db, 'transactionTag', links);
}

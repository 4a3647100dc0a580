import { sumBy } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { requireAccount, type Account } from '../accounts/accounts.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { createRandom, type Random } from '../frame/random.ts';
import { readPreferences } from '../household/preferences.ts';
import { toGivenMerchant } from '../merchants/merchants.ts';
import { draftPurchase, toStatement, type Draft } from './sample/drafts.ts';
import { HABITS, type Role } from './sample/habits.ts';
import { addTransactions, changeTransactions, type NewTransaction } from './writes.ts';

const ROLE_BY_SUBTYPE: Record<string, Role> = { credit_card: 'ownerCard', checking: 'checking' };

/** A purchase or two on a card or a checking account; a small credit on any other. */
function draftNews({ type, subtype, isAsset, businessEntityId }: Account, random: Random): Draft[] {
  const usualRole = ROLE_BY_SUBTYPE[subtype];
  if (usualRole) {
    const role = businessEntityId ? 'business' : usualRole;
    const habits = HABITS.filter(({ paidWith }) => paidWith.includes(role));
    return Array.from({ length: random.int(1, 2) }, () => ({ ...draftPurchase(random, habits), role }));
  }
  const credit = { role: 'savings', cents: random.int(4_00, 40_00), isRecurring: true } as const;
  if (!isAsset) return [{ ...credit, merchant: 'Interest Adjustment', category: 'loan_repayment' }];
  return [{ ...credit, merchant: type === 'brokerage' ? 'Dividend' : 'Savings Interest', category: 'interest' }];
}

/**
 * Stands in for what a data provider brings with a refresh: earlier pending transactions post, and new ones
 * arrive. Gives the number and the sum of the new ones; the balance is the caller's to move.
 */
export async function syncTransactions(scope: Scope, accountId: string) {
  const { db } = scope;
  const account = await requireAccount(scope, accountId);
  const date = scope.today();
  const posted = await db
    .selectFrom('transaction')
    .select('id')
    .where('accountId', '=', accountId)
    .where('pending', '=', true)
    .where('date', '<', date)
    .execute();
  const postedIds = posted.map(({ id }) => id);
  await changeTransactions(scope, postedIds, { pending: false }, 'refresh');

  const random = createRandom(newId());
  const isWanted = account.type !== INVESTMENT_TYPE || (await readPreferences(scope)).investmentTransactionsEnabled;
  const drafts = account.isManual || !isWanted ? [] : draftNews(account, random);
  const categoryIdOf = await readSystemCategoryIds(scope);
  const rows: NewTransaction[] = [];
  for (const draft of drafts) {
    rows.push({
      id: newId(),
      accountId,
      date,
      cents: draft.cents,
      ...(await toGivenMerchant(scope, draft.merchant)),
      categoryId: categoryIdOf(draft.category),
      statement: toStatement(random, draft),
      isManual: false,
      pending: account.type === 'credit',
      ownerUserId: account.ownerUserId,
      businessEntityId: account.businessEntityId,
    });
  }
  await addTransactions(scope, rows, 'refresh');
  return {
    count: drafts.length,
    cents: sumBy(drafts, ({ cents }) => cents),
    postedCount: postedIds.length,
  };
}

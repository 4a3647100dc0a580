import { loadAccount } from '../accounts/accounts.ts';
import { typeColumns } from '../accounts/accountTypes.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import type { StatementRowInput } from '../generated/resolvers.ts';
import { recognizeMerchant } from '../merchants/merchants.ts';
import { isTrade } from '../transactions/kinds.ts';
import { createSorter, findLargestPurchases, nameOf } from '../transactions/sorting.ts';
import { createLookUps, NO_CHOICES } from './choices.ts';
import { previewMeanings } from './meanings.ts';

const MAX_ROWS = 20;

export interface PreviewedRow {
  merchantName: string;
  categoryId: string;
  isChosen: boolean;
}

/** What some rows of a file will be called, and how they will be sorted, before any of it is there. */
export async function previewRows(scope: Scope, rows: readonly StatementRowInput[]): Promise<PreviewedRow[]> {
  const { categoryIdOf, isCategory } = await createLookUps(scope, NO_CHOICES);
  const idOf = await readSystemCategoryIds(scope);
  const entries = rows.slice(0, MAX_ROWS).map(({ amount, ...row }) => ({ ...row, cents: toCents(amount) }));
  const alike = await previewMeanings(scope, entries);
  const sort = createSorter(findLargestPurchases(entries), alike)(scope, idOf, isCategory);
  const previewed: PreviewedRow[] = [];
  for (const entry of entries) {
    const name = nameOf(entry, entry.isOwn);
    const merchant = await recognizeMerchant(scope, name);
    const account = (await loadAccount(scope, entry.accountId)) ?? typeColumns(entry.accountType, undefined);
    const isMoved = entry.isTransfer || isTrade(entry, account);
    const namedId = isMoved ? idOf('transfer') : categoryIdOf(entry);
    const sorted =
      namedId && (isMoved || entry.isHistory)
        ? { categoryId: namedId, isChosen: false }
        : await sort({ entry, account, merchantId: merchant?.id ?? '', namedId });
    previewed.push({ merchantName: merchant?.name ?? name, ...sorted });
  }
  return previewed;
}

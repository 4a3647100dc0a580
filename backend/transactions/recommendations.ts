import { toNameKey } from '../../common/rules/names.ts';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { containsText } from '../frame/search.ts';
import { loadMerchant, recognizeMerchant } from '../merchants/merchants.ts';
import { selectListed } from './filters.ts';
import { toMerchantWords } from './statements.ts';
import { loadTransaction, type Transaction } from './transactions.ts';

const MAX_CATEGORIES = 3;
const MAX_MERCHANTS = 5;

type Column = 'categoryId' | 'merchantId';
type Query = ReturnType<typeof selectListed>;

const selectOthers = (scope: Scope, { id }: Transaction) => selectListed(scope).where('id', '!=', id);

const mostUsed = (query: Query, column: Column) =>
  query
    .select((eb) => [eb.ref(column).as('id'), eb.fn.countAll<number>().as('count')])
    .groupBy(column)
    .orderBy('count', 'desc')
    .orderBy(column)
    .execute();

/** What the household chose for other transactions whose statement names the same place. */
function mostUsedForStatement(scope: Scope, transaction: Transaction, column: Column) {
  const words = toMerchantWords(transaction.statement ?? '');
  return words ? mostUsed(selectOthers(scope, transaction).where(containsText('statement', words)), column) : [];
}

/** The categories most often given at the same merchant or, for a new merchant, to the same statement. */
export async function recommendCategories(scope: Scope, transactionId: string) {
  const transaction = await loadTransaction(scope, transactionId);
  if (!transaction) return [];
  const categories = (await listCategories(scope)).filter(
    ({ isDisabled, systemCategory }) => !isDisabled && systemCategory !== 'uncategorized',
  );
  const atMerchant = selectOthers(scope, transaction).where('merchantId', '=', transaction.merchantId);
  const used = await mostUsed(atMerchant, 'categoryId');
  return (used.length > 0 ? used : await mostUsedForStatement(scope, transaction, 'categoryId'))
    .flatMap(({ id, count }) => {
      const category = categories.find((candidate) => candidate.id === id);
      return category ? [{ category, occurrences: count }] : [];
    })
    .slice(0, MAX_CATEGORIES);
}

/** The merchants that the same statement went to before, then the name that the statement itself suggests. */
export async function recommendMerchants(scope: Scope, transactionId: string) {
  const transaction = await loadTransaction(scope, transactionId);
  if (!transaction) return [];
  const recommendations = [];
  for (const { id, count } of (await mostUsedForStatement(scope, transaction, 'merchantId')).slice(0, MAX_MERCHANTS)) {
    const merchant = await loadMerchant(scope, id);
    if (merchant) recommendations.push({ name: merchant.name, source: 'history', transactionCount: count });
  }
  const words = toNameKey(toMerchantWords(transaction.statement ?? ''));
  if (!words) return recommendations;
  // A name that leads to a merchant is no new one, even if that is called otherwise by now.
  const known = await recognizeMerchant(scope, words);
  const name = known?.name ?? words.replace(/(?<=^| )\p{L}/gu, (letter) => letter.toUpperCase());
  const isNew = !recommendations.some((other) => toNameKey(other.name) === toNameKey(name));
  return isNew ? [...recommendations, { name, source: 'statement', transactionCount: 0 }] : recommendations;
}

import { HIDDEN_FROM_REPORTS, SAVED_FILTER_KEYS } from '../../common/rules/savedFilters.ts';
import { loadAccount } from '../accounts/accounts.ts';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import { loadCategory, loadCategoryGroup } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { containsText } from '../frame/search.ts';
import type { ReportViewOutput, TransactionFilterInput, TransactionFilterSet } from '../generated/resolvers.ts';
import { loadUser } from '../household/members.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { loadGoal } from '../savingsGoals/goals.ts';
import { listTags } from '../tags/tags.ts';

const NO_VIEW: Required<Omit<ReportViewOutput, '__typename'>> = {
  analysisScope: null,
  chartCalculation: null,
  chartDensity: null,
  chartLayout: null,
  chartType: null,
  dimensions: null,
  timeframe: null,
};

/** What a saved filter says in the same words as the API's `TransactionFilterSet`. */
const PLAIN_KEYS: (keyof TransactionFilterInput & keyof TransactionFilterSet)[] = [
  ...SAVED_FILTER_KEYS,
  'timeframePeriod',
];

/** The records of a list of ids, without any that are gone. */
async function loadAll<Found>(
  scope: Scope,
  load: (scope: Scope, id: string) => Promise<Found | null>,
  ids?: string[] | null,
) {
  const records = await Promise.all((ids ?? []).map((id) => load(scope, id)));
  return records.filter((record) => record !== null);
}

async function describeFilters(scope: Scope, filters: TransactionFilterInput) {
  const { ownershipSet, businessEntitySet } = filters;
  return {
    ...Object.fromEntries(PLAIN_KEYS.map((key) => [key, filters[key] ?? null])),
    accounts: await loadAll(scope, loadAccount, filters.accounts),
    categories: await loadAll(scope, loadCategory, filters.categories),
    categoryGroups: await loadAll(scope, loadCategoryGroup, filters.categoryGroups),
    merchants: await loadAll(scope, loadMerchant, filters.merchants),
    tags: (await listTags(scope)).filter(({ id }) => filters.tags?.includes(id)),
    ownershipSet: ownershipSet
      ? {
          includeJointlyOwned: ownershipSet.includeJointlyOwned ?? false,
          users: await loadAll(scope, loadUser, ownershipSet.userIds),
        }
      : null,
    businessEntitySet: businessEntitySet
      ? {
          includeUnassigned: businessEntitySet.includeUnassigned ?? false,
          businessEntities: await loadAll(scope, loadBusinessEntity, businessEntitySet.businessEntityIds),
        }
      : null,
    needsReviewByUser: await loadUser(scope, filters.needsReviewByUser),
    hiddenFromReports: HIDDEN_FROM_REPORTS[filters.transactionVisibility ?? 'non_hidden_transactions_only'],
    searchQuery: filters.search ?? null,
    savingsGoals: await loadAll(scope, loadGoal, filters.savingsGoals),
    // No saved report names one.
    goals: null,
    uploadedStatement: null,
  };
}

export async function listSavedReports(scope: Scope) {
  const reports = await scope.db.selectFrom('savedReport').selectAll().orderBy('id').execute();
  return Promise.all(
    reports.map(async ({ id, name, view, filters }) => ({
      id,
      displayName: name,
      reportView: { ...NO_VIEW, ...(JSON.parse(view) as ReportViewOutput) },
      transactionFilterSet: await describeFilters(scope, JSON.parse(filters) as TransactionFilterInput),
    })),
  );
}

const selectNaming = ({ db }: Scope, id: string) =>
  db
    .selectFrom('savedReport')
    .select(['id', 'filters'])
    .where(containsText('filters', JSON.stringify(id)));

/** Keeps the saved filters to records that exist. No two records share an id, whatever they are. */
const inFilters: References = {
  count: async (scope, id) => (await selectNaming(scope, id).execute()).length,
  async move(scope, goneId, successorId) {
    for (const { id, filters } of await selectNaming(scope, goneId).execute()) {
      const moved: unknown = JSON.parse(filters, (_key, value: unknown) => {
        if (value === goneId) return successorId;
        // What the line above leaves out of a list is a hole in it, which a spread set would keep.
        return Array.isArray(value) ? [...new Set(value.filter(() => true))] : value;
      });
      await scope.db
        .updateTable('savedReport')
        .set({ filters: JSON.stringify(moved) })
        .where('id', '=', id)
        .execute();
    }
  },
};

export const references = {
  account: inFilters,
  businessEntity: inFilters,
  category: inFilters,
  categoryGroup: inFilters,
  merchant: inFilters,
  savingsGoal: inFilters,
  tag: inFilters,
  user: inFilters,
};

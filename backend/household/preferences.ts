import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { BudgetSystem } from '../generated/resolvers.ts';
import { readHousehold } from './members.ts';

const DEFAULTS = {
  newTransactionsNeedReview: false,
  uncategorizedTransactionsNeedReview: true,
  pendingTransactionsCanBeEdited: false,
  accountGroupOrder: [] as string[],
  aiAssistantEnabled: true,
  llmEnrichmentEnabled: false,
  investmentTransactionsEnabled: true,
  budgetSystem: 'groups_and_categories' as BudgetSystem,
  budgetApplyToFutureMonthsDefault: true,
  hiddenTransactionsBetaEnabled: true,
  aggDataSharingEnabled: false,
  aiModelTrainingOnUserDataEnabled: false,
  excludeBusinessFromBudget: false,
  continuousFinancialMonitoringEnabled: false,
  eligibleForFinancialInsights: false,
  dashboardConfig: null as object | null,
};

export type Preferences = typeof DEFAULTS;

export const toPreferences = ({ id, preferences }: Row<'household'>) => ({ ...DEFAULTS, ...preferences, id });

/** The household's preferences, as the schema's `HouseholdPreferences`. */
export const readPreferences = async (scope: Scope) => toPreferences(await readHousehold(scope));

/** Refuses what the household has switched off for all of its members. */
export async function requireAiFeatures(scope: Scope) {
  if (!(await readPreferences(scope)).aiAssistantEnabled) {
    throw new Refusal('AI features are switched off for your household.');
  }
}

/** Stores the given preferences; null takes one back to its default. */
export async function updatePreferences(
  scope: Scope,
  changes: { [Name in keyof Preferences]?: Preferences[Name] | null },
) {
  const { preferences } = await readHousehold(scope);
  await scope.db
    .updateTable('household')
    .set({ preferences: mergeStored(preferences, changes) })
    .execute();
  return readPreferences(scope);
}

/** The JSON text of stored values after a change: absent keeps a value, null removes it. */
export function mergeStored(stored: Record<string, unknown>, changes: Record<string, unknown>) {
  const given = Object.entries(changes).filter(([, value]) => value !== undefined);
  const merged = Object.entries({ ...stored, ...Object.fromEntries(given) });
  return JSON.stringify(Object.fromEntries(merged.filter(([, value]) => value !== null)));
}

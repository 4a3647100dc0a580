/*
 * Builds the merchant chooser's sections from what has loaded so far, as plain data without any
 * requests. The statement comes first and is always there, followed by recommendations and
 * household merchants when they have something to show. A name offered elsewhere is left out of
 * the recommendations.
 */
import type { Maybe } from '@common/lib/guards';

export type MerchantRow = {
  key: string;
  name: string;
  /** Null draws the placeholder; a row without the key has no logo at all. */
  logoUrl?: string | null;
  transactionCount?: number;
  isHouseholdMerchant?: boolean;
  loading?: boolean;
  disabled?: boolean;
};

export type MerchantSection = { key: string; name: string; data: MerchantRow[] };

type Facts = {
  search: string;
  currentName: Maybe<string>;
  statement: Maybe<string>;
  isStatementLoading: boolean;
  recommendations: readonly { name: string }[];
  areRecommendationsLoading: boolean;
  merchants: readonly { id: string; name: string; logoUrl?: string | null; transactionCount: number }[];
  areMerchantsLoading: boolean;
};

const LOADING_ROW: MerchantRow = { key: 'loading', name: '', loading: true };

function getStatementRow({ statement, currentName, isStatementLoading }: Facts): MerchantRow {
  if (isStatementLoading) return LOADING_ROW;
  // A missing statement shows as "--" and can't be chosen; nor can one that is already the
  // merchant's name.
  return { key: 'statement', name: statement || '--', disabled: !statement || statement === currentName };
}

/** Only the names that the screen doesn't offer elsewhere. */
function getRecommendedRows(facts: Facts): MerchantRow[] {
  if (facts.areRecommendationsLoading) return [LOADING_ROW];
  // Comes after the loading check, so the loading row shows even during a search.
  if (facts.search) return [];
  // With "Wren" as current name, "WREN 042" as statement and "Bulk Barrel" in the household, only
  // "Little Wren" is left of those four. The comparison is exact, including case.
  const offered = new Set([facts.currentName, facts.statement, ...facts.merchants.map(({ name }) => name)]);
  return facts.recommendations
    .filter(({ name }) => !offered.has(name))
    .map(({ name }) => ({ key: name, name, logoUrl: null }));
}

export function getMerchantSections(facts: Facts): MerchantSection[] {
  const recommended = getRecommendedRows(facts);
  // Merchants without a name are dropped. A missing logo becomes null, so that the placeholder is
  // drawn.
  const household = facts.merchants
    .filter(({ name }) => name)
    .map(({ id, name, logoUrl = null, transactionCount }) => ({
      key: id,
      name,
      logoUrl,
      transactionCount,
      isHouseholdMerchant: true,
    }));

  const sections = [{ key: 'statement', name: 'Original statement', data: [getStatementRow(facts)] }];
  if (recommended.length > 0) sections.push({ key: 'recommended', name: 'Recommended merchants', data: recommended });
  // A search keeps this heading even when no merchant matches.
  if (household.length > 0 || facts.areMerchantsLoading || facts.search) {
    sections.push({ key: 'household', name: 'Your merchants', data: household });
  }
  return sections;
}

/*
 * Turns a selected row of the profit and loss table into a string id and back, and into filters
 * for the quick view. The id names the owner, the kind of row and the target, so one string is
 * enough to find the row again. The lists of one owner read it through the scoped getter, which
 * answers null for a selection that belongs to someone else.
 */
import type { QuickViewFilters } from '../filters/useReportsQuickFilter';
import type { CashFlowGroupMode } from '../saved/viewState';

/**
 * Serves as both the type and the runtime check in the parser, so a new kind is added here once.
 */
const SELECTION_TYPES = ['category', 'categoryGroup'] as const;

type SelectionType = (typeof SELECTION_TYPES)[number];

/** A row of the table. The household has no id. */
export interface ProfitLossSelection {
  businessEntityId: string | null;
  targetId: string;
  selectionType: SelectionType;
}

export const getProfitLossSelectionType = (groupMode: CashFlowGroupMode): SelectionType =>
  groupMode === 'group' ? 'categoryGroup' : 'category';

/** "profit-loss:household:category:17", "profit-loss:business-entity:42:categoryGroup:9" */
export const getProfitLossSelectionId = ({ businessEntityId, targetId, selectionType }: ProfitLossSelection) =>
  ['profit-loss', businessEntityId ? `business-entity:${businessEntityId}` : 'household', selectionType, targetId].join(
    ':',
  );

/**
 * No part may contain a colon, or the id can't be split again. Only the business form captures an
 * owner.
 */
const SELECTION_ID = /^profit-loss:(?:household|business-entity:([^:]+)):([^:]+):([^:]*)$/;

export function parseProfitLossSelectionId(selectionId?: string | null): ProfitLossSelection | undefined {
  // When nothing matches, the empty array leaves type undefined, so no kind is found and the
  // result is undefined.
  const [, businessEntityId = null, type, targetId = ''] = SELECTION_ID.exec(selectionId ?? '') ?? [];
  const selectionType = SELECTION_TYPES.find((known) => known === type);
  return selectionType && { businessEntityId, targetId, selectionType };
}

/** The part of a selection that the lists of one owner have to mark. */
export function getScopedProfitLossSelection(selectionId: string | null | undefined, businessEntityId: string | null) {
  const selection = parseProfitLossSelectionId(selectionId);
  // An id that can't be parsed gives undefined here, which differs from null, so it doesn't pass
  // for a household selection.
  if (selection?.businessEntityId !== businessEntityId) return null;
  return { id: selection.targetId, type: selection.selectionType };
}

export type ScopedSelection = ReturnType<typeof getScopedProfitLossSelection>;

/**
 * The household is expressed as no business ids plus the unassigned entries, and a business as its
 * own id without them.
 */
export const buildProfitLossQuickViewFilters = ({
  businessEntityId,
  targetId,
  selectionType,
}: ProfitLossSelection): QuickViewFilters => ({
  [selectionType === 'categoryGroup' ? 'categoryGroups' : 'categories']: [targetId],
  businessEntitySet: businessEntityId
    ? { businessEntityIds: [businessEntityId], includeUnassigned: false }
    : { businessEntityIds: [], includeUnassigned: true },
});

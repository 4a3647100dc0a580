/*
 * Sorts the rows of a business report by owner into the breakdowns that the business Sankey takes.
 * Rows become one entry per category, and in group mode a second pass merges each owner's entries
 * into one per category group.
 */
import { groupBy } from 'es-toolkit';
import type { BusinessEntityBreakdown } from '@common/lib/sankey/businessEntitySankey';
import { sumCurrencyAmounts } from '@common/lib/money';
import type { CashFlowGroupMode } from '../saved/viewState';
import type { BusinessReport } from '../useBusinessReport';

function sumByGroup(breakdowns: readonly BusinessEntityBreakdown[]): BusinessEntityBreakdown[] {
  return Object.values(groupBy(breakdowns, ({ category }) => category?.group.id ?? '')).flatMap((members) => {
    const group = members[0]?.category?.group;
    // Entries without a category share one key and are dropped here together.
    if (!group) return [];
    const amount = sumCurrencyAmounts(members.map((member) => member.amount));
    return { categoryGroup: group, amount };
  });
}

/** What each business brought and cost, by its id, and the household under null. */
export function buildBusinessEntityBreakdowns(rows: BusinessReport['reports'], groupMode: CashFlowGroupMode) {
  const byOwner = new Map<string | null, BusinessEntityBreakdown[]>();
  // Renamed to keys, as groupBy is also the name of the imported function.
  for (const { groupBy: keys, summary } of rows) {
    const { category, businessEntity } = keys;
    if (!category) continue;
    const owner = businessEntity?.id ?? null;
    // Rows with a zero sum are kept.
    byOwner.set(owner, [...(byOwner.get(owner) ?? []), { category, amount: summary.sum }]);
  }
  if (groupMode !== 'group') return byOwner;
  // Groups are summed within each owner, so one group used by two businesses stays two entries.
  return new Map([...byOwner].map(([owner, breakdowns]) => [owner, sumByGroup(breakdowns)]));
}

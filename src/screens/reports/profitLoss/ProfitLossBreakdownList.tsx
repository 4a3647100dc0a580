/*
 * Draws the rows of one income or expense, either as a flat list or, in the mode 'both', as
 * foldable groups with their categories inside. The parent owns the expansion and the selection;
 * this list only reads them and reports presses.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import type { CashFlowGroupMode } from '../saved/viewState';
import { getCategoryGroupExpansionKey, type ProfitLossExpansion } from './expansion';
import type { ProfitLossBreakdownItem, ProfitLossGroup } from './profitLossData';
import { CategoryRow, Section } from './rows';
import { getProfitLossSelectionType, type ScopedSelection } from './selection';

type Props = {
  /**
   * Drawn in each mode except 'both', which reads groupedBreakdown instead.
   */
  breakdown: readonly ProfitLossBreakdownItem[];
  groupedBreakdown: readonly ProfitLossGroup[];
  groupMode: CashFlowGroupMode;
  level: number;
  /** The name under which its groups are kept open. */
  groupScope: string;
  expansion: ProfitLossExpansion;
  /** Called with the id of a category, or of a group where only groups are shown. */
  onCategoryDrilldown?: (targetId: string) => void;
  /**
   * Already narrowed to the household or to one business, so comparing the id of a row is enough.
   */
  selection: ScopedSelection;
};

/** What one income or expense is made of. */
export function ProfitLossBreakdownList({
  breakdown,
  groupedBreakdown,
  groupMode,
  level,
  groupScope,
  expansion: { expanded, toggleCategoryGroup },
  onCategoryDrilldown,
  selection,
}: Props) {
  // The type has to fit the current mode, so an id that was selected as another type marks no row
  // here.
  const selectedId = selection?.type === getProfitLossSelectionType(groupMode) ? selection.id : undefined;
  // The last row is determined within the given items, so in the mode 'both' each group has a last
  // row of its own.
  const renderRows = (items: readonly ProfitLossBreakdownItem[], rowLevel: number) =>
    items.map((item, index) => (
      <CategoryRow
        key={item.id}
        category={item}
        level={rowLevel}
        onPress={onCategoryDrilldown}
        isSelected={item.id === selectedId}
        isLast={index === items.length - 1}
      />
    ));

  if (groupMode !== 'both') return renderRows(breakdown, level);
  return groupedBreakdown.map(({ id, name, amount, type, categories }) => {
    // The key joins the scope and the group, because the same group can appear under the household
    // and under several businesses. In this mode a press on a group folds it, and only its
    // categories drill down.
    const key = getCategoryGroupExpansionKey(groupScope, id);
    return (
      <Section
        key={id}
        isCompact
        label={name}
        amount={amount}
        isExpense={type !== CategoryGroupType.INCOME}
        level={level}
        isExpanded={expanded.categoryGroups[key] ?? false}
        onToggle={() => toggleCategoryGroup(key)}
      >
        {renderRows(categories, level + 1)}
      </Section>
    );
  });
}

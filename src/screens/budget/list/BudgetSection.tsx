/*
 * Draws one section of the budget as a card: an optional title, a header with the section's
 * amount, and a body of rows that folds. The active column and the collapsed ids live in the
 * store, so a toggle here reaches whatever else reads them, while the choice to show unbudgeted
 * rows belongs to the parent and comes in as a prop. Presses on the header go through
 * useOpenBudgetItem, which is bound to the month of the section.
 */
import type { DateTime } from 'luxon';
import { View } from 'react-native';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { useDispatch, useSelector } from '@/state/hooks';
import { getBudgetListActiveColumn, getCollapsedBudgetGroups } from '@/state/persistentUi/selectors';
import { toggleBudgetListActiveColumn, toggleCollapsedBudgetGroup } from '@/state/persistentUi/slice';
import { DEBT_PAYDOWN_SECTION_TYPE, SAVINGS_PLAN_SECTION_TYPE } from '@common/constants/budget';
import { GOALS } from '@common/copy/earlierGoals';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { BudgetVariability } from '@common/generated/graphql';
import { getAvailableDisplayAmount } from '@common/lib/budget/amounts';
import type { DisplayBudgetGroup, DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { isDateWithinRolloverPeriod } from '@common/lib/budget/rollover';
import { parseISODate } from '@common/lib/dates';
import { BudgetAvailableFlexAmount } from '../amounts/BudgetAvailableFlexAmount';
import { BudgetGroupHeader } from '../components/BudgetGroupHeader';
import { BudgetSectionTitle } from '../components/BudgetSectionTitle';
import { CollapseCategoriesFooter } from '../components/CollapseCategoriesFooter';
import { BudgetRow } from './BudgetRow';
import { EmptyContributions } from './EmptyContributions';
import { useOpenBudgetItem } from './useOpenBudgetItem';

type Props = {
  section: DisplayBudgetGroup;
  /** The first day of the month. */
  month: string;
  /**
   * Allows rows to fold away under a group that is budgeted as a whole.
   */
  isFlexBudgeting: boolean;
  isSavingsGoalsEnabled: boolean;
  /**
   * Owned by the parent. The toggle below hands back the section's id, so one callback can serve
   * several sections.
   */
  showsUnbudgeted: boolean;
  onToggleUnbudgeted: (sectionId: string) => void;
};

/**
 * Derives the flags that steer the header and the body. Any one of three signs is enough for a
 * rollover: a period that covers the date, a rollover type, or an amount other than zero. With no
 * period and no type, a rollover of -20 counts and one of 0 doesn't.
 */
function getSectionState(section: DisplayBudgetGroup, date: DateTime) {
  const { rolloverPeriod, budgetedAmounts, type } = section;
  // The flexible bucket is known by its id, not its type, and counts as having its own budget even
  // without group-level budgeting.
  const isFlexibleBucket = section.id === BudgetVariability.FLEXIBLE;
  return {
    isFlexibleBucket,
    hasOwnBudget: isFlexibleBucket || !!section.groupLevelBudgetingEnabled,
    isContributions: type === SAVINGS_PLAN_SECTION_TYPE || type === DEBT_PAYDOWN_SECTION_TYPE,
    hasRollover:
      (!!rolloverPeriod && isDateWithinRolloverPeriod(date, rolloverPeriod)) ||
      !!budgetedAmounts.rolloverType ||
      !!budgetedAmounts.rollover,
  };
}

/** A category group, a bucket, the goals or the debts, with its rows. A saved amount draws only what it changed. */
export const BudgetSection = deepMemo(function BudgetSection(props: Props) {
  const { section, month, isFlexBudgeting, isSavingsGoalsEnabled, showsUnbudgeted } = props;
  const { id, name, type, budgetedAmounts, budgetedCategories, unbudgetedCategories, groupLevelBudgetingEnabled } =
    section;
  // The month comes in as a string, which deepMemo can compare by value. The DateTime made from it
  // is new on each render.
  const date = parseISODate(month);
  const dispatch = useDispatch();
  const activeColumn = useSelector(getBudgetListActiveColumn);
  // One map answers three questions: the section's id folds the body of the card, an item's id
  // tells its row that it is collapsed, and an item's groupId hides the row under flex budgeting.
  const collapsed = useSelector(getCollapsedBudgetGroups);
  const { openGroup, editAmount, moveMoney } = useOpenBudgetItem(date);
  const { isFlexibleBucket, hasOwnBudget, isContributions, hasRollover } = getSectionState(section, date);

  const isActual = activeColumn === 'actual';
  const isCollapsed = !!collapsed[id];
  const toggleColumn = () => dispatch(toggleBudgetListActiveColumn());
  const goalsTooltip = (isSavingsGoalsEnabled ? SAVINGS_GOALS : GOALS).CONTRIBUTIONS_TOOLTIP;

  // Nothing hides the categories of a group that is budgeted as a whole: none of them has a budget of its own.
  const shownItems =
    showsUnbudgeted || groupLevelBudgetingEnabled
      ? [...budgetedCategories, ...unbudgetedCategories]
      : budgetedCategories;
  // Hides a category whose group is budgeted as a whole and collapsed. If group G is collapsed,
  // its items of type 'category' drop out, while the 'category_group' item has another type and
  // stays visible.
  const isFolded = (item: DisplayBudgetItem) =>
    isFlexBudgeting && !!item.groupLevelBudgetingEnabled && item.itemType === 'category' && !!collapsed[item.groupId];
  // The footer is there only when it has something to toggle. With 3 budgeted and 2 unbudgeted
  // categories, 3 rows show and the footer counts 2; opening it gives 5 rows. A group budgeted as
  // a whole shows all 5 from the start and gets no footer.
  const hasUnbudgeted = unbudgetedCategories.length > 0 && !groupLevelBudgetingEnabled;

  // A header handler left undefined marks what can't be opened or edited here. The remaining
  // amount has a handler in each section, because moveMoney itself ignores types that aren't
  // category group types. The placeholder for contributions counts both lists, so it stays away
  // when a section has only unbudgeted items, even while those are hidden. Row keys join type and
  // id, so that items of different types may share an id.
  return (
    <View className="mx-gutter mb-sm">
      {section.sectionTitle && (
        <BudgetSectionTitle
          title={section.sectionTitle}
          tooltip={section.isGoalsSection ? goalsTooltip : undefined}
          isActual={isActual}
          onToggleRemainingActual={toggleColumn}
        />
      )}
      <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
        <BudgetGroupHeader
          id={id}
          name={name}
          sectionType={type}
          budgetedAmounts={budgetedAmounts}
          amount={isActual ? (budgetedAmounts.actual ?? 0) : getAvailableDisplayAmount(budgetedAmounts.available, type)}
          activeColumn={activeColumn}
          isGroupCollapsed={isCollapsed}
          isRolloverEnabledForGroup={hasRollover}
          isSavingsGoalsEnabled={isSavingsGoalsEnabled}
          showPill={!isActual && hasOwnBudget && !isContributions}
          hideProgressBar={!isFlexibleBucket}
          onCollapseToggle={() => dispatch(toggleCollapsedBudgetGroup(id))}
          onPress={section.isSectionEditable ? () => openGroup(id) : undefined}
          onPressBudgetAmount={
            hasOwnBudget ? () => editAmount({ id, name, type, isGroup: true, amounts: budgetedAmounts }) : undefined
          }
          onPressRemainingAmount={() => moveMoney({ id, type, isGroup: true })}
          onLongPressAmount={toggleColumn}
        />
        <ExpandableView expanded={!isCollapsed}>
          {isFlexibleBucket && budgetedCategories.length > 0 && (
            <BudgetAvailableFlexAmount
              date={date}
              flexBudget={budgetedAmounts.budgeted ?? 0}
              flexCategories={budgetedCategories}
            />
          )}
          {shownItems
            .filter((item) => !isFolded(item))
            .map((item) => (
              <BudgetRow
                key={`${item.itemType}:${item.id}`}
                item={item}
                month={month}
                activeColumn={activeColumn}
                isFlexBudgeting={isFlexBudgeting}
                isCollapsed={!!collapsed[item.id]}
                showDivider
              />
            ))}
          {isContributions && budgetedCategories.length + unbudgetedCategories.length === 0 && (
            <EmptyContributions isGoals={!!section.isGoalsSection} isSavingsGoalsEnabled={isSavingsGoalsEnabled} />
          )}
          {hasUnbudgeted && (
            <CollapseCategoriesFooter
              name={name}
              unbudgetedCount={unbudgetedCategories.length}
              unbudgetedAmounts={section.unbudgetedAmounts}
              categoryType={type}
              isExpanded={showsUnbudgeted}
              isFlexBudgeting={isFlexBudgeting}
              activeColumn={activeColumn}
              onToggleExpanded={() => props.onToggleUnbudgeted(id)}
            />
          )}
        </ExpandableView>
      </View>
    </View>
  );
});

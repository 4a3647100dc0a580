/*
 * Draws a business within the profit and loss: a net income section that holds one section for
 * gross income and one for expenses, each filled by the same breakdown. That breakdown picks the
 * lists of its side and adds the id of the business and the side to each drilldown. It is
 * exported, with the logos, because the business-only view puts the same breakdown under headings
 * of its own.
 */
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import { BUSINESS_ENTITY_LOGO_SIZES } from '@/screens/businessEntities/shared/constants';
import type { CashFlowType } from '../breakdown';
import type { CashFlowGroupMode } from '../saved/viewState';
import { getBusinessEntityGroupScope, type ProfitLossExpansion } from './expansion';
import { ProfitLossBreakdownList } from './ProfitLossBreakdownList';
import type { ProfitLossBusinessEntity } from './profitLossData';
import { Section } from './rows';
import type { ScopedSelection } from './selection';

/**
 * Shared by both marks below, so the household and the businesses line up in one column.
 */
const { logo, icon } = BUSINESS_ENTITY_LOGO_SIZES.small;

export const EntityLogo = ({ logoUrl, color }: Pick<ProfitLossBusinessEntity, 'logoUrl' | 'color'>) => (
  <BusinessEntityLogo logoUrl={logoUrl} color={color} size={logo} iconSize={icon} borderRadius={4} />
);

/**
 * Passes an icon name and no logo, so the household has a mark of the same size and corners as a
 * business.
 */
export const HouseholdIconChip = () => (
  <BusinessEntityLogo emptyStateIconName="home-filled" size={logo} iconSize={icon} borderRadius={4} />
);

export type BusinessEntityProps = {
  businessEntity: ProfitLossBusinessEntity;
  groupMode: CashFlowGroupMode;
  expansion: ProfitLossExpansion;
  /**
   * A null businessEntityId means the household; the components here pass the id of their
   * business.
   */
  onCategoryDrilldown?: (targetId: string, businessEntityId: string | null, sectionType: CashFlowType) => void;
  /**
   * Covers this business alone; the caller narrows it down from the selection of the whole report.
   */
  selection: ScopedSelection;
};

/** The income or the expenses of one business, category by category. */
export function BusinessEntityBreakdown({
  businessEntity,
  sectionType,
  onCategoryDrilldown,
  ...props
}: BusinessEntityProps & { sectionType: CashFlowType; level: number }) {
  // Both forms of each side are passed on, since the list itself decides by groupMode which one it
  // draws. The side is also part of the group scope, so opening a group under income leaves the
  // one under expenses as it is.
  const { id, incomeBreakdown, incomeGroupedBreakdown, expenseBreakdown, expenseGroupedBreakdown } = businessEntity;
  const isIncome = sectionType === 'income';
  return (
    <ProfitLossBreakdownList
      {...props}
      breakdown={isIncome ? incomeBreakdown : expenseBreakdown}
      groupedBreakdown={isIncome ? incomeGroupedBreakdown : expenseGroupedBreakdown}
      groupScope={getBusinessEntityGroupScope(id, sectionType)}
      onCategoryDrilldown={onCategoryDrilldown && ((targetId) => onCategoryDrilldown(targetId, id, sectionType))}
    />
  );
}

/** One business among the household's income: what it made, what it spent, and the difference. */
export function ProfitLossBusinessEntitySection(props: BusinessEntityProps) {
  // Three separate states, each looked up by the id of the business. Closing the net income
  // section therefore doesn't change whether the sections inside it are open.
  const { expanded, toggleBusinessEntityExpanded, toggleBusinessEntityIncome, toggleBusinessEntityExpenses } =
    props.expansion;
  const { id, name, logoUrl, color, netIncome, grossIncome, expenses } = props.businessEntity;

  // Without an entry in the state, the net income and the expenses are open and the gross income
  // is closed. The levels go one step deeper each time: 1 for the business, 2 for its two sides
  // and 3 for the rows, which leaves 4 for categories inside a group.
  return (
    <Section
      label={`${name} net income`}
      amount={netIncome}
      icon={<EntityLogo logoUrl={logoUrl} color={color} />}
      level={1}
      isExpanded={expanded.businessEntities[id] ?? true}
      onToggle={() => toggleBusinessEntityExpanded(id)}
    >
      <Section
        label="Gross income"
        amount={grossIncome}
        level={2}
        isExpanded={expanded.businessEntityIncome[id] ?? false}
        onToggle={() => toggleBusinessEntityIncome(id)}
      >
        <BusinessEntityBreakdown {...props} sectionType="income" level={3} />
      </Section>
      <Section
        isExpense
        label="Business expenses"
        amount={expenses}
        level={2}
        isExpanded={expanded.businessEntityExpenses[id] ?? true}
        onToggle={() => toggleBusinessEntityExpenses(id)}
      >
        <BusinessEntityBreakdown {...props} sectionType="expense" level={3} />
      </Section>
    </Section>
  );
}

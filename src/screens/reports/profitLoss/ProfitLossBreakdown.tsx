/*
 * Lays out the profit and loss as total income, expenses and net cash flow, each side with its
 * rows beneath. There are two layouts. With a household, its income comes first, each business
 * follows as a net income section within the total income, and the expenses section holds the
 * household's alone. In a business-only view, both sides list the businesses instead. One
 * expansion state is created here and passed down to all sections, and the one selected id is
 * narrowed for each household or business list before it reaches the rows.
 */
import { View } from 'react-native';
import { useChartContext } from '@/components/charts/ChartContext';
import type { CashFlowType } from '../breakdown';
import type { CashFlowGroupMode } from '../saved/viewState';
import { HOUSEHOLD_EXPENSE_GROUP_SCOPE, HOUSEHOLD_INCOME_GROUP_SCOPE, useProfitLossTableExpansion } from './expansion';
import {
  BusinessEntityBreakdown,
  EntityLogo,
  HouseholdIconChip,
  ProfitLossBusinessEntitySection,
  type BusinessEntityProps,
} from './ProfitLossBusinessEntitySection';
import { ProfitLossBreakdownList } from './ProfitLossBreakdownList';
import type { ProfitLossData } from './profitLossData';
import { NetCashFlowRow, Section } from './rows';
import { getScopedProfitLossSelection } from './selection';

type Props = {
  data: ProfitLossData;
  groupMode: CashFlowGroupMode;
  /**
   * Gets the id of the target, the id of the business or null for the household, and the side.
   * Without it, the rows get no press handler.
   */
  onCategoryDrilldown?: BusinessEntityProps['onCategoryDrilldown'];
  /**
   * The id of the selection in the whole report; each list gets only the part that concerns its
   * own business or the household.
   */
  selectedNodeId?: string | null;
};

/** One side of a report that holds businesses alone: a single one needs no heading of its own. */
function BusinessOnlySide({
  data,
  sectionType,
  selectedNodeId,
  ...props
}: Props & Pick<BusinessEntityProps, 'expansion'> & { sectionType: CashFlowType }) {
  const isIncome = sectionType === 'income';
  // Income and expenses of a business are folded separately, each under the id of the business.
  const { expanded, toggleBusinessEntityIncome, toggleBusinessEntityExpenses } = props.expansion;

  return data.businessEntities.map((businessEntity) => {
    const { id, name, logoUrl, color, grossIncome, expenses } = businessEntity;
    // Decides the indentation as well: a single business puts its rows at level 1, directly under
    // the total, while several have their headings at level 1 and their rows at level 2.
    const isOnly = data.businessEntities.length === 1;
    const breakdown = (
      <BusinessEntityBreakdown
        key={id}
        {...props}
        businessEntity={businessEntity}
        sectionType={sectionType}
        level={isOnly ? 1 : 2}
        selection={getScopedProfitLossSelection(selectedNodeId, id)}
      />
    );
    if (isOnly) return breakdown;
    // A business that has no entry in the expansion state starts with its income closed and its
    // expenses open, the same as in ProfitLossBusinessEntitySection. Both read the same state, so
    // the fallbacks have to agree.
    return (
      <Section
        key={id}
        label={name}
        amount={isIncome ? grossIncome : expenses}
        isExpense={!isIncome}
        icon={<EntityLogo logoUrl={logoUrl} color={color} />}
        level={1}
        isExpanded={
          isIncome ? (expanded.businessEntityIncome[id] ?? false) : (expanded.businessEntityExpenses[id] ?? true)
        }
        onToggle={() => (isIncome ? toggleBusinessEntityIncome : toggleBusinessEntityExpenses)(id)}
      >
        {breakdown}
      </Section>
    );
  });
}

/** The profit and loss of the household with its businesses. In a picture, everything is open. */
export function ProfitLossBreakdown(props: Props) {
  const { data, groupMode, onCategoryDrilldown, selectedNodeId } = props;
  const { isPreview } = useChartContext();
  // The preview flag comes from the surrounding chart context and not from a prop, so the same
  // component serves the screen and the shared picture.
  const expansion = useProfitLossTableExpansion({ forceExpanded: isPreview });
  const { expanded, toggleSectionExpanded } = expansion;
  const { household, isBusinessOnlyView } = data;
  // What the income and the expense list of the household have in common. The null stands for the
  // household, where a business would pass its id.
  const householdList = {
    groupMode,
    expansion,
    selection: getScopedProfitLossSelection(selectedNodeId, null),
  };

  // Drilldowns of the household are wrapped to add null and the side, but only if there is a
  // handler; wrapping a missing one would hand the rows a function that fails when pressed. The
  // two lists have different group scopes, so a group that occurs on both sides is opened on each
  // by itself. The expenses section keeps its open state under householdExpenses in both layouts,
  // though its label changes.
  return (
    <View>
      <Section
        label="Total income"
        amount={data.totalIncome}
        level={0}
        isExpanded={expanded.totalIncome}
        onToggle={() => toggleSectionExpanded('totalIncome')}
      >
        {isBusinessOnlyView ? (
          <BusinessOnlySide {...props} expansion={expansion} sectionType="income" />
        ) : (
          <>
            <Section
              label="Household income"
              amount={data.personalIncome}
              icon={<HouseholdIconChip />}
              level={1}
              isExpanded={expanded.householdIncome}
              onToggle={() => toggleSectionExpanded('householdIncome')}
            >
              <ProfitLossBreakdownList
                {...householdList}
                breakdown={household.incomeBreakdown}
                groupedBreakdown={household.incomeGroupedBreakdown}
                level={2}
                groupScope={HOUSEHOLD_INCOME_GROUP_SCOPE}
                onCategoryDrilldown={onCategoryDrilldown && ((id) => onCategoryDrilldown(id, null, 'income'))}
              />
            </Section>
            {data.businessEntities.map((businessEntity) => (
              <ProfitLossBusinessEntitySection
                key={businessEntity.id}
                businessEntity={businessEntity}
                groupMode={groupMode}
                expansion={expansion}
                onCategoryDrilldown={onCategoryDrilldown}
                selection={getScopedProfitLossSelection(selectedNodeId, businessEntity.id)}
              />
            ))}
          </>
        )}
      </Section>
      <Section
        isExpense
        label={isBusinessOnlyView ? 'Business expenses' : 'Household expenses'}
        amount={data.personalExpenses}
        level={0}
        isExpanded={expanded.householdExpenses}
        onToggle={() => toggleSectionExpanded('householdExpenses')}
      >
        {isBusinessOnlyView ? (
          <BusinessOnlySide {...props} expansion={expansion} sectionType="expense" />
        ) : (
          <ProfitLossBreakdownList
            {...householdList}
            breakdown={household.expenseBreakdown}
            groupedBreakdown={household.expenseGroupedBreakdown}
            level={1}
            groupScope={HOUSEHOLD_EXPENSE_GROUP_SCOPE}
            onCategoryDrilldown={onCategoryDrilldown && ((id) => onCategoryDrilldown(id, null, 'expense'))}
          />
        )}
      </Section>
      <NetCashFlowRow amount={data.netCashFlow} />
    </View>
  );
}

/*
 * Turns the income and expenses of a household and its businesses into the nodes and links of one
 * Sankey diagram. The household's income is the hub: profits and the household's own income run
 * into it, while losses, the household's own spending and savings run out of it. The summaries
 * decide which owners are drawn and how large their results are; the breakdowns supply the
 * categories around each owner. One builder per call collects everything and adds up what comes
 * twice, so the order of calls sets the order of the output.
 */
import type { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '../guards';
import { sumCurrencyAmounts } from '../money';
import { BusinessEntitySankeyNodeType as Kind } from './businessEntityNodes';
import { labelWithIcon, type SankeyGroupMode } from './cashFlowSankey';
import { createSankeyBuilder } from './sankeyBuilder';
import { NodeType, SAVINGS_NODE_ID, type SankeyNodeData } from './sankeyData';

type Group = { id: string; name: string; type: CategoryGroupType };

/** What one category, or one group, brought or cost a business or the household. */
export type BusinessEntityBreakdown = {
  /**
   * When this is set, `categoryGroup` is ignored and the group comes from the category itself.
   */
  category?: { id: string; name: string; icon?: Maybe<string>; group: Group };
  categoryGroup?: Group;
  /** Signed: money out is negative. */
  amount: number;
};

/** By the business's id, or null for the household. */
export type BusinessEntityBreakdowns = ReadonlyMap<string | null, readonly BusinessEntityBreakdown[]>;

export type BusinessEntitySummaryEntry = {
  /** Null for the household's own part. */
  businessEntity?: Maybe<{ id: string; name: string; color?: Maybe<string>; logoUrl?: Maybe<string> }>;
  /** Expenses are 0 or less. */
  summary: { sumIncome: number; sumExpense: number; savings: number };
};

/**
 * `id` is the key into the breakdowns, `node` the id of the node that the owner's flows start or
 * end at.
 */
type Owner = { id: string | null; node: string; isLossMaking: boolean };

const HOUSEHOLD_INCOME_NODE_ID = 'household_income';
const HOUSEHOLD: Owner = { id: null, node: HOUSEHOLD_INCOME_NODE_ID, isLossMaking: false };

/** What the household took in, with its businesses' profits. It is at least what their losses need. */
function getHouseholdIncome(summaries: readonly BusinessEntitySummaryEntry[]) {
  const results = summaries.filter(({ businessEntity }) => businessEntity).map(({ summary }) => summary.savings);
  const own = summaries.filter(({ businessEntity }) => !businessEntity).map(({ summary }) => summary.sumIncome);
  const losses = sumCurrencyAmounts(results.filter((result) => result < 0));
  // With losses of 300 and neither profits nor own income, this gives 300, so the node is never
  // smaller than the links that lead from it to the businesses.
  return Math.max(sumCurrencyAmounts([...own, ...results.filter((result) => result > 0)]), -losses);
}

/** The nodes of one breakdown, from the outermost to the one next to its owner. */
function getBreakdownNodes(breakdown: BusinessEntityBreakdown, owner: Owner, groupMode: SankeyGroupMode) {
  const { amount, category } = breakdown;
  const isIncome = amount > 0;
  // Owner and direction are part of each id, so a category that two businesses share, or one with
  // both income and expenses, gets separate nodes instead of one sum. The group key of a node is
  // read back from this form.
  const prefix = `${owner.id === null ? 'household' : owner.node}_${isIncome ? 'income' : 'expense'}`;
  const incomeKind = owner.id === null ? Kind.HouseholdIncomeCategory : Kind.EntityIncomeCategory;
  const expenseKind = owner.id === null ? Kind.HouseholdExpenseCategory : Kind.EntityExpenseCategory;
  const shared = {
    value: Math.abs(amount),
    businessEntityNodeType: isIncome ? incomeKind : expenseKind,
    businessEntityId: owner.id ?? undefined,
    isLossMaking: owner.isLossMaking,
  };
  const makeGroupNode = (group: Group, rawValue: number): SankeyNodeData => ({
    ...shared,
    id: `${prefix}_group_${group.id}`,
    label: group.name,
    rawValue,
    type: NodeType.CategoryGroup,
    categoryGroupType: group.type,
    categoryGroupId: group.id,
  });

  // A breakdown with neither category nor group gives no nodes. Its path is then the owner alone,
  // which makes no link.
  if (!category) return breakdown.categoryGroup ? [makeGroupNode(breakdown.categoryGroup, amount)] : [];
  const leaf: SankeyNodeData = {
    ...shared,
    id: `${prefix}_${category.id}`,
    label: labelWithIcon(category),
    rawValue: amount,
    type: NodeType.Category,
    categoryGroupType: category.group.type,
    categoryId: category.id,
    categoryGroupId: category.group.id,
  };
  // Only "both" adds the group here. In the other modes a category stands alone, and a group
  // without categories comes from a breakdown that has no `category`.
  return groupMode === 'both' ? [leaf, makeGroupNode(category.group, shared.value)] : [leaf];
}

/**
 * The flow through each business and the household. A profit flows into the household's income, which pays for a loss.
 */
export function adaptBusinessEntitySankeyData(
  breakdowns: BusinessEntityBreakdowns,
  summaries: readonly BusinessEntitySummaryEntry[],
  colors: { green: string; red: string; blue: string },
  groupMode: SankeyGroupMode,
) {
  const { addNode, addFlow, build } = createSankeyBuilder();

  function addBreakdowns(owner: Owner) {
    // An owner without breakdowns still keeps its own node. Amounts of exactly 0 pass neither
    // filter below and are dropped.
    const all = breakdowns.get(owner.id) ?? [];
    // Income first: nodes take their colours in this order.
    for (const breakdown of [...all.filter(({ amount }) => amount > 0), ...all.filter(({ amount }) => amount < 0)]) {
      const nodes = getBreakdownNodes(breakdown, owner, groupMode);
      nodes.forEach(addNode);
      const path = [...nodes.map(({ id }) => id), owner.node];
      // The path runs from the category inwards to its owner, which is the direction of income.
      // Expenses need it reversed, and a positive amount, because the builder ignores values of 0
      // or less.
      addFlow(breakdown.amount > 0 ? path : path.toReversed(), Math.abs(breakdown.amount));
    }
  }

  const householdIncome = getHouseholdIncome(summaries);
  // Added once and before all others: the builder keeps the order of first arrival, and a second
  // call with this id would add to its value.
  addNode({
    id: HOUSEHOLD_INCOME_NODE_ID,
    label: 'Household Income',
    value: householdIncome,
    rawValue: householdIncome,
    fixedValue: householdIncome,
    type: NodeType.Generic,
    businessEntityNodeType: Kind.HouseholdIncome,
    color: colors.green,
  });

  for (const { businessEntity, summary } of summaries) {
    if (!businessEntity) continue;
    const { savings, sumIncome, sumExpense } = summary;
    const isLossMaking = savings < 0;
    // The "entity_" prefix must stay in step with the pattern that finds a node's group key, or
    // the node would count as the household's.
    const node = `entity_${businessEntity.id}`;
    // A loss-making business is as large as its expenses, since its income and the household's
    // share together cover them: 200 earned and 500 spent gives 500, of which the household pays
    // 300. Otherwise its income sets the size, with 1 as the least.
    addNode({
      id: node,
      label: businessEntity.name,
      value: isLossMaking ? Math.abs(sumExpense) : Math.max(sumIncome, 1),
      rawValue: savings,
      type: NodeType.Generic,
      businessEntityNodeType: Kind.BusinessEntity,
      businessEntityId: businessEntity.id,
      isLossMaking,
      color: isLossMaking ? colors.red : (businessEntity.color ?? colors.blue),
    });
    addBreakdowns({ id: businessEntity.id, node, isLossMaking });
    const path = [node, HOUSEHOLD_INCOME_NODE_ID];
    // A profit runs from the business to the household and a loss the other way. A result of
    // exactly 0 makes no link.
    addFlow(isLossMaking ? path.toReversed() : path, Math.abs(savings));
  }

  // Without a summary of its own the household's breakdowns are not drawn, even if the map has
  // some under null.
  if (summaries.some(({ businessEntity }) => !businessEntity)) addBreakdowns(HOUSEHOLD);

  // Covers the businesses and the household together: 900, -300 and -300 leave 300. If nothing is
  // left, there is no savings node.
  const savings = sumCurrencyAmounts(summaries.map(({ summary }) => summary.savings));
  if (savings > 0) {
    addNode({
      id: SAVINGS_NODE_ID,
      label: 'Savings',
      value: savings,
      rawValue: savings,
      type: NodeType.Generic,
      businessEntityNodeType: Kind.Savings,
      color: colors.green,
    });
    addFlow([HOUSEHOLD_INCOME_NODE_ID, SAVINGS_NODE_ID], savings);
  }
  return build();
}

/*
 * Supplies two small money flows as chart input: a plain cash flow, and a household with one
 * business. Builder functions make the nodes and links, which refer to one another by id. The
 * amounts balance at every node that has both inflow and outflow, so changing one means changing
 * its neighbours. In the business flow, 1500 enters `entity_1`, 400 leaves for supplies and 1100
 * goes on to the household, where 4000 of pay brings it to 5100.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import {
  BusinessEntitySankeyNodeType as Kind,
  getBusinessEntityNodeGroupKey,
} from '@common/lib/sankey/businessEntityNodes';
import { INCOME_NODE_ID, NodeType, SAVINGS_NODE_ID, type SankeyNodeData } from '@common/lib/sankey/sankeyData';
import type { SankeyChartInput } from './useSankeyChartLayout';

const { INCOME, EXPENSE } = CategoryGroupType;

/**
 * Takes the type first and returns a builder for nodes of that type. Generic nodes, such as the
 * middle of the flow and the savings, are the ones that cannot be clicked.
 */
const ofType =
  (type: NodeType) =>
  (id: string, label: string, value: number, categoryGroupType?: CategoryGroupType): SankeyNodeData => ({
    id,
    label,
    value,
    type,
    categoryGroupType,
    isClickable: type !== NodeType.Generic,
  });
const category = ofType(NodeType.Category);
const group = ofType(NodeType.CategoryGroup);
const generic = ofType(NodeType.Generic);
/**
 * Both ends are node ids. The layout returns null for an id that no node has, so renaming a node
 * means renaming it in its links too.
 */
const link = (source: string, target: string, value: number) => ({ source, target, value });

/**
 * The longest chain has five nodes, for example Paycheck, its income group, the middle, Housing
 * and Rent. `howManySankeyColumns` has to agree with that.
 */
export const cashFlowSankey: SankeyChartInput = {
  howManySankeyColumns: 5,
  nodes: [
    category('paycheck', '💼 Paycheck', 5000, INCOME),
    category('freelance_cat', '💻 Freelance', 1200, INCOME),
    group('income_group_INFLOW', 'Income', 6200, INCOME),
    generic(INCOME_NODE_ID, 'Income', 6200),
    group('housing_OUTFLOW', 'Housing', 1800, EXPENSE),
    group('food_OUTFLOW', 'Food & Dining', 800, EXPENSE),
    group('transport_OUTFLOW', 'Transport', 300, EXPENSE),
    generic(SAVINGS_NODE_ID, 'Savings', 3300),
    category('rent', '🏠 Rent', 1800, EXPENSE),
    category('restaurants', '🍽️ Restaurants', 450, EXPENSE),
    category('groceries', '🛒 Groceries', 350, EXPENSE),
    category('uber', '🚗 Uber', 180, EXPENSE),
    category('transit', '🚌 Transit', 120, EXPENSE),
  ],
  links: [
    link('paycheck', 'income_group_INFLOW', 5000),
    link('freelance_cat', 'income_group_INFLOW', 1200),
    link('income_group_INFLOW', INCOME_NODE_ID, 6200),
    link(INCOME_NODE_ID, SAVINGS_NODE_ID, 3300),
    link(INCOME_NODE_ID, 'housing_OUTFLOW', 1800),
    link(INCOME_NODE_ID, 'food_OUTFLOW', 800),
    link(INCOME_NODE_ID, 'transport_OUTFLOW', 300),
    link('housing_OUTFLOW', 'rent', 1800),
    link('food_OUTFLOW', 'restaurants', 450),
    link('food_OUTFLOW', 'groceries', 350),
    link('transport_OUTFLOW', 'uber', 180),
    link('transport_OUTFLOW', 'transit', 120),
  ],
};

/** A household with a pay cheque and a small business. */
export const businessSankey: SankeyChartInput = {
  howManySankeyColumns: 4,
  nodes: [
    {
      ...category('household_income_pay', '💼 Paycheck', 4000, INCOME),
      businessEntityNodeType: Kind.HouseholdIncomeCategory,
    },
    {
      ...category('entity_1_income_sales', '🏺 Sales', 1500, INCOME),
      businessEntityNodeType: Kind.EntityIncomeCategory,
    },
    {
      ...generic('entity_1', 'Marsh Pottery', 1500),
      businessEntityNodeType: Kind.BusinessEntity,
      rawValue: 1100,
      isLossMaking: false,
    },
    {
      ...category('entity_1_expense_clay', '📦 Supplies', 400, EXPENSE),
      businessEntityNodeType: Kind.EntityExpenseCategory,
    },
    { ...generic('household_income', 'Household Income', 5100), businessEntityNodeType: Kind.HouseholdIncome },
    { ...generic(SAVINGS_NODE_ID, 'Savings', 2100), businessEntityNodeType: Kind.Savings },
    {
      ...category('household_expense_rent', '🏠 Rent', 3000, EXPENSE),
      businessEntityNodeType: Kind.HouseholdExpenseCategory,
    },
  ],
  links: [
    link('entity_1_income_sales', 'entity_1', 1500),
    link('entity_1', 'entity_1_expense_clay', 400),
    link('entity_1', 'household_income', 1100),
    link('household_income_pay', 'household_income', 4000),
    link('household_income', SAVINGS_NODE_ID, 2100),
    link('household_income', 'household_expense_rent', 3000),
  ],
  businessEntityLayout: {
    // A negative result puts `a` first, so Rent with 3000 sorts before Savings with 2100.
    nodeSort: (a, b) => b.value - a.value,
    // The group is derived from the id alone, so the choice of an id also decides which band a
    // node is stacked in.
    getNodeGroup: ({ id }) => getBusinessEntityNodeGroupKey(id),
    // Groups are stacked in ascending order of this key: the business gets 0 and comes first, the
    // household gets 1 and goes below it.
    getNodeGroupSortKey: (key) => (key === 'household' ? 1 : 0),
    groupPadding: 5,
    applyCrossColumnSpacing: true,
  },
};

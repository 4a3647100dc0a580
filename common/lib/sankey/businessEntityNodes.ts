/**
 * Names the kinds of node in the business flow, reads from a node id which owner it belongs to,
 * and words a business's result as a profit or a loss.
 */
export const BusinessEntitySankeyNodeType = {
  BusinessEntity: 'businessEntity',
  HouseholdIncome: 'householdIncome',
  Savings: 'savings',
  EntityIncomeCategory: 'entityIncomeCategory',
  HouseholdIncomeCategory: 'householdIncomeCategory',
  EntityExpenseCategory: 'entityExpenseCategory',
  HouseholdExpenseCategory: 'householdExpenseCategory',
} as const;
export type BusinessEntitySankeyNodeType =
  (typeof BusinessEntitySankeyNodeType)[keyof typeof BusinessEntitySankeyNodeType];

/**
 * The lazy match stops at the first "_income_" or "_expense_", so an entity's id may hold
 * underscores itself: "entity_a_b_income_group_3" gives "entity_a_b".
 */
const ENTITY_PREFIX = /^entity_.+?(?=_(?:income|expense)_|$)/;

/** Whose node this is: "entity_7_expense_12" gives "entity_7", any other id "household". */
export const getBusinessEntityNodeGroupKey = (nodeId: string) => ENTITY_PREFIX.exec(nodeId)?.[0] ?? 'household';

type Result = { rawValue: number; isLossMaking?: boolean };

/**
 * A flag that is set wins over the sign. Without one, a result of 0 counts as a profit.
 */
const isLoss = ({ rawValue, isLossMaking }: Result) => isLossMaking ?? rawValue < 0;

export const getBusinessEntitySecondaryLabel = (result: Result) => (isLoss(result) ? 'Net loss' : 'Net profit');

/** Without a sign, which the label carries. */
export const getBusinessEntitySecondaryAmount = ({ rawValue }: Result) => Math.abs(rawValue);

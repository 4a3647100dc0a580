export {
  Common_GetJointPlanningDataDocument as BUDGET_DATA_QUERY,
  Common_UpdateBudgetItemDocument as UPDATE_BUDGET_ITEM,
  Common_UpdateFlexBudgetMutationDocument as UPDATE_FLEX_BUDGET,
} from '@common/generated/graphql';

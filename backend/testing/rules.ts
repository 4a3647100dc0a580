export const CREATE_RULE = `mutation ($input: CreateTransactionRuleInput!) {
  createTransactionRuleV2(input: $input) { errors { message } transactionRule { id } }
}`;
export const UPDATE_RULE = `mutation ($input: UpdateTransactionRuleInput!) {
  updateTransactionRuleV2(input: $input) { errors { message } }
}`;

import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';

/** Whether hidden transactions can be among the matches. */
export const asksForHidden = ({ transactionVisibility }: TransactionFilterInput) =>
  transactionVisibility === TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY ||
  transactionVisibility === TransactionVisibility.ALL_TRANSACTIONS;

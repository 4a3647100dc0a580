import { ASSET_TYPES } from './accountTypes.ts';

export const GoalLinkingSelectErrorType = {
  ACCOUNT_TYPE_NOT_SUPPORTED: 'ACCOUNT_TYPE_NOT_SUPPORTED',
  CREDIT_CARD_NOT_SUPPORTED: 'CREDIT_CARD_NOT_SUPPORTED',
  POSITIVE_TRANSACTION_NOT_SUPPORTED: 'POSITIVE_TRANSACTION_NOT_SUPPORTED',
} as const;

/** What decides whether and how a transaction can belong to a savings goal. */
export interface Linkable {
  accountType: string;
  categoryType: string | null | undefined;
  /** Only its sign counts. */
  amount: number;
}

const isExpense = ({ categoryType }: Pick<Linkable, 'categoryType'>) => categoryType === 'expense';

/** Why a transaction can't be given a savings goal; nothing if it can. */
export function findGoalLinkRefusal(transaction: Linkable) {
  const isOwned = ASSET_TYPES.includes(transaction.accountType);
  if (!isOwned && transaction.accountType !== 'credit') {
    return {
      errorType: GoalLinkingSelectErrorType.ACCOUNT_TYPE_NOT_SUPPORTED,
      errorMessage: 'Transactions from liability accounts are not supported in save up goals',
    };
  }
  if (!isOwned && !isExpense(transaction)) {
    return {
      errorType: GoalLinkingSelectErrorType.CREDIT_CARD_NOT_SUPPORTED,
      errorMessage: 'Credit card transactions with income or transfer category are not supported in goals.',
    };
  }
  if (isExpense(transaction) && transaction.amount > 0) {
    return {
      errorType: GoalLinkingSelectErrorType.POSITIVE_TRANSACTION_NOT_SUPPORTED,
      errorMessage: 'Positive transactions with an expense category are not supported in goals.',
    };
  }
  return undefined;
}

/** What a transaction does to its goal. */
export function getGoalLinkEffect(
  transaction: Omit<Linkable, 'accountType'>,
): 'spending' | 'contribution' | 'withdrawal' {
  if (isExpense(transaction)) return 'spending';
  return transaction.amount > 0 ? 'contribution' : 'withdrawal';
}

const ADJUSTMENTS: readonly string[] = ['rebalance', 'price_change', 'transaction_adjustment'];

/** What follows from a changed balance or transaction, and was entered by nobody. */
export const isAdjustmentEventType = (eventType: string) => ADJUSTMENTS.includes(eventType);

import {
  GoalEventType,
  type GoalHistoryEventFieldsFragment,
  type GoalSummaryFieldsFragment,
} from '@common/generated/graphql';
import { getGoalEventLabel, type ListedEvent } from '@common/lib/savingsGoals/events';
import { isAdjustmentEventType } from '@common/rules/savingsGoals';

type GoalAccount = GoalSummaryFieldsFragment['allocationAmountsByAccount'][number]['account'];

/** An event with all that is known of its account. */
export type FullGoalEvent = Omit<GoalHistoryEventFieldsFragment, 'account'> & { account?: GoalAccount };
export type GoalEvent = ListedEvent<FullGoalEvent>;

export function addAccounts(
  events: readonly GoalHistoryEventFieldsFragment[],
  { allocationAmountsByAccount }: Pick<GoalSummaryFieldsFragment, 'allocationAmountsByAccount'>,
): FullGoalEvent[] {
  const accounts = new Map(allocationAmountsByAccount.map(({ account }) => [account.id, account]));
  return events.map((event) => ({ ...event, account: accounts.get(event.account?.id ?? '') }));
}

const { CONTRIBUTION, WITHDRAWAL, SPENDING } = GoalEventType;

/** Whether a press on the event opens its transaction rather than the event itself. */
export const opensTransaction = ({ type, transaction }: GoalEvent, isTransactionLinkingEnabled: boolean) =>
  !!transaction &&
  (type === SPENDING || (isTransactionLinkingEnabled && (type === CONTRIBUTION || type === WITHDRAWAL)));

/** Whether the event's transaction is gone, as with a deleted account. There is nothing to edit then. */
export const isLeftBehind = ({ type, transaction, merchantName }: FullGoalEvent) =>
  !transaction && (type === SPENDING || !!merchantName);

const UNKNOWN = 'Unknown';

/** What the row of an event shows. */
interface EventContent {
  title: string;
  /** Stands in for the account's logo. */
  emoji?: string;
  subtitle?: string;
  mark?: 'map' | 'target';
  isPositive: boolean;
  /** The account that the title names, unless it was deleted. */
  accountId?: string;
}

export function getEventContent(event: GoalEvent, isTransactionLinkingEnabled: boolean): EventContent {
  const { type, amount, account, transaction, includeInBudget, merchantName } = event;
  const isAdjustment = isAdjustmentEventType(type);
  const byTransaction = !isAdjustment &&
    transaction && {
      title: transaction.merchant?.name ?? transaction.dataProviderDescription ?? UNKNOWN,
      emoji: transaction.category?.icon ?? '💳',
    };
  if (byTransaction && opensTransaction(event, isTransactionLinkingEnabled)) {
    return { ...byTransaction, mark: 'target', isPositive: amount > 0 };
  }
  if (isLeftBehind(event)) {
    const title = merchantName ?? 'Deleted transaction';
    return { title, emoji: '💳', subtitle: getGoalEventLabel(event), isPositive: amount > 0 };
  }
  return {
    title: account?.displayName ?? 'Deleted account',
    ...byTransaction,
    subtitle: getGoalEventLabel(event),
    mark: includeInBudget ? 'map' : undefined,
    isPositive: amount > 0,
    accountId: account?.deletedAt ? undefined : account?.id,
  };
}

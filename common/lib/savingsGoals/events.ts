import { groupBy, orderBy, partition, upperFirst } from 'es-toolkit';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { GoalEventType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { sumCurrencyAmounts } from '@common/lib/money';
import { isAdjustmentEventType } from '@common/rules/savingsGoals';

interface GoalEventLike {
  id: string;
  type: GoalEventType;
  amount: number;
  date: string;
  createdAt: string;
  includeInBudget?: Maybe<boolean>;
  account?: Maybe<{ id: string }>;
}

/** An event, or one that stands for several adjustments of an account on one day. */
export type ListedEvent<Event> = Event & { aggregatedFrom?: readonly Event[] };

export interface GoalEventGroup<Event> {
  date: string;
  events: ListedEvent<Event>[];
  dailyTotal: number;
}

/** What the update to savings goals carried over is part of the balance, but no movement of money. */
const isDisplayableEvent = ({ type, amount }: Pick<GoalEventLike, 'type' | 'amount'>) =>
  type !== GoalEventType.MIGRATION && amount !== 0;

/**
 * One adjustment for each day and account, with their sum. The adjustments that follow a transaction's change show only
 * along with those of the account itself.
 */
export function aggregateAdjustmentEvents<Event extends GoalEventLike>(events: readonly Event[]): ListedEvent<Event>[] {
  const [adjustments, others] = partition(events, ({ type }) => isAdjustmentEventType(type));
  const groups = Object.values(groupBy(adjustments, ({ date, account }) => `${date}-${account?.id}`));

  const merged = groups.flatMap((group): ListedEvent<Event>[] => {
    const first = group.find(({ type }) => type !== GoalEventType.TRANSACTION_ADJUSTMENT);
    if (!first) return [];
    if (group.length === 1) return [first];
    const amount = sumCurrencyAmounts(group.map((event) => event.amount));
    const includeInBudget = group.some((event) => event.includeInBudget);
    return [{ ...first, amount, includeInBudget, aggregatedFrom: group }];
  });
  return [...others, ...merged.filter(({ amount }) => amount !== 0)];
}

/** The events to list, by day. The newest day comes first, and in it the event that was recorded last. */
export function makeEventGroups<Event extends GoalEventLike>(events: readonly Event[]): GoalEventGroup<Event>[] {
  const listed = aggregateAdjustmentEvents(events.filter(isDisplayableEvent));
  const newestFirst = orderBy(listed, [({ date }) => date, ({ createdAt }) => createdAt], ['desc', 'desc']);
  return Object.entries(groupBy(newestFirst, ({ date }) => date)).map(([date, dayEvents]) => ({
    date,
    events: dayEvents,
    dailyTotal: sumCurrencyAmounts(dayEvents.map(({ amount }) => amount)),
  }));
}

export const getGoalEventLabel = ({ type }: Pick<GoalEventLike, 'type'>) =>
  isAdjustmentEventType(type) ? 'Adjustment' : upperFirst(type.replaceAll('_', ' '));

/** What an event's type means, in a sentence. */
export function getGoalEventTooltip({ type }: Pick<GoalEventLike, 'type'>): string | undefined {
  const { CONTRIBUTION, WITHDRAWAL, REBALANCE } = SAVINGS_GOALS.GOAL_EVENT_TOOLTIPS;
  if (isAdjustmentEventType(type)) return REBALANCE;
  return { [GoalEventType.CONTRIBUTION as string]: CONTRIBUTION, [GoalEventType.WITHDRAWAL]: WITHDRAWAL }[type];
}

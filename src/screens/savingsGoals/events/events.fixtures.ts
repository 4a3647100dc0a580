/*
 * Sample data for a goal and its history. Each event states just what sets it apart; the shared
 * defaults are spread in before it, so its own fields win, as canDelete: false does for the
 * interest.
 */
import { GoalEventType } from '@common/generated/graphql';

/**
 * Puts all the events on one day. Their times count down by a minute, from 10:09 for the first to
 * 10:04 for the sixth, so the list runs from newest to oldest.
 */
const date = '2026-03-10';

/** One event of each kind that a goal's list can show. */
export const GOAL_EVENTS = [
  { id: 'gift', type: GoalEventType.CONTRIBUTION, amount: 500, notes: 'From the yard sale' },
  { id: 'out', type: GoalEventType.WITHDRAWAL, amount: -45.5 },
  { id: 'interest', type: GoalEventType.REBALANCE, amount: 2.25, canDelete: false },
  { id: 'fee', type: GoalEventType.PRICE_CHANGE, amount: -1, canDelete: false },
  {
    id: 'tickets',
    type: GoalEventType.SPENDING,
    amount: -120,
    canDelete: false,
    transaction: { id: 'purchase', merchant: { name: 'Harbour Ferries' }, category: { icon: '⛴️' } },
  },
  { id: 'gone', type: GoalEventType.SPENDING, amount: -30, merchantName: 'Closed Card Café' },
].map((event, index) => ({
  date,
  merchantName: null,
  createdAt: `${date}T10:0${9 - index}:00Z`,
  notes: null,
  includeInBudget: true,
  canDelete: true,
  transaction: null,
  account: { id: 'savings' },
  ...event,
}));

/**
 * The figures follow from the events: 500 - 45.5 + 2.25 - 1 = 455.75 net, and 120 of spending
 * leaves 335.75.
 */
export const TRIP = {
  id: 'trip',
  name: 'Trip to the islands',
  type: 'vacation',
  archivedAt: null,
  isSinkingFund: false,
  progress: 0.4,
  netContribution: 455.75,
  spendingTotal: -120,
  currentBalance: 335.75,
  targetAmount: 1000,
  targetDate: '2026-12-31',
  forecastedCompletionDate: null,
  allocationAmountsByAccount: [
    {
      goalId: 'trip',
      totalAmount: 335.75,
      contributionsAmount: 500,
      withdrawalsAmount: -45.5,
      spendingAmount: -120,
      adjustmentAmount: 1.25,
      account: { id: 'savings', displayName: 'Rainy Day Savings' },
    },
  ],
};

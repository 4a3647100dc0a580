import type { ActivityEventType } from '../generated/resolvers.ts';

interface TypeDefinition {
  /** The heading under which the settings list it. */
  group: 'Accounts' | 'Transactions' | 'Budget' | 'Recurring' | 'Other';
  title: string;
  description: string;
  eventType: ActivityEventType;
  /** Stands before the titles of its items; pinned ones have a logo instead. */
  emoji: string;
  /** Mails are off until a member turns them on, unless this is set. */
  startsWithEmail?: boolean;
  /** Dollar amounts that a member can set. */
  amounts?: Record<string, { title: string; default: number }>;
}

/**
 * What members can be told of. A feature joins by its entry here and by calling `notify`; list only what can really
 * come, since the settings and the question for permission promise all of it.
 */
const NOTIFICATION_TYPES = {
  AccountSyncIssues: {
    group: 'Accounts',
    title: 'Account sync issues',
    description: 'When a connection to one of your institutions needs to be updated.',
    eventType: 'account_error',
    emoji: '🔌',
    startsWithEmail: true,
  },
  NetWorthMilestone: {
    group: 'Accounts',
    title: 'Net worth milestones',
    description: 'When your net worth passes a round amount, turns positive or has doubled.',
    eventType: 'net_worth_milestone',
    emoji: '🎉',
  },
  LargeTransactions: {
    group: 'Transactions',
    title: 'Large transactions',
    description: 'When an update of your accounts brings a large expense.',
    eventType: 'large_transaction',
    emoji: '💸',
    amounts: { minimumAmount: { title: 'Expenses of at least', default: 500 } },
  },
  Rules: {
    group: 'Transactions',
    title: 'Rules',
    description: 'When a new transaction matches a rule that is set to notify you.',
    eventType: 'transaction_rule',
    emoji: '⚡',
  },
  BudgetOverspending: {
    group: 'Budget',
    title: 'Budget overspending',
    description: 'When a category, a group or the flexible budget is overspent in a month.',
    eventType: 'budget_exceeded',
    emoji: '🚨',
  },
  RecurringExpenses: {
    group: 'Recurring',
    title: 'Recurring expenses',
    description: 'Three days before a bill or subscription is due.',
    eventType: 'recurring_expense',
    emoji: '📅',
  },
  WeeklySummary: {
    group: 'Other',
    title: 'Weekly summary',
    description: 'When a week has ended and its recap is ready.',
    eventType: 'weekly_recap',
    emoji: '✨',
  },
  CreditScore: {
    group: 'Other',
    title: 'Credit score',
    description: 'When your own credit score has moved by 20 points or more.',
    eventType: 'credit_score',
    emoji: '📊',
  },
  Advice: {
    group: 'Other',
    title: 'Advice',
    description: 'When we find a new way to save on what you pay regularly.',
    eventType: 'financial_insights',
    emoji: '💡',
  },
} satisfies Record<string, TypeDefinition>;

export type NotificationType = keyof typeof NOTIFICATION_TYPES;

export const TYPE_NAMES = Object.keys(NOTIFICATION_TYPES) as NotificationType[];

export const definitionOf = (type: NotificationType): TypeDefinition => NOTIFICATION_TYPES[type];

export const isNotificationType = (name: string): name is NotificationType => Object.hasOwn(NOTIFICATION_TYPES, name);

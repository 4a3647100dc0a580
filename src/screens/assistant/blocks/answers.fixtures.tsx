/*
 * Sample data and surroundings for rendering assistant messages without a server. The builders
 * make message content, reasoning steps and replies; Chat supplies the two contexts that the
 * blocks read; and the list of answers covers the queries that the blocks send. The parts are tied
 * together by ids, so a sample block has to name ids that occur in the answers if its records are
 * to show up.
 */
import { noop } from 'es-toolkit';
import type { PropsWithChildren } from 'react';
import { makeAccount } from '@/screens/accounts/shared/accounts.fixtures';
import { COFFEE, GROCERIES } from '@/screens/categories/shared/categories.fixtures';
import { CATEGORIES_QUERY } from '@/screens/categories/shared/documents';
import { makeEarlierGoal } from '@/screens/earlierGoals/components/earlierGoals.fixtures';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { savingsGoalsOnAnswer } from '@/screens/savingsGoals/shared/savingsGoals.fixtures';
import {
  AssistantResponseState,
  Common_GetAssistantFeedbackDocument,
  Common_GetHouseholdPreferencesDocument,
  Common_GetMerchantEntityDocument,
  GoalStatus,
  Mobile_GoalsMessageBlockDocument,
  Mobile_TransactionsMessageBlockDocument,
} from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { mockAssistantMessage, mockAssistantStatusMessage } from '@common/mocks/factories';
import { mockAssets } from '@common/mocks/mockAssets';
import { AssistantScreenProvider, type AssistantScreenValue } from '../AssistantScreenContext';
import { MessageListGroupContextProvider, type MessageListGroupPosition } from '../MessageListGroupContext';
import { GET_ACCOUNTS } from './AccountsBlock';
import { GET_STREAMS } from './RecurringTransactionsBlock';

/**
 * Writes data as a fenced Markdown block, the type right after the opening fence and the JSON on a
 * line of its own. For type "table" and an empty list of rows, the middle line is {"rows":[]}.
 */
export const fence = (type: string, data: object) => `\`\`\`${type}\n${JSON.stringify(data)}\n\`\`\``;

/**
 * All steps share one thread and one time, so only the id and the texts tell them apart.
 */
export const makeStep = (id: string, content: string, contentSubtext: string | null = null) =>
  mockAssistantStatusMessage({
    id,
    threadId: 'thread-1',
    content,
    contentSubtext,
    name: content,
    createdAt: '2026-01-05T12:00:00Z',
  });

/**
 * The id is fixed, so two replies made here count as the same message. Pass another state to get a
 * reply that isn't completed.
 */
export const makeReply = (
  content: string,
  assistantResponseState: AssistantResponseState = AssistantResponseState.COMPLETED,
) => mockAssistantMessage({ id: 'reply', threadId: 'thread-1', content, assistantResponseState });

/**
 * A quiet screen: an open thread, no modal and no cancel button. Chat spreads its screen prop
 * after these values, so a single one can be overridden.
 */
const SCREEN: AssistantScreenValue = {
  threadId: 'thread-1',
  setThreadId: noop,
  messageThreads: [],
  isFirstWelcomeMessage: false,
  setIsFirstWelcomeMessage: noop,
  shouldShowOptInModal: false,
  showCancelButton: false,
  cancelResponse: noop,
  // Reports success without sending anything. Override it to watch what a press sends.
  sendMessage: () => true,
  reasoningStateRef: { current: null },
};

/**
 * The position in the list is given directly as props, while everything about the screen goes into
 * one object.
 */
type ChatProps = PropsWithChildren<Partial<MessageListGroupPosition> & { screen?: Partial<AssistantScreenValue> }>;

/** What a group of messages finds around it: by default it is the only one. */
export const Chat = ({ screen, isFirstGroup = true, isLastGroup = true, isCancelled = false, children }: ChatProps) => (
  <AssistantScreenProvider {...SCREEN} {...screen}>
    <MessageListGroupContextProvider {...{ isFirstGroup, isLastGroup, isCancelled }}>
      {children}
    </MessageListGroupContextProvider>
  </AssistantScreenProvider>
);

/**
 * The order matters, because the answer below picks special cases by index: 0 is pending, 2 is
 * hidden from reports and 3 is recurring. A new row belongs at the end. The last amount is
 * positive, the others negative.
 */
const SPENDING = [
  ['Old Mill Bakery', '🥐', -26.08],
  ['Green Basket', '🍏', -142.7],
  ['Harbour Coffee', '☕', -5.5],
  ['Northside Gym', '🏋️', -48],
  ['Night Train', '🚆', -31.2],
  ['Payroll', '💵', 2600],
] as const;

/**
 * Runs from transaction-0 to transaction-5. The answer takes its ids from here, so a block that
 * names these finds all its rows.
 */
export const TRANSACTION_IDS = SPENDING.map((_, index) => `transaction-${index}`);

/**
 * The goal "house" appears under the same id in both the savings goals and the earlier goals. Of
 * the two streams, "gym" has an exact amount and "power" an approximate one, which covers both
 * ways to show it.
 */
export const ANSWERS = [
  savingsGoalsOnAnswer,
  mockAnswer(Common_GetAssistantFeedbackDocument, { assistantFeedbackByThread: [] }),
  mockAnswer(Common_GetHouseholdPreferencesDocument, { householdPreferences: { collaborationToolsEnabled: false } }),
  mockAnswer(CATEGORIES_QUERY, { categories: [GROCERIES, COFFEE], categoryGroups: [] }),
  mockAnswer(Common_GetMerchantEntityDocument, {
    merchant: { id: 'bakery', name: 'Old Mill Bakery', logoUrl: mockAssets.HOUSE },
  }),
  mockAnswer(Mobile_TransactionsMessageBlockDocument, {
    allTransactions: {
      results: SPENDING.map(([name, icon, amount], index) => ({
        id: TRANSACTION_IDS[index],
        amount,
        pending: index === 0,
        notes: null,
        hideFromReports: index === 2,
        isSplitTransaction: false,
        isRecurring: index === 3,
        merchant: { id: name, name },
        category: { id: icon, icon },
        tags: [],
      })),
    },
  }),
  mockAnswer(GET_ACCOUNTS, {
    accounts: [makeAccount(), makeAccount({ displayName: 'Rainy Day Savings', displayBalance: 12_000 })],
  }),
  mockAnswer(GET_STREAMS, {
    recurringTransactionStreams: [
      {
        stream: { id: 'gym', name: 'Northside Gym', frequency: 'monthly', isActive: true, isApproximate: false },
        nextForecastedTransaction: { date: '2026-01-12', amount: -48 },
      },
      {
        stream: { id: 'power', name: 'City Power', frequency: 'monthly', isActive: true, isApproximate: true },
        nextForecastedTransaction: { date: '2026-01-20', amount: -96.4 },
      },
    ],
  }),
  mockAnswer(GET_SAVINGS_GOALS, {
    savingsGoals: [
      {
        id: 'house',
        name: 'House Down Payment',
        type: 'savings',
        status: GoalStatus.ON_TRACK,
        archivedAt: null,
        progress: 0.56,
        currentBalance: 28_000,
        netContribution: 28_000,
        targetAmount: 50_000,
        targetDate: '2027-06-01',
        imageStorageProvider: 'local',
        imageStorageProviderId: mockAssets.HOUSE,
      },
    ],
  }),
  mockAnswer(Mobile_GoalsMessageBlockDocument, { goalsV2: [makeEarlierGoal({ id: 'house' })] }),
];

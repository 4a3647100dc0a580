import type { AppleCardIntent } from '@/state/statements/slice';
import type { ContactSupportReason, ContactSupportTopic, TransactionFilterInput } from '@common/generated/graphql';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import type { DateTime } from 'luxon';

interface CashFlowPeriod {
  timeframe?: 'month' | 'quarter' | 'year';
  startDate?: string;
  endDate?: string;
  transactionFilters?: TransactionFilterInput;
}

/**
 * The props of screens that others already open and nobody has built. Delete a line when you build its screen: the
 * type check then names each `isRouteRegistered` that has become needless.
 */
export interface PlannedRoutes {
  AddSavingsGoalSelect: object;
  AdviceScreen: object;
  AppleCardHowToScreen: { intent?: AppleCardIntent; closeButton?: boolean };
  AppleCardLoadingScreen: { filepath: string; intent?: AppleCardIntent };
  Assistant: object;
  ContactSupportScreen: {
    navTitle?: string;
    title?: string;
    description?: string;
    submitButtonText?: string;
    initialValues?: {
      topic?: ContactSupportTopic;
      reason?: ContactSupportReason;
      credentialId?: string;
      tags?: string[];
    };
  };
  /** `date` is the first day of the month to plan. */
  DebtPaydownAmountInputModal: {
    id: string;
    amounts: BudgetAmounts;
    initialAmount: number;
    date: DateTime;
    onUpdate?: () => void;
  };
  EditGoalBudget: { goalId: string; initialAmount: number; date: DateTime; onUpdate?: () => void };
  GoalDetails: { goalId: string };
  GoalDetailScreenV2: { goalId: string };
  GoalsScreen: { activeTab?: string };
  InstitutionSettingsScreen: object;
  MerchantDetailContainer: { merchantId: string } & CashFlowPeriod;
  Notifications: object;
  PrivacyModeSettings: { isModal?: boolean };
  Recurring: object;
  SecuritySettings: object;
  SelectGoalsScreen: object;
  Settings: object;
}

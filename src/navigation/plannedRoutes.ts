import type { AppleCardIntent } from '@/state/statements/slice';
import type { ContactSupportReason, ContactSupportTopic } from '@common/generated/graphql';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import type { DateTime } from 'luxon';

/**
 * The props of screens that others already open and nobody has built. Delete a line when you build its screen: the
 * type check then names each `isRouteRegistered` that has become needless.
 */
export interface PlannedRoutes {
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
  DataSettings: object;
  /** `date` is the first day of the month to plan. */
  DebtPaydownAmountInputModal: {
    id: string;
    amounts: BudgetAmounts;
    initialAmount: number;
    date: DateTime;
    onUpdate?: () => void;
  };
  DebugSettings: object;
  DecagonChatScreen: object;
  EditGoalBudget: { goalId: string; initialAmount: number; date: DateTime; onUpdate?: () => void };
  GoalDetailScreenV2: { goalId: string };
  InstitutionSettingsScreen: object;
  MagicImportSettings: object;
  NotificationSettings: object;
  Notifications: object;
  PreferencesSettings: object;
  SecuritySettings: object;
  SelectGoalsScreen: object;
}

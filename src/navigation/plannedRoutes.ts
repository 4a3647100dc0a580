import type { AppleCardIntent } from '@/state/statements/slice';
import type { ContactSupportReason, ContactSupportTopic } from '@common/generated/graphql';

/**
 * The props of screens that others already open and nobody has built. Delete a line when you build its screen: the
 * type check then names each `isRouteRegistered` that has become needless.
 */
export interface PlannedRoutes {
  AddEditCategoryScreen: {
    categoryId?: string;
    initialValues?: { name?: string };
    /** `newCategoryName` is set after adding a category. Nothing is passed after deleting one. */
    afterSubmit?: (result?: { newCategoryName?: string }) => void;
  };
  AdviceScreen: object;
  AppleCardHowToScreen: { intent?: AppleCardIntent; closeButton?: boolean };
  AppleCardLoadingScreen: { filepath: string; intent?: AppleCardIntent };
  Assistant: object;
  Budget: object;
  BulkEditAccountBusinessEntityModal: object;
  BulkEditAccountOwnershipModal: object;
  BusinessEntitySetupFlow: object;
  CashFlow: object;
  CategoriesTourScreen: object;
  CategoryDetailContainer: object;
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
  GoalsScreen: { activeTab?: string };
  InstitutionSettingsScreen: object;
  InviteHouseholdMemberScreen: { isInvitingPartner?: boolean };
  Notifications: object;
  PrivacyModeSettings: { isModal?: boolean };
  Recurring: object;
  Reports: object;
  SecuritySettings: object;
  Settings: object;
}

// Reports are built on these texts: add to them, but don't reword them.

export const APPLICATION_BACKGROUNDED = 'Application Backgrounded';
export const FILTERS_APPLIED = 'Filters Applied';
export const VISUAL_APPEARANCE_PREFERENCE_UPDATED = 'Visual Appearance Preference Updated';

export const AnalyticsEventNames = {
  FeatureFlagImpression: 'Feature Flag Impression',
  SignupStarted: 'Signup Started',
  EmailVerificationStarted: 'Email Verification Started',
  LocalAuthenticationSettingUpdated: 'Local Authentication Setting Updated',
  InvitePartnerSent: 'Invite Partner Sent',
  InvitePartnerSkipped: 'Invite Partner Skipped',
  RecommendedCategorySelected: 'Recommended Category Selected',
  NonRecommendedCategorySelected: 'Non Recommended Category Selected',
  CategoryCreatedWhileSelecting: 'Category Created While Selecting',
  CustomMerchantEnrichmentCreated: 'Custom Merchant Enrichment Created',
  ExistingMerchantSelected: 'Existing Merchant Selected',
  RecommendedMerchantEnrichmentSelected: 'Recommended Merchant Enrichment Selected',
  CredentialRefreshAllRequested: 'Credential Refresh All Requested',
  CredentialRefreshAllErrored: 'Credential Refresh All Errored',
  MobileNavigationCustomized: 'Mobile Navigation Customized',
  CollapsedGroupsReset: 'Collapsed Groups Reset',
  SyncTransparencyToastShowDetails: 'Sync Transparency Toast Show Details',
  SyncTransparencyToastDismissed: 'Sync Transparency Toast Dismissed',
  SupportTicketFormViewed: 'Support Ticket Form Viewed',
  RecommendedResolutionsViewed: 'Recommended Resolutions Viewed',
  RecommendedResolutionSelected: 'Recommended Resolution Selected',
  SupportChatModalViewed: 'Support Chat Modal Viewed',
  FILTERS_APPLIED,
} as const;

/** Where a screen or the assistant was opened from. For a dashboard card it is the text of `getDashboardWidgetSource`. */
export const AppScreenSource = {
  Dashboard: 'dashboard',
  DashboardWidgetAccounts: 'dashboard_widget_net_worth',
  DashboardWidgetBudget: 'dashboard_widget_plan',
  DashboardWidgetGoals: 'dashboard_widget_savings_goals',
  DashboardWidgetRecurring: 'dashboard_widget_recurring',
  DashboardWidgetSpending: 'dashboard_widget_cash_flow',
  DashboardWidgetTransactions: 'dashboard_widget_transactions',
  AccountsScreen: 'accounts_screen',
  AccountsPage: 'accounts_page',
  NetWorthChartTooltip: 'net_worth_chart_tooltip',
  TransactionsScreen: 'transactions_screen',
  TransactionsPage: 'transactions_page',
  WeeklyRecap: 'weekly_recap',
  WhatsNewPost: 'whats_new_post',
} as const;
export type AppScreenSource = (typeof AppScreenSource)[keyof typeof AppScreenSource];

export const AgenticEventNames = {
  AgenticAnalysisStarted: 'Agentic Analysis Started',
  AnalysisCompleted: 'Agentic Analysis Completed',
  RecommendationInteracted: 'Agentic Recommendation Interacted',
  RecommendationDismissed: 'Agentic Recommendation Dismissed',
} as const;

export const AgenticRecommendationAction = {
  ViewDetails: 'view_details',
  MarkComplete: 'mark_complete',
  MarkIncomplete: 'mark_incomplete',
  NotInterested: 'not_interested',
  UndoNotInterested: 'undo_not_interested',
  ReportBug: 'report_bug',
} as const;

export const AgenticRecommendationSection = {
  UpcomingCharges: 'upcoming_charges',
  NextMonth: 'next_month',
  MoreOpportunities: 'more_opportunities',
} as const;
export type AgenticRecommendationSection =
  (typeof AgenticRecommendationSection)[keyof typeof AgenticRecommendationSection];

export const AgenticSource = { AdviceScreen: 'advice_screen', DashboardWidget: 'dashboard_widget' } as const;

export const AIInsightsEventNames = { Clicked: 'AI Insights Clicked' } as const;

export const AssistantEventNames = {
  AssistantModalClosed: 'Assistant Modal Closed',
  AssistantSettingsOpened: 'Assistant Settings Opened',
  AssistantChatDeletedClicked: 'Assistant Chat Deleted Clicked',
  AssistantChatRevisited: 'Assistant Chat Revisited',
  AssistantPromptClicked: 'Assistant Prompt Clicked',
  AISettingsEntryClicked: 'AI Settings Entry Clicked',
  ReasoningSummaryViewed: 'Reasoning Summary Viewed',
  ReasoningSummaryCompleted: 'Reasoning Summary Completed',
} as const;

export const BiometricEventNames = {
  SetupDismissed: 'Biometric Setup Dismissed',
  EnableInSettingsClicked: 'Biometric Enable In Settings Clicked',
} as const;

export const BusinessEntitiesEventNames = {
  EditBusinessEntitiesClicked: 'Business Entities Edit Business Entities Clicked',
  SetupFlowStarted: 'Business Entities Setup Flow Started',
  SetupFlowStepViewed: 'Business Entities Setup Flow Step Viewed',
  SetupFlowCompleted: 'Business Entities Setup Flow Completed',
  SetupFlowAbandoned: 'Business Entities Setup Flow Abandoned',
} as const;

export const CredentialDeleteOrDisableEventNames = {
  DeleteOrDisableCredentialConfirmationOpened: 'Delete Or Disable Credential Confirmation Opened',
  DeleteOrDisableCredentialConfirmationSubmitted: 'Delete Or Disable Credential Confirmation Submitted',
} as const;

export const DashboardEventNames = {
  DashboardWidgetClicked: 'Dashboard Widget Clicked',
  DashboardWidgetUpdated: 'Dashboard Widget Updated',
  WidgetAdded: 'Dashboard Widget Added',
  WidgetRemoved: 'Dashboard Widget Removed',
} as const;

export const DebtPaydownCalculatorEventNames = {
  CalculatorClicked: 'Debt Paydown Calculator Clicked',
  CalculatorUsed: 'Debt Paydown Calculator Used',
  CalculatorResultCleared: 'Debt Paydown Calculator Result Cleared',
} as const;

export const DemoModeEventNames = {
  ModalOpened: 'Demo Mode Modal Opened',
  ToggleUpdated: 'Demo Mode Toggle Updated',
  UnavailableModalOpened: 'Demo Mode Unavailable Modal Opened',
} as const;

export const FeedbackEventNames = {
  ConnectionStatusFeedbackSubmitted: 'Connection Status Feedback Submitted',
} as const;

export const InvestmentsEventNames = {
  AccountMenuInteracted: 'Investments Account Menu Interacted',
  AllocationChartViewed: 'Investments Allocation Chart Viewed',
  PerformanceChartDateRangeChanged: 'Investments Performance Chart Date Range Changed',
} as const;

export const MagicImportEventNames = {
  ScanReceiptShortcutOpened: 'Receipt Import Scan Receipt Shortcut Opened',
  ShareSheetInitiated: 'Receipt Import Share Sheet Initiated',
  AttachmentUploaded: 'Receipt Import Attachment Uploaded',
} as const;

export const MagicLinkEventNames = {
  MagicLinkRequested: 'Magic Link Requested',
} as const;

export const NotificationCenterEventNames = {
  NotificationCenterUnpinnedItemSelected: 'Notification Center Unpinned Item Selected',
  NotificationCenterPinnedItemSelected: 'Notification Center Pinned Item Selected',
  NotificationCenterPinnedItemActioned: 'Notification Center Pinned Item Actioned',
} as const;

export const NotificationSettingsEventNames = {
  NotificationSettingsUpdated: 'Notification Settings Updated',
} as const;

export const OnboardingEventNames = {
  OnboardingPageViewed: 'Onboarding Page Viewed',
  CompletedOnboarding: 'Completed Onboarding',
  SignedUpAndVerifiedMobile: 'Signed Up And Verified Mobile',
  VerifiedMobile: 'Verified Mobile',
} as const;

export const OnboardingItemEventNames = {
  OnboardingItemClicked: 'Onboarding Item Clicked',
} as const;

export const PushNotificationEventNames = {
  PushNotificationOpened: 'Push Notification Opened',
  PushNotificationPermissionRequested: 'Push Notification Permission Requested',
  PushNotificationPermissionGranted: 'Push Notification Permission Granted',
  PushNotificationPermissionDenied: 'Push Notification Permission Denied',
  PushNotificationSystemPermissionDenied: 'Push Notification System Permission Denied',
  PushNotificationSystemPermissionGranted: 'Push Notification System Permission Granted',
} as const;

export const RapidReviewEventNames = {
  BannerViewed: 'Rapid Review Banner Viewed',
  Opened: 'Rapid Review Opened',
  TransactionReviewFailed: 'Rapid Review Transaction Review Failed',
} as const;

export const ReportsEventNames = {
  ReportsChartShared: 'Reports Chart Shared',
  ReportsChartDataSelected: 'Reports Chart Data Selected',
} as const;

export const RequestReviewEventNames = {
  Requested: 'App Review Requested',
  Responded: 'App Review Responded',
} as const;

export const ReviewEventNames = {
  Opened: 'Review Opened',
  ScreenViewed: 'Review Screen Viewed',
  DetailDrawerOpened: 'Review Detail Drawer Opened',
  Completed: 'Review Completed',
  Exited: 'Review Exited',
  YearlyReviewDismissed: 'Yearly Review Dismissed',
  StatsShared: 'Review Stats Shared',
} as const;

export const SavingsGoalsEventNames = {
  CreateGoalsAllocationClicked: 'Savings Goals Create Goals Allocation Clicked',
  GoalsV3FeedbackModalViewed: 'Savings Goals Feedback Modal Viewed',
  GoalsV3WalkthroughStartUpdateClicked: 'Savings Goals Walkthrough Start Update Clicked',
} as const;

export const ScreenshotEventNames = {
  ScreenshotTaken: 'Screenshot Taken',
} as const;

export const SharedViewsEventNames = {
  EditOwnersClicked: 'Shared Views Edit Owners Clicked',
} as const;

export const WalkthroughEventNames = {
  Opened: 'Walkthrough Opened',
  Viewed: 'Walkthrough Viewed',
  Skipped: 'Walkthrough Skipped',
} as const;

/** The walkthrough of the update from the earlier goals to savings goals. */
export const GOALS_V3_ANALYTICS_IDENTIFIER = 'Goals Update';

export const WeeklyRecapEventNames = { RecapReadyToastSent: 'Recap Ready Toast Sent' } as const;

export const AndroidWidgetEventNames = {
  AndroidWidgetAdded: 'Android Widget Added',
  AndroidWidgetPressed: 'Android Widget Pressed',
  AndroidWidgetRemoved: 'Android Widget Removed',
  AndroidWidgetSettingsUpdated: 'Android Widget Settings Updated',
} as const;

export const WidgetEventNames = {
  IosWidgetAdded: 'iOS Widget Added',
  IosWidgetPressed: 'iOS Widget Pressed',
  IosWidgetRemoved: 'iOS Widget Removed',
} as const;

export const InlineInAppMessageEventNames = {
  InlineInAppMessageActionClicked: 'Inline In-App Message Action Clicked',
} as const;

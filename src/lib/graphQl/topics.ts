import type { Mutation } from '@common/generated/graphql';

/** Kinds of records. Whoever shows them, or sums them up, reloads when one changes: see `useReloadOn`. */
export type Topic =
  | 'accounts'
  | 'advice'
  | 'assistant'
  | 'budget'
  | 'businesses'
  | 'categories'
  | 'credit'
  | 'forecast'
  | 'goals'
  | 'household'
  | 'institutions'
  | 'investments'
  | 'merchants'
  | 'notifications'
  | 'profile'
  | 'receipts'
  | 'recurring'
  | 'reports'
  | 'reviews'
  | 'subscription'
  | 'tags'
  | 'taxes'
  | 'transactions';

/**
 * What each mutation changes on the server, its side effects included. An empty row changes nothing, starts a job that
 * tells of its end by itself, or is seen only by the screen that sent it.
 */
export const topicsByMutation: Record<Exclude<keyof Mutation, '__typename'>, readonly Topic[]> = {
  // Transactions. Their amounts and dates move the balances of manual accounts.
  addTransactionAttachment: ['transactions'],
  bulkDeleteTransactions: ['transactions', 'accounts'],
  bulkUpdateTransactions: ['transactions', 'accounts'],
  createTransaction: ['transactions', 'accounts'],
  deleteSyncedTransactions: ['transactions', 'accounts'],
  deleteTransaction: ['transactions', 'accounts'],
  deleteTransactionAttachment: ['transactions'],
  getTransactionAttachmentUploadInfo: [],
  moveTransactions: ['transactions', 'accounts'],
  updateTransaction: ['transactions', 'accounts'],
  updateTransactionSplit: ['transactions'],

  // Tags, categories and merchants. Transactions carry all three.
  createTransactionTag: ['tags'],
  deleteTransactionTag: ['tags', 'transactions'],
  setTransactionTags: ['transactions'],
  updateTransactionTag: ['tags'],
  updateTransactionTagOrder: ['tags'],
  createCategory: ['categories', 'budget'],
  createCategoryGroup: ['categories', 'budget'],
  deleteCategory: ['categories', 'budget', 'transactions'],
  deleteCategoryGroup: ['categories', 'budget', 'transactions'],
  restoreCategory: ['categories', 'budget'],
  updateCategory: ['categories', 'budget', 'transactions'],
  updateCategoryGroup: ['categories', 'budget'],
  updateCategoryGroupOrder: ['categories', 'budget'],
  updateCategoryOrderInCategoryGroup: ['categories', 'budget'],
  deleteMerchant: ['merchants', 'transactions', 'recurring'],
  setMerchantLogo: ['merchants'],
  updateMerchant: ['merchants', 'transactions', 'recurring'],

  // Accounts, investments and institutions
  createCoinbaseAccount: ['accounts', 'institutions'],
  createInstitutionIssueReport: [],
  createManualAccount: ['accounts'],
  createMxConnectFixUrl: [],
  createMxConnectUrl: [],
  createPlaidLinkToken: [],
  deleteAccount: ['accounts', 'transactions', 'investments'],
  deleteAccountLogo: ['accounts'],
  deleteSyncedSnapshots: ['accounts'],
  endBrowserAutomation: [],
  forceRefreshAccount: [],
  forceRefreshAllAccounts: [],
  requestInstitution: [],
  runBrowserAgent: [],
  setAccountLogo: ['accounts'],
  syncCredentialAfterReconnect: ['institutions', 'accounts'],
  undeleteAccount: ['accounts', 'transactions', 'investments'],
  updateAccount: ['accounts', 'transactions', 'investments'],
  updateAccountGroupOrder: [],
  updateAccountOrder: ['accounts'],
  updateAccounts: ['accounts', 'transactions', 'investments'],
  clearSecurityClassification: ['investments'],
  createManualHolding: ['investments', 'accounts'],
  createManualInvestmentsAccount: ['accounts', 'investments'],
  deleteHolding: ['investments', 'accounts'],
  setHoldingClassification: ['investments'],
  setSecurityClassification: ['investments'],
  updateHolding: ['investments', 'accounts'],

  // Budget, recurring bills and debts
  initializeFlexBudget: ['budget'],
  moveMoneyBetweenCategories: ['budget'],
  resetBudget: ['budget'],
  resetBudgetRollover: ['budget'],
  updateBudgetSettings: ['budget', 'household'],
  updateOrCreateBudgetItem: ['budget'],
  updateOrCreateFlexBudgetItem: ['budget'],
  saveDebtPaydownProjectionToBudget: ['budget'],
  setDebtPaydownBudgetAmount: ['budget'],
  deletePaycheck: ['recurring'],
  markStreamAsNotRecurring: ['recurring', 'transactions'],
  reviewRecurringStream: ['recurring', 'transactions'],
  toggleBillSyncTracking: ['recurring', 'credit'],
  triggerRecurringMerchantSearch: [],
  updateBillAmount: ['recurring'],
  updateBillPaid: ['recurring'],
  createSpinwheelAccountMapping: ['credit', 'accounts'],
  disconnectSpinwheel: ['credit', 'recurring'],
  toggleCreditScoreTracking: ['credit'],

  // Goals
  archiveGoal: ['goals', 'budget'],
  archiveSavingsGoal: ['goals', 'budget'],
  createGoalAccountAllocation: ['goals'],
  createGoalAccountInitialContributions: ['goals'],
  createGoals: ['goals', 'budget'],
  createOrUpdateGoalPlannedContribution: ['goals', 'budget'],
  createSavingsGoalContribution: ['goals', 'budget'],
  createSavingsGoalWithdrawal: ['goals', 'budget'],
  createSavingsGoals: ['goals', 'budget'],
  deleteGoalAccountAllocation: ['goals'],
  deleteGoalEvent: ['goals', 'budget'],
  deleteGoalReconciliationRecordsForTransaction: ['goals', 'transactions'],
  deleteGoalV2: ['goals', 'budget', 'transactions'],
  deleteSavingsGoal: ['goals', 'budget', 'transactions'],
  markGoalComplete: ['goals'],
  markGoalIncomplete: ['goals'],
  setSavingsGoalBudgetAmount: ['goals', 'budget'],
  unarchiveGoal: ['goals', 'budget'],
  unarchiveSavingsGoal: ['goals', 'budget'],
  updateAccountIncludeInGoals: ['goals', 'accounts'],
  updateGoalAccountAllocation: ['goals'],
  updateGoalV2: ['goals', 'budget'],
  updateSavingsGoal: ['goals', 'budget'],
  withdrawAllGoalContributionsFromAccount: ['goals', 'accounts'],

  // Reports, forecasts, reviews and advice
  answerProfileQuestion: ['advice'],
  createAiReport: [],
  createReviewCheckin: ['reviews'],
  deleteForecastScenario: ['forecast'],
  deleteReportConfiguration: ['reports'],
  markAdviceItemTaskComplete: ['advice'],
  markAdviceItemTaskIncomplete: ['advice'],
  replaceForecastEvents: ['forecast'],
  resetForecastData: ['forecast'],
  saveForecastAccounts: ['forecast'],
  saveForecastParticipantOverrides: ['forecast'],
  saveForecastPriorityRules: ['forecast'],
  updateForecastScenario: ['forecast'],
  updateForecastScenarioOrder: ['forecast'],
  updateReviewCheckin: ['reviews'],

  // Receipts
  createBulkRetailSync: ['receipts'],
  createRetailSync: ['receipts'],
  createTrustedReceiptSender: ['receipts'],
  deleteTrustedReceiptSender: ['receipts'],
  deleteUnmatchedRetailSync: ['receipts'],
  matchRetailTransaction: ['receipts', 'transactions'],
  resendTrustedReceiptSenderVerification: [],
  startRetailSync: ['receipts'],
  unmatchRetailTransaction: ['receipts', 'transactions'],
  updateRetailVendorSettings: ['receipts'],
  verifyTrustedReceiptSender: ['receipts'],

  // The household, its businesses and its members
  createHouseholdAccessGrant: ['household'],
  deleteBusinessEntity: ['businesses', 'accounts', 'transactions'],
  deleteBusinessEntityLogo: ['businesses'],
  deleteHousehold: [],
  deleteUserFromHousehold: ['household', 'accounts', 'transactions'],
  deleteUserProfilePicture: ['household'],
  dismissBusinessEntitiesBanner: [],
  initScheduleCDefaultMappings: ['taxes'],
  inviteUserToHousehold: ['household'],
  recordBusinessEntitiesBannerImpression: [],
  resendInviteToHousehold: ['household'],
  revokeConnectedApp: ['household'],
  revokeHouseholdAccessGrant: ['household'],
  revokeInviteToHousehold: ['household'],
  setUserProfilePicture: ['household'],
  startDownloadScheduleCSession: [],
  toggleSupportAccountAccess: ['household'],
  updateDashboardConfig: [],
  updateDoNotSellOrShare: [],
  updateHouseholdPreferences: ['household', 'budget'],
  updateHouseholdProfile: ['household'],
  updateMe: ['household'],
  updateMyHousehold: ['household'],
  updateUserFinancialProfile: ['household', 'profile'],
  updateUserProfile: ['profile'],
  upsertBusinessEntity: ['businesses'],

  // The member alone
  cancelMessageThread: ['assistant'],
  checkActivity: [],
  createFeedbackEvent: [],
  deleteAllMessageThreads: ['assistant'],
  didRequestAppStoreReview: [],
  getCloudinaryUploadInfo: [],
  setUserOnboardingFinancialGoals: ['profile'],
  submitAssistantFeedback: [],
  updateCompany: ['subscription'],
  updateNotificationPreferences: ['notifications'],
  updateSubscriptionSponsor: ['subscription'],
};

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
  | 'rules'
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
  bulkDeleteTransactions: ['transactions', 'accounts', 'goals'],
  bulkUpdateTransactions: ['transactions', 'accounts', 'goals'],
  createTransaction: ['transactions', 'accounts', 'goals'],
  deleteSyncedTransactions: ['transactions', 'accounts', 'goals'],
  deleteTransaction: ['transactions', 'accounts', 'goals'],
  deleteTransactionAttachment: ['transactions'],
  deleteTransactions: ['transactions', 'accounts', 'goals'],
  getTransactionAttachmentUploadInfo: [],
  moveTransactions: ['transactions', 'accounts', 'goals'],
  parseStatement: [],
  undoStatementImport: [],
  updateTransaction: ['transactions', 'accounts', 'goals'],
  updateTransactionSplit: ['transactions', 'goals'],

  // Tags, categories and merchants. Transactions carry all three.
  createTransactionTag: ['tags'],
  deleteTransactionTag: ['tags', 'transactions', 'rules'],
  setTransactionTags: ['transactions'],
  updateTransactionTag: ['tags'],
  updateTransactionTagOrder: ['tags'],
  createCategory: ['categories', 'budget'],
  createCategoryGroup: ['categories', 'budget'],
  deleteCategory: ['categories', 'budget', 'transactions', 'rules'],
  deleteCategoryGroup: ['categories', 'budget', 'transactions'],
  restoreCategory: ['categories', 'budget'],
  updateCategory: ['categories', 'budget', 'transactions'],
  updateCategoryGroup: ['categories', 'budget'],
  updateCategoryGroupOrder: ['categories', 'budget'],
  updateCategoryOrderInCategoryGroup: ['categories', 'budget'],
  deleteMerchant: ['merchants', 'transactions', 'recurring', 'rules'],
  setMerchantLogo: ['merchants'],
  updateMerchant: ['merchants', 'transactions', 'recurring', 'rules'],

  // Rules. Saving one may change existing transactions in any way.
  createTransactionRuleV2: ['rules', 'transactions', 'merchants', 'accounts', 'goals', 'recurring'],
  deleteTransactionRule: ['rules', 'merchants'],
  updateTransactionRuleV2: ['rules', 'transactions', 'merchants', 'accounts', 'goals', 'recurring'],

  // Accounts, investments and institutions
  createAccountsFromPlaidToken: ['institutions', 'accounts', 'transactions', 'investments', 'goals'],
  createCoinbaseAccount: ['institutions', 'accounts', 'transactions', 'investments', 'goals'],
  createFinicityConnectFixUrl: [],
  createFinicityConnectUrl: [],
  createFinicityCredentials: ['institutions', 'accounts', 'transactions', 'investments', 'goals'],
  createInstitutionIssueReport: [],
  createManualAccount: ['accounts'],
  createMxConnectFixUrl: [],
  createMxConnectUrl: [],
  createMxCredentials: ['institutions', 'accounts', 'transactions', 'investments', 'goals'],
  createPlaidLinkToken: [],
  createSyncedRealEstateAccount: ['accounts', 'institutions'],
  createSyncedVehicleAccount: ['accounts', 'institutions'],
  deleteAccount: ['accounts', 'transactions', 'investments', 'goals'],
  deleteAccountLogo: ['accounts'],
  deleteCredential: ['institutions', 'accounts', 'transactions', 'investments', 'goals'],
  deleteSyncedSnapshots: ['accounts', 'goals'],
  disableCredentialAndDeleteFromDataProvider: ['institutions', 'accounts'],
  endBrowserAutomation: [],
  fixCoinbaseCredential: ['institutions', 'accounts'],
  forceRefreshAccount: [],
  forceRefreshAllAccounts: [],
  requestInstitution: [],
  runBrowserAgent: [],
  setAccountLogo: ['accounts'],
  syncAppleFinanceKitAccountInfo: ['institutions', 'accounts', 'transactions', 'investments', 'goals'],
  syncCredentialAfterReconnect: ['institutions', 'accounts', 'transactions', 'investments', 'goals'],
  undeleteAccount: ['accounts', 'transactions', 'investments', 'goals'],
  updateAccount: ['accounts', 'transactions', 'investments', 'goals'],
  updateAccountGroupOrder: [],
  updateAccountOrder: ['accounts'],
  updateCredential: ['institutions', 'accounts'],
  updateAccounts: ['accounts', 'transactions', 'investments', 'goals'],
  clearSecurityClassification: ['investments'],
  createManualHolding: ['investments', 'accounts', 'goals'],
  createManualInvestmentsAccount: ['accounts', 'investments'],
  deleteHolding: ['investments', 'accounts', 'goals'],
  setHoldingClassification: ['investments'],
  setSecurityClassification: ['investments'],
  updateHolding: ['investments', 'accounts', 'goals'],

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
  resetRecurringMerchantSearch: ['recurring', 'transactions'],
  reviewRecurringStream: ['recurring', 'transactions', 'accounts'],
  toggleBillSyncTracking: ['recurring', 'credit'],
  triggerRecurringMerchantSearch: [],
  updateBillAmount: ['recurring'],
  updateBillPaid: ['recurring'],
  createSpinwheelAccountMapping: ['credit', 'accounts', 'recurring'],
  createSpinwheelToken: ['credit', 'recurring'],
  disconnectSpinwheel: ['credit', 'recurring'],
  toggleCreditScoreTracking: ['credit'],

  // Goals
  archiveGoal: ['goals', 'budget'],
  archiveSavingsGoal: ['goals', 'budget'],
  completeSavingsGoalsMigration: ['goals', 'budget'],
  createGoalAccountAllocation: ['goals'],
  createGoalAccountInitialContributions: ['goals', 'accounts'],
  createGoals: ['goals', 'budget'],
  createOrUpdateGoalPlannedContribution: ['goals', 'budget'],
  createSavingsGoalContribution: ['goals', 'budget'],
  createSavingsGoalWithdrawal: ['goals', 'budget'],
  createSavingsGoals: ['goals', 'budget'],
  deleteGoalAccountAllocation: ['goals'],
  deleteGoalEvent: ['goals', 'budget'],
  deleteGoalReconciliationRecordsForTransaction: ['goals', 'transactions'],
  deleteGoalV2: ['goals', 'budget', 'transactions', 'rules'],
  deleteSavingsGoal: ['goals', 'budget', 'transactions', 'rules'],
  dispatchSavingsGoalMigration: ['goals', 'budget'],
  linkTransactionToGoal: ['goals', 'budget', 'transactions'],
  markGoalComplete: ['goals'],
  markGoalIncomplete: ['goals'],
  reconcileExternalSpending: ['goals', 'transactions'],
  setSavingsGoalBudgetAmount: ['goals', 'budget'],
  spendFromGoal: ['goals', 'budget', 'transactions'],
  unarchiveGoal: ['goals', 'budget'],
  unarchiveSavingsGoal: ['goals', 'budget'],
  updateAccountIncludeInGoals: ['goals', 'accounts'],
  updateGoalAccountAllocation: ['goals'],
  updateGoalEvent: ['goals', 'budget'],
  updateGoalPriorities: ['goals'],
  updateGoalV2: ['goals', 'budget'],
  updateSavingsGoal: ['goals', 'budget'],
  updateSavingsGoalsPriorities: ['goals', 'budget'],
  withdrawAllGoalContributionsFromAccount: ['goals', 'budget', 'accounts'],

  // Reports, forecasts, reviews and advice
  answerProfileQuestion: ['advice'],
  createAiReport: [],
  createReviewCheckin: ['reviews'],
  deleteForecastScenario: ['forecast'],
  deleteReportConfiguration: ['reports'],
  markAdviceItemTaskComplete: ['advice'],
  markAdviceItemTaskIncomplete: ['advice'],
  setFinancialInsightsEnabled: ['advice', 'household'],
  softDeleteFinancialInsight: ['advice'],
  updateFinancialInsightStatus: ['advice'],
  replaceForecastEvents: ['forecast'],
  resetForecastData: ['forecast'],
  saveForecastAccounts: ['forecast'],
  saveForecastParticipantOverrides: ['forecast'],
  saveForecastPriorityRules: ['forecast'],
  updateForecastScenario: ['forecast'],
  updateForecastScenarioOrder: ['forecast'],
  updateReviewCheckin: ['reviews'],

  // Receipts
  completeRetailSync: ['receipts', 'transactions'],
  // A job joins the list when it is started.
  createBulkRetailSync: [],
  createRetailSync: [],
  createTrustedReceiptSender: ['receipts'],
  deleteTrustedReceiptSender: ['receipts'],
  deleteUnmatchedRetailSync: ['receipts'],
  matchRetailTransaction: ['receipts', 'transactions'],
  resendTrustedReceiptSenderVerification: [],
  startRetailSync: ['receipts'],
  unmatchRetailTransaction: ['receipts', 'transactions'],
  updateRetailOrder: ['receipts', 'transactions'],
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
  createMessageThread: ['assistant'],
  checkActivity: [],
  clearAllActivities: ['notifications'],
  createFeedbackEvent: [],
  deleteAllMessageThreads: ['assistant'],
  deleteMessageThread: ['assistant'],
  recordSmartPromptClick: [],
  recordSmartPromptImpressions: [],
  sendMessage: ['assistant'],
  didRequestAppStoreReview: [],
  dismissActivity: [],
  getCloudinaryUploadInfo: [],
  markActivityAsRead: [],
  markAllActivityAsRead: [],
  setUserOnboardingFinancialGoals: ['profile'],
  submitAssistantFeedback: [],
  updateCompany: ['subscription'],
  updateAllNotificationPreferencesForPlatform: ['notifications'],
  updateNotificationPreferences: ['notifications'],
  updateSubscriptionSponsor: ['subscription'],
  withdrawWrites: [],
};

/** What only the screen that sent it sees at once, but others do on their own devices. */
export const topicsOnOtherDevices: Partial<Record<keyof Mutation, readonly Topic[]>> = {
  checkActivity: ['notifications'],
  dismissActivity: ['notifications'],
  markActivityAsRead: ['notifications'],
  markAllActivityAsRead: ['notifications'],
  updateAccountGroupOrder: ['accounts'],
  updateDashboardConfig: ['household'],
};

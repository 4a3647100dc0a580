/*
 * Tells for each mutation which kinds of records it changes, and whether sending it twice would
 * leave two entries. Both facts come from the same table: a row made by `adds` lists topics like
 * any other, but its array is also noted in a set while the module loads, and `doesAdd` later asks
 * whether a mutation's row is in there. The table's type demands a row for every generated
 * mutation, so a new one in the schema doesn't compile until somebody has decided what it changes.
 * The second table has entries just for mutations whose row in the first is empty.
 */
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
 * Holds the rows themselves, not their content, since a set compares arrays by identity.
 * `updateTransactionTag` and `createTransactionTag` both list 'tags', but only the array of the
 * second is in here. A row that is copied, for example by spreading it into a new array, therefore
 * loses its mark. The set is filled while `topicsByMutation` is evaluated, so it has to stand
 * above that table: below it, the first call of `adds` would throw. Nothing is added afterwards,
 * as `adds` isn't exported.
 */
const additions = new Set<readonly Topic[]>();

/** For a write that doubles if it is sent twice: the second one doesn't replace the first, and a person would have both. */
function adds(...topics: Topic[]): readonly Topic[] {
  // Each call gets a new array from its rest parameter, also when it is called without topics.
  // That keeps two things apart which look alike: `createAiReport: adds()` makes no screen reload
  // but doubles when it is sent twice, while `parseStatement: []` does neither. The array that is
  // noted has to be the one that is returned, or the lookup in `doesAdd` would miss it.
  additions.add(topics);
  return topics;
}

/**
 * What each mutation changes on the server, its side effects included. An empty row changes nothing, starts a job that
 * tells of its end by itself, or is seen only by the screen that sent it.
 */
export const topicsByMutation: Record<Exclude<keyof Mutation, '__typename'>, readonly Topic[]> = {
  // Transactions. Their amounts and dates move the balances of manual accounts.
  addTransactionAttachment: adds('transactions'),
  bulkDeleteTransactions: ['transactions', 'accounts', 'goals'],
  bulkUpdateTransactions: ['transactions', 'accounts', 'goals'],
  createTransaction: adds('transactions', 'accounts', 'goals'),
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
  createTransactionTag: adds('tags'),
  deleteTransactionTag: ['tags', 'transactions', 'rules'],
  setTransactionTags: ['transactions'],
  updateTransactionTag: ['tags'],
  updateTransactionTagOrder: ['tags'],
  createCategory: adds('categories', 'budget'),
  createCategoryGroup: adds('categories', 'budget'),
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
  createTransactionRuleV2: adds('rules', 'transactions', 'merchants', 'accounts', 'goals', 'recurring'),
  deleteTransactionRule: ['rules', 'merchants'],
  updateTransactionRuleV2: ['rules', 'transactions', 'merchants', 'accounts', 'goals', 'recurring'],

  // Accounts, investments and institutions
  createAccountsFromPlaidToken: adds('institutions', 'accounts', 'transactions', 'investments', 'goals'),
  createCoinbaseAccount: adds('institutions', 'accounts', 'transactions', 'investments', 'goals'),
  createFinicityConnectFixUrl: adds(),
  createFinicityConnectUrl: adds(),
  createFinicityCredentials: adds('institutions', 'accounts', 'transactions', 'investments', 'goals'),
  createInstitutionIssueReport: adds(),
  createManualAccount: adds('accounts'),
  createMxConnectFixUrl: adds(),
  createMxConnectUrl: adds(),
  createMxCredentials: adds('institutions', 'accounts', 'transactions', 'investments', 'goals'),
  createPlaidLinkToken: adds(),
  createSyncedRealEstateAccount: adds('accounts', 'institutions'),
  createSyncedVehicleAccount: adds('accounts', 'institutions'),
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
  createManualHolding: adds('investments', 'accounts', 'goals'),
  createManualInvestmentsAccount: adds('accounts', 'investments'),
  deleteHolding: ['investments', 'accounts', 'goals'],
  setHoldingClassification: ['investments'],
  setSecurityClassification: ['investments'],
  updateHolding: ['investments', 'accounts', 'goals'],

  // Budget, recurring bills and debts
  initializeFlexBudget: ['budget'],
  moveMoneyBetweenCategories: adds('budget'),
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
  createSpinwheelAccountMapping: adds('credit', 'accounts', 'recurring'),
  createSpinwheelToken: adds('credit', 'recurring'),
  disconnectSpinwheel: ['credit', 'recurring'],
  toggleCreditScoreTracking: ['credit'],

  // Goals
  archiveGoal: ['goals', 'budget'],
  archiveSavingsGoal: ['goals', 'budget'],
  completeSavingsGoalsMigration: ['goals', 'budget'],
  createGoalAccountAllocation: adds('goals'),
  createGoalAccountInitialContributions: adds('goals', 'accounts'),
  createGoals: adds('goals', 'budget'),
  createOrUpdateGoalPlannedContribution: ['goals', 'budget'],
  createSavingsGoalContribution: adds('goals', 'budget'),
  createSavingsGoalWithdrawal: adds('goals', 'budget'),
  createSavingsGoals: adds('goals', 'budget'),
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
  spendFromGoal: adds('goals', 'budget', 'transactions'),
  unarchiveGoal: ['goals', 'budget'],
  unarchiveSavingsGoal: ['goals', 'budget'],
  updateAccountIncludeInGoals: ['goals', 'accounts'],
  updateGoalAccountAllocation: ['goals'],
  updateGoalEvent: ['goals', 'budget'],
  updateGoalPriorities: ['goals'],
  updateGoalV2: ['goals', 'budget'],
  updateSavingsGoal: ['goals', 'budget'],
  updateSavingsGoalsPriorities: ['goals', 'budget'],
  withdrawAllGoalContributionsFromAccount: adds('goals', 'budget', 'accounts'),

  // Reports, forecasts, reviews and advice
  answerProfileQuestion: ['advice'],
  createAiReport: adds(),
  createReviewCheckin: adds('reviews'),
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
  createBulkRetailSync: adds(),
  createRetailSync: adds(),
  createTrustedReceiptSender: adds('receipts'),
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
  createHouseholdAccessGrant: adds('household'),
  deleteBusinessEntity: ['businesses', 'accounts', 'transactions'],
  deleteBusinessEntityLogo: ['businesses'],
  deleteHousehold: [],
  deleteUserFromHousehold: ['household', 'accounts', 'transactions'],
  deleteUserProfilePicture: ['household'],
  dismissBusinessEntitiesBanner: [],
  initScheduleCDefaultMappings: ['taxes'],
  inviteUserToHousehold: adds('household'),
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
  upsertBusinessEntity: adds('businesses'),

  // The member alone
  cancelMessageThread: ['assistant'],
  createMessageThread: adds('assistant'),
  checkActivity: [],
  clearAllActivities: ['notifications'],
  createFeedbackEvent: adds(),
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

/**
 * Takes any field name, so the table is read as one with string keys. A name without a row falls
 * back to a new empty array, which can't be in the set, and so counts as not adding. The answer
 * decides what happens to a write that was lost: an addition is never withdrawn, and a changed one
 * names its key instead, whereas any other write is withdrawn before a later one to the same
 * record. For `upsertBusinessEntity` this gives true even when the record exists already;
 * `isAdding` makes the exception for an upsert that carries a record's id.
 */
export const doesAdd = (mutation: string) =>
  additions.has((topicsByMutation as Record<string, readonly Topic[]>)[mutation] ?? []);

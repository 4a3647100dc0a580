/** Why the phone's own financial data is synced. */
export const AppleFinanceKitSyncInitiator = {
  /** The connection was just made. */
  UserInitialSync: 'user_initial_sync',
  /** The older history, after the initial sync. */
  UserHistoricalSync: 'user_historical_sync',
  /** The app came to the foreground. */
  AppResume: 'app_resume',
} as const;
export type AppleFinanceKitSyncInitiator =
  (typeof AppleFinanceKitSyncInitiator)[keyof typeof AppleFinanceKitSyncInitiator];

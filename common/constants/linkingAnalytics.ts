// Apart from `analytics.ts`, because that is loaded at every start. Reports are built on these texts: add to them, but
// don't reword them.

export const ConnectEventNames = {
  AlternativeDataProviderSelected: 'Connect Alternative Data Provider Selected',
  ConnectByDataProviderSelected: 'Connect By Data Provider Selected',
  ConnectInstitutionSelected: 'Connect Institution Selected',
  DataProviderSelectionMenuClicked: 'Connect Data Provider Selection Menu Clicked',
  FallbackDataProviderOffered: 'Connect Fallback Data Provider Offered',
  FirstCredentialMobile: 'First Credential Mobile',
  LinkModalClicked: 'Link Modal Clicked',
} as const;

/** By the names that Plaid gives its events. Those without an entry aren't recorded. */
export const PLAID_EVENT_NAMES = {
  ERROR: 'Plaid Link Errored',
  EXIT: 'Plaid Link Exited',
  FAIL_OAUTH: 'Plaid Link OAuth Failed',
  HANDOFF: 'Plaid Link Completed',
  OPEN: 'Plaid Link Opened',
  OPEN_OAUTH: 'Plaid Link OAuth Opened',
  SEARCH_INSTITUTION: 'Plaid Link Institution Searched',
  SELECT_INSTITUTION: 'Plaid Link Institution Selected',
  SUBMIT_CREDENTIALS: 'Plaid Link Credentials Submitted',
  SUBMIT_MFA: 'Plaid Link MFA Submitted',
  TRANSITION_VIEW: 'Plaid Link View Changed',
} as const;

/**
 * `Event` names no outcome, unlike the completed and errored texts, so a report that counts how
 * sessions ended has to leave it out. The recorded text is the value: a key can be renamed
 * together with its callers without touching the reports.
 */
export const FinicityEventNames = {
  Opened: 'Finicity Connect Opened',
  Complete: 'Finicity Connect Completed',
  Errored: 'Finicity Connect Errored',
  Event: 'Finicity Connect Event',
} as const;

/**
 * Keys and texts don't match word for word: `Error` stands for "MX Connect Errored" and
 * `StepChange` for "MX Connect Step Changed", so search reports by the value. Match it in full,
 * too. "MX Connect Member Connected" is also the beginning of the text for
 * `MemberConnectedPrimaryAction`, and a search by prefix would count both.
 */
export const MXConnectEventNames = {
  Loaded: 'MX Connect Loaded',
  CredentialsEntered: 'MX Connect Credentials Entered',
  InstitutionsSearched: 'MX Connect Institutions Searched',
  InstitutionSelected: 'MX Connect Institution Selected',
  MemberConnected: 'MX Connect Member Connected',
  MemberConnectedPrimaryAction: 'MX Connect Member Connected Primary Action',
  MemberDeleted: 'MX Connect Member Deleted',
  Error: 'MX Connect Errored',
  MemberStatusUpdate: 'MX Connect Member Status Updated',
  OauthRequested: 'MX Connect OAuth Requested',
  OauthURLOpenError: 'MX Connect OAuth URL Open Errored',
  StepChange: 'MX Connect Step Changed',
  MFASubmitted: 'MX Connect MFA Submitted',
  CredentialsUpdated: 'MX Connect Credentials Updated',
} as const;

/**
 * Tells only that an authorization was opened. How it ended has no text here, so these events
 * alone can't give a success rate.
 */
export const CoinbaseEventNames = { Opened: 'Coinbase Authorization Opened' } as const;

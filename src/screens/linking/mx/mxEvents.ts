/*
 * Names the events of MX's widget and sorts them for the screen that listens. One table gives each
 * its analytics name, and a list picks those that point to trouble with the connection. The screen
 * compares incoming types with these strings, so all three have to stay in step when an event is
 * added.
 */
import { MXConnectEventNames } from '@common/constants/linkingAnalytics';

/**
 * The values are matched exactly against what the widget sends; a changed string raises no error,
 * its event just stops being recognised. The literal types let the tables below use them as keys.
 */
export const MXEventName = {
  ConnectLoaded: 'mx/connect/loaded',
  EnterCredentials: 'mx/connect/enterCredentials',
  InstitutionSearch: 'mx/connect/institutionSearch',
  InstitutionSelected: 'mx/connect/selectedInstitution',
  MemberConnected: 'mx/connect/memberConnected',
  MemberConnectedPrimaryAction: 'mx/connect/connected/primaryAction',
  MemberDeleted: 'mx/connect/memberDeleted',
  MemberCreateError: 'mx/connect/createMemberError',
  MemberError: 'mx/connect/memberError',
  MemberStatusUpdate: 'mx/connect/memberStatusUpdate',
  OauthError: 'mx/connect/oauthError',
  OauthRequested: 'mx/connect/oauthRequested',
  /** Not the widget's: an institution's sign-in page couldn't be opened. */
  OauthURLOpenError: 'mx/connect/oauthURLOpenError',
  StepChange: 'mx/connect/stepChange',
  SubmitMFA: 'mx/connect/submitMFA',
  UpdateCredentials: 'mx/connect/updateCredentials',
} as const;

/**
 * Leads from the widget's string to a key of MXConnectEventNames: 'mx/connect/submitMFA' gives
 * 'MFASubmitted'. Three different failures share 'Error', so reports can tell them apart by their
 * payload alone. The type is partial over any string, which makes readers deal with an unknown
 * event.
 */
export const MXAnalyticsNameMapping: Partial<Record<string, keyof typeof MXConnectEventNames>> = {
  [MXEventName.ConnectLoaded]: 'Loaded',
  [MXEventName.EnterCredentials]: 'CredentialsEntered',
  [MXEventName.InstitutionSearch]: 'InstitutionsSearched',
  [MXEventName.InstitutionSelected]: 'InstitutionSelected',
  [MXEventName.MemberConnected]: 'MemberConnected',
  [MXEventName.MemberConnectedPrimaryAction]: 'MemberConnectedPrimaryAction',
  [MXEventName.MemberDeleted]: 'MemberDeleted',
  [MXEventName.MemberCreateError]: 'Error',
  [MXEventName.MemberError]: 'Error',
  [MXEventName.MemberStatusUpdate]: 'MemberStatusUpdate',
  [MXEventName.OauthError]: 'Error',
  [MXEventName.OauthRequested]: 'OauthRequested',
  [MXEventName.OauthURLOpenError]: 'OauthURLOpenError',
  [MXEventName.StepChange]: 'StepChange',
  [MXEventName.SubmitMFA]: 'MFASubmitted',
  [MXEventName.UpdateCredentials]: 'CredentialsUpdated',
};

/** The steps after which the connection is to blame if the person leaves without success. */
export const MX_CONNECTIVITY_ISSUE_EVENTS: readonly string[] = [
  MXEventName.EnterCredentials,
  MXEventName.MemberCreateError,
  MXEventName.MemberError,
  MXEventName.OauthError,
  MXEventName.SubmitMFA,
];

/** What Finicity tells of a step that the person took. */
export type FinicityUserEvent = Record<string, unknown> & { action?: string; success?: boolean; errorCode?: number };

const WRONG_LOGIN = 103;

/** Whether a step failed for another reason than a wrong login. */
export function isConnectivityIssue({ data }: { data: FinicityUserEvent }) {
  const { action, success, errorCode } = data;
  if (action === 'OAuthConnectionFailure') return true;
  if (success !== false) return false;
  return action === 'OAuthSignInAttempt' || (action === 'SignInAttempt' && Number(errorCode) !== WRONG_LOGIN);
}

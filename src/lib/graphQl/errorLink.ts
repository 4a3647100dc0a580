import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { ErrorLink } from '@apollo/client/link/error';
import { type GraphQLFormattedError, OperationTypeNode } from 'graphql';

import { firstErrorWithCode, GraphQlError } from '@/lib/errors/errors';
import { handleGraphQlError } from '@/lib/errors/reporting';
import { appRequests } from '@/lib/links/appRequests';
import { showDemoHouseholdAlert } from '@/lib/privacy/showDemoHouseholdAlert';
import { signOutIfTokenIsCurrent } from '@/lib/rest/refusedToken';
import { getSession, signOut, stopActingAsUser } from '@/lib/rest/session';
import { showAlert } from '@/platform/alert';
import { ErrorCode } from '@common/generated/graphql';
import { TOO_MANY_REQUESTS_MESSAGE } from '@common/rules/signals';
import { BLOCKED_HOUSEHOLD_MESSAGE } from '@common/rules/texts';

declare module '@apollo/client' {
  interface DefaultContext {
    /** The caller tells the user about `TOO_MANY_REQUESTS` itself. */
    skipGlobalRateLimitHandler?: boolean;
    /** The user to act as for this request alone, to find out whether they let that happen. */
    triedActAsUserId?: string;
    /** The token that the request carried, noted by the header link. */
    sentToken?: string;
    /** The HTTP answer, noted by the transport. */
    response?: { status: number };
  }
}

const DEMO_ALERT_INTERVAL_MS = 2000;
const RATE_LIMIT_MESSAGE = 'Too many requests. Please try again later.';

/** Decides what the app does about a failed operation before its caller hears of it. */
export function createErrorLink() {
  let demoAlertShownAt = -Infinity;

  /** Acts on the codes that mean the same on every screen; false when there is none. */
  function handleKnownCode(errors: readonly GraphQLFormattedError[], skipRateLimitAlert?: boolean) {
    const rateLimit = firstErrorWithCode(errors, ErrorCode.TOO_MANY_REQUESTS);
    if (rateLimit) {
      const { message } = rateLimit;
      if (!skipRateLimitAlert) {
        showAlert(message && message !== TOO_MANY_REQUESTS_MESSAGE ? message : RATE_LIMIT_MESSAGE);
      }
      return true;
    }

    const block = firstErrorWithCode(errors, ErrorCode.SUSPICIOUS_HOUSEHOLD_BLOCKED);
    if (block) {
      signOut();
      showAlert(block.message || BLOCKED_HOUSEHOLD_MESSAGE);
      appRequests.openLogin();
      return true;
    }

    const refusedAct = firstErrorWithCode(errors, ErrorCode.ACT_AS_USER_REFUSED);
    if (refusedAct) {
      // Every request under way is refused, and the first has ended it.
      if (getSession().actAsUserId) {
        stopActingAsUser();
        showAlert(refusedAct.message, 'Please sign in again to go on as yourself.');
        appRequests.openLogin();
      }
      return true;
    }

    if (firstErrorWithCode(errors, ErrorCode.DEMO_HOUSEHOLD_ACTION_BLOCKED)) {
      if (Date.now() - demoAlertShownAt >= DEMO_ALERT_INTERVAL_MS) {
        demoAlertShownAt = Date.now();
        showDemoHouseholdAlert();
      }
      return true;
    }
    return false;
  }

  return new ErrorLink(({ error, operation, forward }) => {
    const { response, sentToken = '', skipGlobalRateLimitHandler, triedActAsUserId } = operation.getContext();
    // A write whose answer was lost may have been done, so it is never sent again.
    const canRepeat = operation.operationType !== OperationTypeNode.MUTATION;

    if (response?.status === 401) {
      signOutIfTokenIsCurrent(sentToken);
      // Still signed in: the token was replaced on the way, and the new one will do.
      return canRepeat && getSession().token ? forward(operation) : undefined;
    }

    // Its caller tells how it went.
    if (triedActAsUserId) return;

    const graphQLErrors = CombinedGraphQLErrors.is(error) ? error.errors : undefined;
    if (graphQLErrors && handleKnownCode(graphQLErrors, skipGlobalRateLimitHandler)) return;

    handleGraphQlError(
      new GraphQlError(operation.operationName, graphQLErrors ? { graphQLErrors } : { networkError: error }),
    );
    return canRepeat ? forward(operation) : undefined;
  });
}

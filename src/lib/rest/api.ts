/*
 * Creates the client for the app's REST calls and decides what follows a failure. Address, token
 * and acted-as user come from the session at each call, so a login or a change of server applies
 * to the next one.
 */
import { addBreadcrumb } from '@/lib/errors/errorService';
import { redactSensitiveRequestData, stripQuery } from '@/lib/errors/redact';
import { appVersion, clientPlatform, userAgentOverride } from '@/platform/appInfo';

import { getDeviceUUID } from './deviceUUID';
import { QuorvanRestApi, type RestFailure } from './QuorvanRestApi';
import { signOutIfTokenIsCurrent } from './refusedToken';
import { getSession } from './session';

function onError({ request, error, sentToken }: RestFailure) {
  // A 401 to a call without a token says nothing about the session. The token is handed on so that
  // a login made in the meantime isn't undone.
  if (error.status === 401 && sentToken !== undefined) signOutIfTokenIsCurrent(sentToken);
  addBreadcrumb({
    message: 'API error',
    category: 'api',
    data: {
      responseCode: error.status,
      url: stripQuery(request.url),
      method: request.method,
      // Masked by the error service, as the body in every breadcrumb is. Files stay out.
      data: typeof request.body === 'string' ? request.body : undefined,
      response: redactSensitiveRequestData(error.data),
    },
  });
}

export const api = new QuorvanRestApi({
  baseUrlProvider: () => getSession().apiUrl,
  userTokenProvider: () => getSession().token,
  actAsUserProvider: () => getSession().actAsUserId,
  deviceUUIDProvider: getDeviceUUID,
  clientPlatform,
  userAgentOverride,
  quorvanClient: 'quorvan-mobile-app-rest',
  clientVersion: appVersion,
  onError,
});

export const { get, post, patch, del } = api;

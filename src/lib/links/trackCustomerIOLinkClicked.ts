import { APIError } from '@/lib/errors/errors';
import { sendRequest } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { settings } from '@/lib/settings';

import { isSafeLinkId } from './isSafeLinkId';

/** Reports a tap on a link in a marketing message. An id that could lead to another path is not sent. */
export async function trackCustomerIOLinkClicked(linkId: string) {
  if (!isSafeLinkId(linkId)) return;
  const baseUrl = settings.linkClicksUrl || getSession().apiUrl;
  const response = await sendRequest({ method: 'POST', url: `${baseUrl}/click/${linkId}` });
  if (response.status !== 200) throw new APIError(response);
  return response;
}

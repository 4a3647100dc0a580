/*
 * Posts the user's comments, with the last event's id and the name and email from the store, to
 * the error-reporting service, or captures them as a message when there is no DSN.
 */
import { post } from '@/lib/rest/api';
import { getSentryDsn } from '@/state/appSettings/selectors';
import { getStore } from '@/state/storeRef';
import { getUserEmail, getUserName } from '@/state/user/selectors';

import { captureMessage, getLastEventId } from './errorService';

const FEEDBACK_PATH = '/api/0/projects/quorvan/mobile/user-feedback/';
const ANONYMOUS_EMAIL = 'anonymous@example.com';

/** Attaches the user's account of a crash to the last error report. */
export async function sendUserFeedback(comments: string) {
  const state = getStore().getState();
  const data = {
    comments,
    event_id: getLastEventId(),
    name: getUserName(state) || 'Anonymous',
    email: getUserEmail(state) || ANONYMOUS_EMAIL,
  };

  const dsn = getSentryDsn();
  if (!dsn) return captureMessage('User feedback', { extra: data });
  // `origin` leaves out the DSN's credentials and path, so the fixed path is joined to scheme and
  // host alone.
  await post(new URL(dsn).origin + FEEDBACK_PATH, {
    data,
    overrideHeaders: { Authorization: `DSN ${dsn}`, 'Content-Type': 'application/json' },
  });
}

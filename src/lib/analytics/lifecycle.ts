import { appVersion } from '@/platform/appInfo';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { storage } from '@/platform/storage';

import { type EventProperties, pipeline } from './pipeline';

const LAST_VISIT_KEY = 'quorvanLastVisit';
/** Whoever is back sooner goes on with the session. */
const LONGEST_BREAK_MS = 5 * 60_000;

type Visit = {
  version: string;
  /** When the session began, in milliseconds. */
  sessionId: number;
  /** When the app was last in front. */
  seenAt: number;
};

const record = (name: string, properties?: EventProperties) => pipeline.send('track', name, properties);

async function readLastVisit() {
  const text = await storage.getItem(LAST_VISIT_KEY).catch(() => null);
  return text ? (JSON.parse(text) as Visit) : undefined;
}

/** Goes on with the last visit's session, or begins another. Gives its id. */
function enterSession(last: Visit | undefined) {
  const now = Date.now();
  const isSameSession = last && now - last.seenAt < LONGEST_BREAK_MS;
  const sessionId = isSameSession ? last.sessionId : now;
  pipeline.setSession(sessionId);
  if (last && !isSameSession) {
    record('Session Ended', { ended_session_id: last.sessionId, duration_ms: last.seenAt - last.sessionId });
  }
  if (!isSameSession) record('Session Started');
  return sessionId;
}

/** Records installations, updates, launches, returns and sessions. The way out is tracked with the app's own events. */
export async function followLifecycle() {
  let visit = await readLastVisit();

  function remember(sessionId: number) {
    visit = { version: appVersion, sessionId, seenAt: Date.now() };
    storage.setItem(LAST_VISIT_KEY, JSON.stringify(visit)).catch(() => undefined);
  }
  function open(isReturn: boolean) {
    remember(enterSession(visit));
    record('Application Opened', { version: appVersion, from_background: isReturn });
  }

  if (!visit) record('Application Installed', { version: appVersion });
  else if (visit.version !== appVersion) {
    record('Application Updated', { version: appVersion, previous_version: visit.version });
  }
  open(false);

  let isAway = false;
  onAppStateChange((status) => {
    // A system prompt makes the app inactive, but nobody has left.
    if (status === AppStateStatus.Inactive) return;
    if (status === AppStateStatus.Background && visit) remember(visit.sessionId);
    else if (isAway) open(true);
    isAway = status === AppStateStatus.Background;
  });
}

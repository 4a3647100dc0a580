import { once } from 'es-toolkit';

import { createOutbox } from '@/lib/outbox';
import { settings } from '@/lib/settings';
import { storage } from '@/platform/storage';
import { randomUUID } from '@/platform/uuid';

export type EventProperties = Record<string, unknown>;

type AnalyticsMessage = {
  /** The collector passes each kind on to the services that want it. */
  type: 'track' | 'screen' | 'identify' | 'attribution';
  name?: string;
  properties?: EventProperties;
  messageId: string;
  time: string;
  sessionId?: number;
  traits: { userId?: string; anonymousId?: string; email?: string; name?: string };
};

const ANONYMOUS_ID_KEY = 'quorvanAnonymousId';
const BATCH_DELAY_MS = 10_000;

let anonymousId: string | undefined;
let userTraits: AnalyticsMessage['traits'] = {};
let sessionId: number | undefined;

export const analyticsMessages = createOutbox<AnalyticsMessage>({
  getUrl: () => settings.analyticsUrl,
  getAuthorization: () => settings.analyticsWriteKey && `Bearer ${settings.analyticsWriteKey}`,
  delayMs: BATCH_DELAY_MS,
});

/** The id of this installation, which ties events from before a sign-in to those after it. */
export const getSegmentAnonymousIdAsync = once(async () => {
  try {
    anonymousId = (await storage.getItem(ANONYMOUS_ID_KEY)) ?? randomUUID();
    await storage.setItem(ANONYMOUS_ID_KEY, anonymousId);
  } catch {
    anonymousId ??= randomUUID();
  }
  return anonymousId;
});

function send(type: AnalyticsMessage['type'], name?: string, properties?: EventProperties) {
  analyticsMessages.add({
    type,
    name,
    properties,
    messageId: `mobile-${Date.now()}-${randomUUID()}`,
    time: new Date().toISOString(),
    sessionId,
    traits: { anonymousId, ...userTraits },
  });
}

/** The one way out for events. They stay on the device unless the settings name a collector. */
export const pipeline = {
  send,
  identify(userId: string, traits: { email?: string; name?: string }) {
    userTraits = { userId, ...traits };
    send('identify');
  },
  forgetUser() {
    userTraits = {};
  },
  setSession(id: number) {
    sessionId = id;
    // What was recorded before the first session was known belongs to it too.
    for (const message of analyticsMessages.getRecent()) message.sessionId ??= id;
  },
};

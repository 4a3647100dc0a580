import { createHmac, timingSafeEqual } from 'node:crypto';
import { requireSelf } from '../auth/sessions.ts';
import type { Context, Services } from '../frame/context.ts';
import { DAY_MS } from '../frame/dates.ts';

/** How long a chat can stay open before it has to ask again who the member is. */
const VALID_MS = DAY_MS;

export interface ChatIdentity {
  userId: string;
  /** In seconds since 1970. */
  epoch: number;
  signature: string;
}

function sign({ settings, secretBox }: Services, userId: string, epoch: number) {
  const text = `${userId}:${epoch}`;
  return settings.supportChatKey
    ? createHmac('sha256', settings.supportChatKey).update(text).digest('hex')
    : secretBox.mark(`support chat ${text}`);
}

/** Proves to the chat's page, which knows no session, who the member is. */
export async function issueIdentity(context: Context): Promise<ChatIdentity> {
  const { services, now } = context;
  const { userId } = await requireSelf(context);
  const epoch = Math.floor(now().getTime() / 1000);
  return { userId, epoch, signature: sign(services, userId, epoch) };
}

export function isGenuine(services: Services, { userId, epoch, signature }: ChatIdentity) {
  const [expected, given] = [Buffer.from(sign(services, userId, epoch)), Buffer.from(signature)];
  return expected.length === given.length && timingSafeEqual(expected, given);
}

export const isFresh = ({ epoch }: ChatIdentity, now: Date) => Math.abs(now.getTime() - epoch * 1000) < VALID_MS;

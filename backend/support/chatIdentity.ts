import { createHmac, timingSafeEqual } from 'node:crypto';
import { requireSelf } from '../auth/sessions.ts';
import type { Context, Services } from '../frame/context.ts';
import { DAY_MS } from '../frame/dates.ts';
import type { Row } from '../frame/tables.ts';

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

const toEpoch = (moment: Date) => Math.floor(moment.getTime() / 1000);

/** The last second whose proofs no longer count. */
const endOfAccess = ({ accessEndedAt }: Pick<Row<'signIn'>, 'accessEndedAt'>) =>
  accessEndedAt ? toEpoch(new Date(accessEndedAt)) : 0;

/** Proves to the chat's page, which knows no session, who the member is. */
export async function issueIdentity(context: Context): Promise<ChatIdentity> {
  const { services, now } = context;
  const signIn = await requireSelf(context);
  const { userId } = signIn;
  const epoch = Math.max(toEpoch(now()), endOfAccess(signIn) + 1);
  return { userId, epoch, signature: sign(services, userId, epoch) };
}

export function isGenuine(services: Services, { userId, epoch, signature }: ChatIdentity) {
  const [expected, given] = [Buffer.from(sign(services, userId, epoch)), Buffer.from(signature)];
  return expected.length === given.length && timingSafeEqual(expected, given);
}

export const isFresh = ({ epoch }: ChatIdentity, signIn: Pick<Row<'signIn'>, 'accessEndedAt'>, now: Date) =>
  epoch > endOfAccess(signIn) && Math.abs(now.getTime() - epoch * 1000) < VALID_MS;

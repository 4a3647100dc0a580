import { INVALID_EMAIL_MESSAGE, SENDER_KNOWN_MESSAGE } from '../../common/rules/texts.ts';
import { emailField } from '../auth/fields.ts';
import { checkCode, discardCode, sendCode } from '../auth/mailedCodes.ts';
import { requireSelf } from '../auth/sessions.ts';
import type { Context, Scope, Visit } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';

type Sender = Row<'trustedSender'>;

const MAX_SENDERS = 20;

export const toSenderKey = (email: string) => email.trim().toLowerCase();

/** By the address, so that removing and adding it again brings no new tries. */
const codeOf = ({ householdId }: Scope, { emailKey }: Pick<Sender, 'emailKey'>) =>
  ({ purpose: 'receiptSender', owner: `${householdId} ${emailKey}` }) as const;

export const listSenders = ({ db }: Scope) =>
  db.selectFrom('trustedSender').selectAll().orderBy('createdAt').orderBy('id').execute();

const requireSender = async ({ db }: Scope, id: string) =>
  found(await db.selectFrom('trustedSender').selectAll().where('id', '=', id).executeTakeFirst(), 'address');

/** The household whose receipts come from an address: its member's, or else the one that has verified it. */
export async function findHouseholdOf({ unscopedDb }: Visit, emailKey: string) {
  const member = await unscopedDb
    .selectFrom('user')
    .select('householdId')
    .where('email', '=', emailKey)
    .executeTakeFirst();
  const sender = await unscopedDb
    .selectFrom('trustedSender')
    .select('householdId')
    .where('emailKey', '=', emailKey)
    .where('verifiedAt', 'is not', null)
    .executeTakeFirst();
  return member?.householdId ?? sender?.householdId;
}

/** Mails a code to the address. Whether another household uses it is told only to who can read that mail. */
export async function addSender(context: Context, typed: string) {
  await requireSelf(context);
  const email = typed.trim();
  const emailKey = toSenderKey(email);
  if (!emailField().isValidSync(email)) throw new Refusal(INVALID_EMAIL_MESSAGE, { field: 'email' });
  const senders = await listSenders(context);
  const member = await context.db.selectFrom('user').select('id').where('email', '=', emailKey).executeTakeFirst();
  if (member || senders.some((sender) => sender.emailKey === emailKey)) {
    throw new Refusal(SENDER_KNOWN_MESSAGE, { field: 'email' });
  }
  if (senders.length >= MAX_SENDERS) throw new Refusal(`You can add at most ${MAX_SENDERS} addresses.`);
  const sender = await context.db
    .insertInto('trustedSender')
    .values({ id: newId(), userId: context.userId, email, emailKey, createdAt: context.now().toISOString() })
    .returningAll()
    .executeTakeFirstOrThrow();
  await sendCode(context, codeOf(context, sender), emailKey);
  return sender;
}

export async function resendCode(context: Context, id: string) {
  const sender = await requireSender(context, id);
  if (sender.verifiedAt) throw new Refusal('This address is verified already.');
  await sendCode(context, codeOf(context, sender), sender.emailKey);
}

/** Gives nothing for a wrong code. That is no refusal, which would undo the count of the used try. */
export async function verifySender(context: Context, id: string, code: string) {
  const sender = await requireSender(context, id);
  if (sender.verifiedAt) return sender;
  const key = codeOf(context, sender);
  if ((await checkCode(context, key, code)) !== 'right') return undefined;
  if (await findHouseholdOf(context, sender.emailKey)) {
    throw new Refusal("This address already sends its receipts to another household, and can't serve both.");
  }
  await discardCode(context, key);
  return context.db
    .updateTable('trustedSender')
    .set({ verifiedAt: context.now().toISOString() })
    .where('id', '=', id)
    .returningAll()
    .executeTakeFirstOrThrow();
}

export async function deleteSender(context: Context, id: string) {
  const sender = await requireSender(context, id);
  await discardCode(context, codeOf(context, sender));
  await context.db.deleteFrom('trustedSender').where('id', '=', id).execute();
}

/** What a member forwards after they have left is theirs alone, and may go to another household. */
export async function deleteSendersOf({ db }: Scope, userId: string) {
  const senders = await db.deleteFrom('trustedSender').where('userId', '=', userId).returning('email').execute();
  return senders.map(({ email }) => `Receipts from ${email} no longer come in.`);
}

import { randomInt } from 'node:crypto';
import type { Visit } from '../frame/context.ts';
import { HOUR_MS, MINUTE_MS, stampAfter } from '../frame/dates.ts';
import { Refusal } from '../frame/refusal.ts';
import { refusalResponse } from '../frame/rest.ts';
import type { Row } from '../frame/tables.ts';
import { attempts, tooManyTries } from './attempts.ts';

const TRIES = 5;
const DEFAULT_MINUTES = 30;
/** Each new code brings new tries, so this is what limits guessing. */
const MAX_CODES_PER_HOUR = 6;

type CodeKey = Pick<Row<'mailedCode'>, 'purpose' | 'owner'>;

const MAILS: Record<CodeKey['purpose'], { subject: string; lead: string; minutes?: number }> = {
  signUp: { subject: 'Verify your email', lead: 'Enter this code to finish creating your Quorvan account.' },
  logIn: { subject: 'Your sign-in code', lead: 'Enter this code to sign in to Quorvan on a new device.' },
  newEmail: { subject: 'Verify your new email', lead: 'Enter this code to use this address for Quorvan.' },
  receiptSender: {
    subject: 'Forward receipts from this address',
    lead: 'Enter this code in Quorvan, and a household there takes the receipts that you forward.',
    minutes: 10,
  },
};

const hashCode = ({ services }: Visit, { purpose, owner }: CodeKey, code: string) =>
  services.secretBox.mark(`${purpose} ${owner} ${code}`);

/** A route returns this rather than throwing it, so that the used try stays counted. */
export const wrongCode = () => refusalResponse(new Refusal('This code is incorrect or has expired.'));

/** Mails a new code, which takes the place of an earlier one. */
export async function sendCode(visit: Visit, key: CodeKey, email: string) {
  if ((await attempts(visit, `codes ${key.purpose} ${key.owner}`, HOUR_MS).add()) > MAX_CODES_PER_HOUR) {
    throw tooManyTries();
  }
  const { subject, lead, minutes = DEFAULT_MINUTES } = MAILS[key.purpose];
  const code = String(randomInt(1_000_000)).padStart(6, '0');
  const values = {
    email,
    codeHash: hashCode(visit, key, code),
    triesLeft: TRIES,
    expiresAt: stampAfter(visit.now(), minutes * MINUTE_MS),
  };
  await visit.unscopedDb
    .insertInto('mailedCode')
    .values({ ...key, ...values })
    .onConflict((conflict) => conflict.doUpdateSet(values))
    .execute();
  visit.sendMail({ to: email, subject, text: `${lead} It works for ${minutes} minutes.`, code });
}

export function findCode({ unscopedDb }: Visit, { purpose, owner }: CodeKey) {
  return unscopedDb
    .selectFrom('mailedCode')
    .selectAll()
    .where('purpose', '=', purpose)
    .where('owner', '=', owner)
    .executeTakeFirst();
}

/** A wrong code uses up a try; a right one stays valid until `discardCode`. "gone": expired, used up or never sent. */
export async function checkCode(visit: Visit, key: CodeKey, code: string): Promise<'right' | 'wrong' | 'gone'> {
  const stored = await findCode(visit, key);
  if (!stored || stored.triesLeft <= 0 || stored.expiresAt <= visit.now().toISOString()) return 'gone';
  if (hashCode(visit, key, code.trim()) === stored.codeHash) return 'right';
  await visit.unscopedDb
    .updateTable('mailedCode')
    .set({ triesLeft: stored.triesLeft - 1 })
    .where('purpose', '=', key.purpose)
    .where('owner', '=', key.owner)
    .execute();
  return 'wrong';
}

/**
 * Counted when a member opens a mailed link and chooses a password there. It shows that they read their mail, which is all
 * that a mailed code would show, so the sign-in that follows needs none.
 */
export const openedMailedLinks = (visit: Visit, userId: string) =>
  attempts(visit, `mailed link ${userId}`, DEFAULT_MINUTES * MINUTE_MS);

export async function discardCode({ unscopedDb }: Visit, { purpose, owner }: CodeKey) {
  await unscopedDb.deleteFrom('mailedCode').where('purpose', '=', purpose).where('owner', '=', owner).execute();
}

import type { Transact, Visit } from '../frame/context.ts';
import { MINUTE_MS, stampAfter } from '../frame/dates.ts';
import { verifyPassword } from './passwords.ts';
import { findSignIn, type SignIn } from './signIns.ts';

/** Whoever lost an answer presses again within minutes. */
const LIFE_MS = 10 * MINUTE_MS;

/**
 * What somebody has proven themselves with, such as a code that works only once. Anything that could be guessed needs the
 * device beside it, whose name nobody else knows.
 */
type Proof = readonly (string | undefined)[];

export const onDevice = ({ deviceId }: Visit, ...proof: string[]): Proof => [deviceId, ...proof];

const markOf = ({ services }: Visit, proof: Proof) => services.secretBox.mark(JSON.stringify(proof));

/** Notes a proof that is used up, so that its repeat isn't refused when the answer was lost. */
export async function noteProof(
  visit: Visit,
  { userId, householdId }: Pick<SignIn, 'userId' | 'householdId'>,
  proof: Proof,
) {
  if (!proof[0]) return;
  const expiresAt = stampAfter(visit.now(), LIFE_MS);
  await visit.unscopedDb
    .insertInto('usedProof')
    .values({ userId, householdId, proofHash: markOf(visit, proof), expiresAt })
    .onConflict((conflict) => conflict.column('proofHash').doUpdateSet({ expiresAt }))
    .execute();
}

/** The member who has just used the proof. */
export async function findProven(visit: Visit, proof: Proof) {
  const used = await visit.unscopedDb
    .selectFrom('usedProof')
    .select('userId')
    .where('proofHash', '=', markOf(visit, proof))
    .where('expiresAt', '>', visit.now().toISOString())
    .executeTakeFirst();
  return used && findSignIn(visit.unscopedDb, used);
}

const lastWith = new Map<string, Promise<unknown>>();

/**
 * Hashing a password takes several transactions. Whoever comes with the same proof meanwhile waits: a repeat meets what the
 * first has done, and guesses can't be tried side by side.
 */
export async function inTurnWith<Answer>(proof: Proof, work: () => Promise<Answer>): Promise<Answer> {
  const key = JSON.stringify(proof);
  const earlier = lastWith.get(key);
  const answer = earlier ? earlier.then(work, work) : work();
  lastWith.set(key, answer);
  try {
    return await answer;
  } finally {
    if (lastWith.get(key) === answer) lastWith.delete(key);
  }
}

/** The member who has just used the proof, if the password that came with it is theirs. There is one try. */
export async function findRepeating(transact: Transact<Visit>, proof: Proof, password: string, peer: string) {
  const member = await transact((visit) => findProven(visit, proof));
  if (!member || (await verifyPassword(password, member.passwordHash, peer))) return member;
  await transact(({ unscopedDb }) => unscopedDb.deleteFrom('usedProof').where('userId', '=', member.userId).execute());
  return undefined;
}

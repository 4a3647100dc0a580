import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { PASSWORD_RULES } from '../../common/rules/passwords.ts';
import { Refusal } from '../frame/refusal.ts';
import { isPublished } from '../settings.ts';
import { inTurn } from './turns.ts';

/** Stored with each hash, so that they can be raised without locking anybody out. */
const COST = 2 ** 15;
const PARALLELIZATION = 3;
const KEY_BYTES = 32;
const MAX_MEMORY = 256 * COST * 8;

const SERVER = 'the server itself';

const derive = (password: string, salt: string, cost: number, parallelization: number) =>
  new Promise<Buffer>((resolve, reject) => {
    const options = { cost, parallelization, maxmem: MAX_MEMORY };
    scrypt(password.normalize('NFKC'), salt, KEY_BYTES, options, (error, key) =>
      error ? reject(error) : resolve(key),
    );
  });

/** The peer is whoever asks: `inTurn` tells how that counts. */
export async function hashPassword(password: string, peer = SERVER, cost = COST) {
  const salt = randomBytes(16).toString('hex');
  const key = await inTurn(peer, () => derive(password, salt, cost, PARALLELIZATION));
  return ['scrypt', cost, salt, key.toString('hex'), PARALLELIZATION].join('$');
}

/**
 * Takes as long without a hash as with one, and with an older, cheaper one as with a new one, so that the time of an
 * answer doesn't tell who has an account.
 */
export async function verifyPassword(password: string, hash: string | null | undefined, peer = SERVER) {
  const [, cost = COST, salt = '', expected = '', parallelization = 1] = hash?.split('$') ?? [];
  const rounds = expected ? Number(parallelization) : PARALLELIZATION;
  return inTurn(peer, async () => {
    const key = await derive(password, salt, Number(cost), rounds);
    if (rounds < PARALLELIZATION) await derive(password, salt, Number(cost), PARALLELIZATION - rounds);
    return expected !== '' && timingSafeEqual(key, Buffer.from(expected, 'hex'));
  });
}

/** Only a sign-up asks for a symbol. */
export function checkPasswordRules(password: string, field: string, { needsSymbol = false } = {}) {
  const { length, digit, symbol } = PASSWORD_RULES;
  const problem = length(password) ?? digit(password) ?? (needsSymbol ? symbol(password) : undefined);
  if (problem) throw new Refusal(`Password ${problem}`, { field });
  if (isPublished(password)) throw new Refusal('Anybody can read this password in what comes with Quorvan', { field });
}

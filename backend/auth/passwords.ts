import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { Refusal } from '../frame/refusal.ts';

/** Stored with each hash, so that it can be raised without locking anybody out. */
const COST = 2 ** 15;
const KEY_BYTES = 32;

const derive = (password: string, salt: string, cost: number) =>
  new Promise<Buffer>((resolve, reject) => {
    scrypt(password.normalize('NFKC'), salt, KEY_BYTES, { cost, maxmem: 256 * cost * 8 }, (error, key) =>
      error ? reject(error) : resolve(key),
    );
  });

export async function hashPassword(password: string) {
  const salt = randomBytes(16).toString('hex');
  return ['scrypt', COST, salt, (await derive(password, salt, COST)).toString('hex')].join('$');
}

/** Takes as long without a hash as with one, so that the time of an answer doesn't tell who has an account. */
export async function verifyPassword(password: string, hash: string | null | undefined) {
  const [, cost = COST, salt = '', expected] = hash?.split('$') ?? [];
  const key = await derive(password, salt, Number(cost));
  return expected !== undefined && timingSafeEqual(key, Buffer.from(expected, 'hex'));
}

/** Refuses a password that the app's forms wouldn't pass. Only a sign-up asks for a symbol. */
export function checkPasswordRules(password: string, field: string, { needsSymbol = false } = {}) {
  const refuse = (rule: string) => new Refusal(`Password must ${rule}`, { field });
  if (password.length < 8) throw refuse('be at least 8 characters');
  if (password.length > 128) throw refuse('be at most 128 characters');
  if (!/\d/.test(password)) throw refuse('contain at least 1 number');
  if (needsSymbol && !/[!-/:-@[-`{-~]/.test(password)) throw refuse('contain at least 1 symbol');
}

/*
 * Runs the Apple sign-in on a platform that is faked to be Android, where the token's nonce is
 * checked. The faked answer gets the nonce the code has just made up, so a test can echo, hash or
 * replace it without knowing the random value.
 */
import { createHash } from 'node:crypto';

import { appleSignIn } from '@/platform/appleSignIn';

import { getAuthenticationDetailsFromPlatform, getNameFromResponse } from './apple';

/**
 * The name has to start with `mock`: Jest lifts `jest.mock` above the other code and refuses
 * factories that use outside variables named otherwise.
 */
const mockHash = (text: string) => createHash('sha256').update(text).digest('hex');

jest.mock('@/platform/device', () => ({ ...jest.requireActual<object>('@/platform/device'), isAndroid: true }));
jest.mock('@/platform/sha256', () => ({ sha256: (text: string) => Promise.resolve(mockHash(text)) }));

function answerWith(getClaim: (nonce: string) => string | undefined) {
  jest.spyOn(appleSignIn, 'signIn').mockImplementation(({ nonce }) => {
    // This `sub` puts both `_` and `-` into the base64url text, so reading the claims fails unless
    // they become `/` and `+` before `atob`.
    const claims = Buffer.from(JSON.stringify({ sub: '???>>>', nonce: getClaim(nonce) })).toString('base64url');
    return Promise.resolve({ identityToken: `head.${claims}.signature` });
  });
}

describe('on Android', () => {
  test.each([
    ['the nonce', (nonce: string) => nonce],
    ['its hash', mockHash],
  ])('a token with %s is taken', async (_, getClaim) => {
    answerWith(getClaim);
    expect((await getAuthenticationDetailsFromPlatform()).identityToken).toMatch(/^head\./);
  });

  // `JSON.stringify` leaves out an undefined claim, so the second case is a token without a nonce.
  test.each(['of-another-sign-in', undefined])('a token with the nonce %s is refused', async (claim) => {
    answerWith(() => claim);
    await expect(getAuthenticationDetailsFromPlatform()).rejects.toThrow('Something went wrong during authentication.');
  });

  test('cancelling gives no token and no failure', async () => {
    jest.spyOn(appleSignIn, 'signIn').mockResolvedValue(undefined);
    expect((await getAuthenticationDetailsFromPlatform()).identityToken).toBe('');
  });
});

// The nickname counts only when both other names are empty or null.
test.each([
  [{ givenName: 'Ada', familyName: 'Marsh', nickname: 'Addy' }, 'Ada Marsh'],
  [{ givenName: null, familyName: 'Marsh' }, 'Marsh'],
  [{ givenName: '', nickname: 'Addy' }, 'Addy'],
  [{}, ''],
])('%j is called "%s"', (parts, name) => {
  expect(getNameFromResponse(parts)).toBe(name);
});

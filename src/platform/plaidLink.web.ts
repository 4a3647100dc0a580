/*
 * Rejects at once and calls no handler; only a type is imported.
 */
import type { openPlaidLink as open } from './plaidLink';

export const openPlaidLink: typeof open = () => Promise.reject(new Error('Plaid Link needs a phone.'));

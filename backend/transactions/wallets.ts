import { listAccounts, type Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { loadInstitution } from '../institutions/institutions.ts';
import { findSaid, findSaidByWallet, isBetweenPeople } from './kinds.ts';

/** What an account and the bank of it are called. */
export const readNames = async (scope: Scope, { name, credentialId }: Account) => [
  name,
  (await loadInstitution(scope, credentialId))?.name ?? '',
];

/**
 * Lists the wallets: accounts of services that pay for people, as Venmo and PayPal do, by their own or their
 * institution's name.
 */
export async function listWallets(scope: Scope) {
  const wallets = new Map<string, Account>();
  for (const account of await listAccounts(scope, { includeDeleted: true })) {
    const isWallet = account.type === 'depository' && (await readNames(scope, account)).some(isBetweenPeople);
    if (isWallet) wallets.set(account.id, account);
  }
  return wallets;
}

export type Wallets = Awaited<ReturnType<typeof listWallets>>;

/**
 * Lists the ids of the linked wallets whose payments a bank or a card may have covered, which a wallet doesn't say. Savings at such a
 * service only pay what they have.
 */
export const listCovered = async (scope: Scope) =>
  new Set(
    [...(await listWallets(scope)).values()].flatMap(({ id, isManual, subtype }) =>
      isManual || subtype === 'savings' ? [] : id,
    ),
  );

/** Leaves out what people have noted in a wallet's text, after a quotation mark: `Ann Lee "soccer fees"` */
export const leaveOutNote = (wallets: Wallets, { id }: Account, text: string) =>
  wallets.has(id) ? text.split(/["“”]/, 1)[0]!.trim() : text;

/** Finds out what a text says of its money, which depends on whether a wallet or a bank has written it. */
export const findSaidOn = (wallets: Wallets, account: Account, text: string, cents: number) =>
  wallets.has(account.id) ? findSaidByWallet(text, cents) : findSaid(text, cents, account);

import { sortBy } from 'es-toolkit';
import type { AccountBase } from 'plaid';
import { toNameKey } from '../../common/rules/names.ts';
import { toTypeColumns } from './accountTypes.ts';

/** What was told of an account when it was told of last. */
export interface Identity {
  persistentId?: string | null;
  name: string;
  mask: string | null;
  type: string;
  subtype: string;
}

/**
 * What an account holds: its balance, and what was bought with it or came, each as its day and its amount. Of loans there is
 * nothing, since several often receive the same.
 */
export interface Holds {
  cents: number | null;
  purchases: ReadonlySet<string>;
}

export interface Stored extends Identity, Holds {
  accountId: string;
  plaidId: string | null;
}

type Told = Identity & Holds & { plaidId: string };

export const identify = (account: AccountBase): Identity => ({
  persistentId: account.persistent_account_id ?? null,
  name: account.name,
  mask: account.mask,
  ...toTypeColumns(account),
});

const countShared = ({ purchases }: Holds, other: Holds) =>
  [...purchases].filter((each) => other.purchases.has(each)).length;

/** Whether two hold the same money. As soon as purchases are told, these decide, and before that the balance. */
function holdSame(stored: Holds, told: Holds) {
  if (told.purchases.size === 0) return Boolean(told.cents) && stored.cents === told.cents;
  const shared = countShared(stored, told);
  return shared > 0 && 2 * shared >= Math.min(stored.purchases.size, told.purchases.size);
}

const areEqual = (one: string | null | undefined, other: string | null | undefined) => Boolean(one) && one === other;
const areAlike = (stored: Stored, told: Told) => stored.type === told.type && stored.subtype === told.subtype;
const areNamesakes = (stored: Stored, told: Told) =>
  areAlike(stored, told) && toNameKey(stored.name) === toNameKey(told.name);

/** So many purchases in common are no chance, whatever an account is called: many names hold its digits. */
const SURELY_SHARED = 3;

/** Whether an account tells of the purchases that another one had, as after a card was replaced. */
export const hasItsPurchases = (stored: Stored, told: Told) =>
  areAlike(stored, told) &&
  countShared(stored, told) >= (areNamesakes(stored, told) ? 1 : SURELY_SHARED) &&
  holdSame(stored, told);

/** By what an account is known again, the surest first. */
const SIGNS: ((stored: Stored, told: Told) => boolean)[] = [
  (stored, told) => stored.plaidId === told.plaidId,
  (stored, told) => areEqual(stored.persistentId, told.persistentId),
  (stored, told) => areEqual(stored.mask, told.mask) && areNamesakes(stored, told),
  (stored, told) => areEqual(stored.mask, told.mask) && areAlike(stored, told),
  (stored, told) => !(stored.mask && told.mask) && areNamesakes(stored, told),
  // A card that was replaced has other digits.
  (stored, told) => hasItsPurchases(stored, told) || (areNamesakes(stored, told) && holdSame(stored, told)),
];

/**
 * Decides which stored account each account is that a bank tells of, whatever Plaid calls it now. Among equals, those belong
 * together that hold the most alike. Gives the stored one's id by Plaid's.
 */
export function findSame(stored: readonly Stored[], told: readonly Told[]) {
  const found = new Map<string, string>();
  const taken = new Set<string>();
  for (const fits of SIGNS) {
    const pairs = told
      .filter(({ plaidId }) => !found.has(plaidId))
      .flatMap((one) =>
        stored.flatMap((other) => (!taken.has(other.accountId) && fits(other, one) ? { one, other } : [])),
      );
    const nearestFirst = sortBy(pairs, [
      ({ one, other }) => -countShared(other, one),
      ({ one, other }) => Math.abs((one.cents ?? 0) - (other.cents ?? 0)),
    ]);
    for (const { one, other } of nearestFirst) {
      if (found.has(one.plaidId) || taken.has(other.accountId)) continue;
      found.set(one.plaidId, other.accountId);
      taken.add(other.accountId);
    }
  }
  return found;
}

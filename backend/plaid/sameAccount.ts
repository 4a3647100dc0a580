import { sortBy, sumBy } from 'es-toolkit';
import type { AccountBase } from 'plaid';
import { toNameKey } from '../../common/rules/names.ts';
import { areOfOneKind, lookAlike } from '../accounts/accounts.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { shiftDay } from '../frame/dates.ts';
import { findKnown, type Booking } from '../transactions/known.ts';
import { toTypeColumns } from './accountTypes.ts';

/** How a bank named and described an account the last time. */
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
  /** Those that are booked. */
  bookings: readonly Booking[];
  /** Whether nothing more of its past is to come. */
  isWhole: boolean;
}

export interface Stored extends Identity, Holds {
  accountId: string;
  plaidId: string | null;
  /** The last day of which anything is known. */
  lastDay: string;
}

export interface ToldAccount extends Identity, Holds {
  plaidId: string;
  /** The first day of which its login tells anything, by all accounts of its type. */
  toldSince?: string;
}

export const identify = (account: AccountBase): Identity => ({
  persistentId: account.persistent_account_id ?? null,
  name: account.name,
  mask: account.mask,
  ...toTypeColumns(account),
});

const countShared = ({ purchases }: Pick<Holds, 'purchases'>, other: Pick<Holds, 'purchases'>) =>
  [...purchases].filter((each) => other.purchases.has(each)).length;

/** Whether two hold the same money. As soon as purchases are told, these decide, and before that the balance. */
function holdSame(stored: Holds, told: Holds) {
  if (told.purchases.size === 0) return Boolean(told.cents) && stored.cents === told.cents;
  const shared = countShared(stored, told);
  return shared > 0 && 2 * shared >= Math.min(stored.purchases.size, told.purchases.size);
}

const areEqual = (one: string | null | undefined, other: string | null | undefined) => Boolean(one) && one === other;
const areNamesakes = (stored: Stored, told: ToldAccount) =>
  areOfOneKind(stored, told) && toNameKey(stored.name) === toNameKey(told.name);

/** How many common purchases make two accounts one, whatever they are called: many names hold the digits. */
const SURELY_SHARED = 3;

/** Whether an account tells of the purchases that another one had, as after a card was replaced. */
export const hasItsPurchases = (stored: Stored, told: ToldAccount) =>
  areOfOneKind(stored, told) &&
  countShared(stored, told) >= (areNamesakes(stored, told) ? 1 : SURELY_SHARED) &&
  holdSame(stored, told);

/** What two accounts have in common in the days of which both tell, and all that one of them has there. */
interface Common {
  same: readonly Booking[];
  all: readonly Booking[];
  /** The first of these days. */
  since: string;
}

/** How many days later than another one a login may bring a purchase. */
const TOLD_LATE = { days: -5 };

const NOTHING: Common = { same: [], all: [], since: '9999' };

const firstDayOf = ({ bookings }: Holds) => bookings.map(({ date }) => date).sort()[0];

/** Whether what was booked could say that two are one. Only cards get other digits. */
const mayBeSame = (stored: Stored, told: ToldAccount) =>
  (lookAlike(stored, told) || (told.type === 'credit' && areOfOneKind(stored, told))) &&
  [stored, told].every(({ bookings, isWhole }) => bookings.length > 0 || isWhole);

/** Compares what was booked on two accounts. Of one that hasn't moved for long, a new login may tell nothing. */
export async function findCommon(stored: Stored, told: ToldAccount): Promise<Common> {
  if (!mayBeSame(stored, told)) return NOTHING;
  const firstTold = firstDayOf(told) ?? told.toldSince;
  if (!firstTold) return NOTHING;
  const since = [firstDayOf(stored) ?? '', firstTold].sort().at(-1)!;
  // Of its last days, an account may not have been told all.
  const until = shiftDay(stored.lastDay, TOLD_LATE);
  const [few = [], all = []] = sortBy(
    [stored, told].map(({ bookings }) => bookings.filter(({ date }) => date >= since && date < until)),
    [(list) => list.length],
  );
  const found = await findKnown(few, all);
  return { same: few.filter(({ id }) => found.has(id)), all, since };
}

/**
 * How many purchases it takes to compare two accounts. Fewer may be alike by chance, as where the same is saved each
 * month.
 */
const MIN_TELLING = 3;
/**
 * The share of purchases that has to be the same where two logins have one account. Some may be corrected meanwhile.
 */
const MIN_SHARE = 0.75;
const MARKETS_MOVE = 0.1;

const haveSameBookings = ({ same, all }: Common) => same.length >= all.length * MIN_SHARE;

/** Whether two accounts with the same name and digits are two nevertheless, as a couple's at a small bank. */
export const haveOtherBookings = (common: Common) => common.all.length >= MIN_TELLING && !haveSameBookings(common);

const areNear = (one: number, other: number) =>
  Math.abs(one - other) <= MARKETS_MOVE * Math.max(Math.abs(one), Math.abs(other));

/** The types of accounts whose balances are also moved by what no transaction tells, such as the price of a share. */
const MOVED_UNTOLD: readonly string[] = [INVESTMENT_TYPE, 'loan'];

/**
 * Whether both held the same before the days of which both tell: since then, one of them may have been told of less. Where all
 * that moved them is told, it is the same to the cent.
 */
function holdAsMuch(stored: Stored, told: ToldAccount, { since }: Common) {
  if (stored.cents === null || told.cents === null) return false;
  const sumSince = ({ bookings }: Holds) =>
    sumBy(
      bookings.filter(({ date }) => date >= since),
      ({ cents }) => cents,
    );
  const [held, heldThere] = [stored.cents - sumSince(stored), told.cents - sumSince(told)];
  if (!MOVED_UNTOLD.includes(told.type)) return held === heldThere;
  return areNear(stored.cents, told.cents) || areNear(held, heldThere);
}

/**
 * Whether another login has the same account already; undefined while too little is known to say so. A partner's
 * account that is missing would be worse than one that is there twice.
 */
export function isToldTwice(
  stored: Stored,
  told: ToldAccount,
  common: Common,
  /** Whether the same login has another id for the stored one, and whether nothing more is waited for. */
  { hasOtherId, isLate }: { hasOtherId: boolean; isLate: boolean },
) {
  if (areEqual(stored.persistentId, told.persistentId)) return true;
  const isTelling = new Set(common.same.map(({ cents }) => cents)).size >= MIN_TELLING;
  // A second card has other digits, and so has a new one beside the old one.
  if (hasOtherId || !lookAlike(stored, told)) return told.type === 'credit' && isTelling && haveSameBookings(common);
  const isWhole = isLate || told.type === 'loan' || (stored.isWhole && told.isWhole);
  if (common.all.length < MIN_TELLING && !isWhole) return undefined;
  return haveSameBookings(common) && (isTelling || holdAsMuch(stored, told, common));
}

/** By what an account is known again, the surest first. */
const SIGNS: ((stored: Stored, told: ToldAccount) => boolean)[] = [
  (stored, told) => stored.plaidId === told.plaidId,
  (stored, told) => areEqual(stored.persistentId, told.persistentId),
  (stored, told) => areEqual(stored.mask, told.mask) && areNamesakes(stored, told),
  lookAlike,
  // A card that was replaced has other digits.
  (stored, told) => hasItsPurchases(stored, told) || (areNamesakes(stored, told) && holdSame(stored, told)),
];

/**
 * Decides which stored account each account is that a bank tells of, whatever Plaid calls it now. Among equals, those belong
 * together that hold the most alike. Gives the stored one's id by Plaid's.
 */
export function findSame(
  stored: readonly Stored[],
  told: readonly ToldAccount[],
  areOthers: (stored: Stored, told: ToldAccount) => boolean,
) {
  const found = new Map<string, string>();
  const taken = new Set<string>();
  for (const fits of SIGNS) {
    const pairs = told
      .filter(({ plaidId }) => !found.has(plaidId))
      .flatMap((one) =>
        stored.flatMap((other) =>
          !taken.has(other.accountId) && fits(other, one) && !areOthers(other, one) ? { one, other } : [],
        ),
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

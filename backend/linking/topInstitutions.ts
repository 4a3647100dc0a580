/*
 * Describes the groups under which accounts can be added, and counts the connected accounts in
 * each. `listTopGroups` joins the fixed `GROUPS` with the institutions left over by the settings
 * and the providers. `countAccounts` goes the other way, from an account's type to its group. Both
 * rely on the same group types, so a new group or account type has to fit in both tables.
 */
import { requireSubtype, requireType } from '../accounts/accountTypes.ts';
import { listAccounts } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import type { TopInstitutionGroupType } from '../generated/resolvers.ts';
import { ANY_AT_PLAID, INSTITUTIONS, isOffered, listServed } from '../institutions/institutions.ts';
import type { Settings } from '../settings.ts';

interface Group {
  type: TopInstitutionGroupType;
  title: string;
  shortTitle: string;
  /** What an account is, and the name under which it can be added by hand. */
  shortcuts: readonly (readonly [title: string, type: string, subtype?: string])[];
}

/**
 * The order here is the order of the answer. The types and subtypes are plain strings that are
 * looked up whenever the groups are listed, not when this module loads.
 */
const GROUPS: Group[] = [
  {
    type: 'banks_credit_cards',
    title: 'Banks & credit cards',
    shortTitle: 'Banks & cards',
    shortcuts: [
      ['Cash', 'depository', 'cash'],
      ['Checking or savings', 'depository', 'checking'],
      ['Credit card', 'credit', 'credit_card'],
    ],
  },
  {
    type: 'investments_loans',
    title: 'Investments & loans',
    shortTitle: 'Investments',
    shortcuts: [
      ['Investments', 'brokerage', 'brokerage'],
      ['Mortgage', 'loan', 'mortgage'],
      ['Loan', 'loan', 'loan'],
    ],
  },
  {
    type: 'assets',
    title: 'Real estate, vehicles & more',
    shortTitle: 'Assets',
    shortcuts: [
      ['Real estate', 'real_estate'],
      ['Vehicle', 'vehicle'],
      ['Valuables', 'valuables'],
      ['Other asset', 'other_asset'],
    ],
  },
];

/**
 * Holds only the types outside `assets`. A type that is missing here counts as an asset, so a new
 * kind of bank account or loan must be added.
 */
const GROUP_OF_ACCOUNT_TYPE: Record<string, TopInstitutionGroupType> = {
  depository: 'banks_credit_cards',
  credit: 'banks_credit_cards',
  brokerage: 'investments_loans',
  loan: 'investments_loans',
};

/** The most popular institutions that the providers serve, by what people have there. */
export function listTopGroups(settings: Settings, dataProviders: readonly (string | null)[]) {
  // The settings narrow the list first, then the providers narrow what is left.
  const offered = INSTITUTIONS.filter((institution) => isOffered(settings, institution));
  const served = listServed(offered, dataProviders);
  // Real estate, vehicles and the like never get the general Plaid entry, even where Plaid is set
  // up.
  const isAtPlaid = (type: TopInstitutionGroupType) => settings.plaid && type !== 'assets';
  // Taking `shortcuts` out of the group keeps the raw tuples out of the answer. `['Vehicle',
  // 'vehicle']` has no third item, so its `accountSubtype` becomes null, while `['Cash',
  // 'depository', 'cash']` has both looked up.
  return GROUPS.map(({ shortcuts, ...group }) => ({
    ...group,
    institutions: [
      ...(isAtPlaid(group.type) ? [ANY_AT_PLAID] : []),
      ...served.filter((institution) => institution.group === group.type),
    ],
    manualAccountShortcuts: shortcuts.map(([title, type, subtype]) => ({
      title,
      accountType: requireType(type),
      accountSubtype: subtype ? requireSubtype(type, subtype) : null,
    })),
  }));
}

/** Counts the accounts of a group that bring their balances by themselves. */
export async function countAccounts(scope: Scope, { type }: Pick<Group, 'type'>) {
  const accounts = await listAccounts(scope);
  // An account that is closed or kept by hand doesn't count, even if its type fits.
  const connected = accounts.filter(({ isManual, closedOn }) => !isManual && !closedOn);
  // A `loan` counts for `investments_loans`. A `vehicle` isn't in the table, so it falls back to
  // `assets`.
  return connected.filter((account) => (GROUP_OF_ACCOUNT_TYPE[account.type] ?? 'assets') === type).length;
}

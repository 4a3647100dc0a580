/*
 * Builds the table of account types and answers from it which type or subtype a name stands for,
 * which icon to draw and which column values follow. The table is made once, when the module
 * loads, by joining the subtypes written here with each type's entry in the common rules. Subtypes
 * and columns are looked up through `requireType`, so an unknown type is refused before its
 * subtypes are searched, whereas the icon lookup refuses nothing and falls back step by step.
 */
import { ACCOUNT_TYPE_INFO, ACCOUNT_TYPE_TO_ICON_MAP, type AccountType } from '../../common/rules/accountTypes.ts';
import { Refusal } from '../frame/refusal.ts';

export const INVESTMENT_TYPE = 'brokerage';

function defineType(name: AccountType, subtypes: Record<string, string>, { isManualOnly = false } = {}) {
  // Entries keep the order in which they are written, which makes the first one the default. A key
  // of digits alone, such as `529`, would jump to the front, since JavaScript puts integer keys
  // first; `st_529` stays in its place.
  const possibleSubtypes = Object.entries(subtypes).map(([name, display]) => ({ name, display }));
  return { name, ...ACCOUNT_TYPE_INFO[name], showForSyncedAccounts: !isManualOnly, possibleSubtypes };
}

/** A type's first subtype is its default. Clients cache subtypes by name, so one name must have one display. */
// prettier-ignore
export const ACCOUNT_TYPES = [
  defineType('depository', {
    checking: 'Checking', savings: 'Savings', cash: 'Cash', cd: 'CD', money_market: 'Money Market', prepaid: 'Prepaid',
  }),
  defineType(INVESTMENT_TYPE, {
    brokerage: 'Brokerage', st_401k: '401(k)', st_403b: '403(b)', st_529: '529 Plan', ira: 'IRA', roth: 'Roth IRA',
    health_savings_account: 'Health Savings Account', pension: 'Pension', cryptocurrency: 'Cryptocurrency',
    other: 'Other',
  }),
  defineType('real_estate', {
    primary_home: 'Primary Home', secondary_home: 'Secondary Home', rental_property: 'Rental Property', land: 'Land',
  }, { isManualOnly: true }),
  defineType('vehicle', {
    car: 'Car', motorcycle: 'Motorcycle', boat: 'Boat', bicycle: 'Bicycle', other: 'Other',
  }, { isManualOnly: true }),
  defineType('valuables', {
    art: 'Art', jewelry: 'Jewelry', collectibles: 'Collectibles', furniture: 'Furniture', other: 'Other',
  }, { isManualOnly: true }),
  defineType('other_asset', { other: 'Other' }),
  defineType('credit', {
    credit_card: 'Credit Card', charge_card: 'Charge Card',
  }),
  defineType('loan', {
    loan: 'Loan', mortgage: 'Mortgage', auto: 'Auto Loan', student: 'Student Loan', home_equity: 'Home Equity',
    line_of_credit: 'Line of Credit', business: 'Business Loan',
  }),
  defineType('other_liability', { other: 'Other' }),
];

export function requireType(name: string) {
  const type = ACCOUNT_TYPES.find((known) => known.name === name);
  if (!type) throw new Refusal('Please choose one of the account types.', { field: 'type' });
  return type;
}

/** The named subtype of a type, or its default one. */
export function requireSubtype(typeName: string, name: string | null | undefined) {
  // Without a name the first entry matches at once, so 'loan' with null gives `loan`. A subtype of
  // another type, such as 'mortgage' under 'depository', matches nothing and is refused.
  const subtype = requireType(typeName).possibleSubtypes.find((known) => !name || known.name === name);
  if (!subtype) throw new Refusal('Please choose one of the account types.', { field: 'subtype' });
  return subtype;
}

/**
 * The wider type lets any string be looked up and admits undefined, on which the fallbacks below
 * rest.
 */
const ICONS: Partial<Record<string, string>> = ACCOUNT_TYPE_TO_ICON_MAP;

/** The icon that the app draws for an account without a logo. */
export const getAccountIcon = (type: string, subtype: string) => ICONS[subtype] ?? ICONS[type] ?? 'dollar-sign';

/** The columns that a type and a subtype decide. */
export const typeColumns = (type: string, subtype: string | null | undefined) => ({
  type,
  subtype: requireSubtype(type, subtype).name,
  isAsset: requireType(type).group === 'asset',
});

import type { AccountBase } from 'plaid';
import { typeColumns } from '../accounts/accountTypes.ts';
import { toCents } from '../frame/money.ts';

/** This app's type and subtype of an account, by Plaid's. An unnamed subtype becomes the type's last one. */
const TYPES: Record<string, [type: string, subtypes: Record<string, string>]> = {
  depository: [
    'depository',
    {
      savings: 'savings',
      hsa: 'savings',
      cd: 'cd',
      'money market': 'money_market',
      prepaid: 'prepaid',
      paypal: 'prepaid',
      ebt: 'prepaid',
    },
  ],
  credit: ['credit', { 'charge card': 'charge_card' }],
  loan: [
    'loan',
    {
      auto: 'auto',
      business: 'business',
      commercial: 'business',
      'commercial line of credit': 'business',
      'home equity': 'home_equity',
      'home equity loan': 'home_equity',
      'line of credit': 'line_of_credit',
      overdraft: 'line_of_credit',
      mortgage: 'mortgage',
      student: 'student',
    },
  ],
  investment: [
    'brokerage',
    {
      brokerage: 'brokerage',
      'non-taxable brokerage account': 'brokerage',
      '401a': 'st_401k',
      '401k': 'st_401k',
      'roth 401k': 'st_401k',
      '403B': 'st_403b',
      'roth 403B': 'st_403b',
      '529': 'st_529',
      'education savings account': 'st_529',
      ira: 'ira',
      'sep ira': 'ira',
      'simple ira': 'ira',
      sarsep: 'ira',
      roth: 'roth',
      hsa: 'health_savings_account',
      pension: 'pension',
      'crypto exchange': 'cryptocurrency',
      'non-custodial wallet': 'cryptocurrency',
    },
  ],
  other: ['other_asset', {}],
};
TYPES.brokerage = TYPES.investment!;

const FALLBACKS: Record<string, string> = { brokerage: 'other' };

export function toTypeColumns({ type, subtype }: Pick<AccountBase, 'type' | 'subtype'>) {
  const [name, subtypes] = TYPES[type] ?? TYPES.other!;
  return typeColumns(name, subtypes[subtype ?? ''] ?? FALLBACKS[name]);
}

const DOLLARS = 'USD';

/** Whether an amount is in dollars, in which the household counts. Without an amount there may be no currency either. */
export const isInDollars = (amount: { iso_currency_code: string | null; unofficial_currency_code: string | null }) =>
  (amount.iso_currency_code ?? amount.unofficial_currency_code ?? DOLLARS) === DOLLARS;

export const optionalCents = (amount: number | null | undefined) =>
  typeof amount === 'number' ? toCents(amount) : null;

/** What an account holds, negative where it is owed; null where its institution doesn't say. */
export function toBalance({ type, subtype, balances }: Pick<AccountBase, 'type' | 'subtype' | 'balances'>) {
  const { isAsset, type: own } = toTypeColumns({ type, subtype });
  const { current, available, limit } = balances;
  const owed = typeof limit === 'number' && typeof available === 'number' ? limit - available : null;
  const cents = optionalCents(current ?? (isAsset ? available : owed));
  const isHeld = own === 'depository' && typeof current === 'number' && typeof available === 'number';
  return {
    cents: cents === null ? null : isAsset ? cents : 0 - cents,
    heldCents: isHeld ? toCents(current) - toCents(available) : 0,
    providerLimitCents: optionalCents(limit),
  };
}

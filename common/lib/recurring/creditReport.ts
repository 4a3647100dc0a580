import { AccountTypeName } from '@common/constants/accounts';
import type { AccountFilters } from '@common/generated/graphql';
import type { RecurringFrequency } from '@common/rules/recurring';
import { ASSET_TYPES } from '@common/rules/accountTypes';

import type { Maybe } from '../guards';

/** The accounts to which a card or loan of the credit report can be linked. */
export const RECURRING_ACCOUNT_FILTERS: AccountFilters = {
  ignoreMappedToLiability: true,
  excludeAccountTypes: [...ASSET_TYPES, AccountTypeName.OTHER],
};

const SPINWHEEL_LIABILITY_TYPE_INFO: Readonly<Record<string, string>> = {
  auto_loan: 'Auto loan',
  home_loan: 'Home loan',
  credit_card: 'Credit card',
  personal_loan: 'Personal loan',
  student_loan: 'Student loan',
  miscellaneous_liability: 'Miscellaneous',
};

const SPINWHEEL_FREQUENCIES_TO_QUORVAN_FREQUENCIES: Readonly<Record<string, RecurringFrequency>> = {
  WEEKLY: 'weekly',
  BIWEEKLY: 'biweekly',
  SEMI_MONTHLY: 'semimonthly_start_mid',
  MONTHLY: 'monthly',
  BI_MONTHLY: 'bimonthly',
  QUARTERLY: 'quarterly',
  SEMI_ANNUALLY: 'semiyearly',
  ANNUALLY: 'yearly',
  SINGLE_PAYMENT_LOAN: 'monthly',
  DEFERRED: 'monthly',
  TRI_ANNUALLY: 'monthly',
};

/** A credit report's payment frequency as a stream's. A liability that names none is paid monthly. */
export const spinwheelFrequencyToQuorvanFrequency = (frequency: Maybe<string>): RecurringFrequency | undefined =>
  frequency ? SPINWHEEL_FREQUENCIES_TO_QUORVAN_FREQUENCIES[frequency] : 'monthly';

export const getSpinwheelLiabilityType = (type: Maybe<string>): string | undefined =>
  SPINWHEEL_LIABILITY_TYPE_INFO[type || 'miscellaneous_liability'];

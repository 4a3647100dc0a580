import { groupBy } from 'es-toolkit';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { EditAccountFormFieldsFragment } from '@common/generated/graphql';
import { sumCurrencyAmounts } from '@common/lib/money';

type GoalShare = EditAccountFormFieldsFragment['goalShares'][number];

/** What each goal loses with accounts that are deleted: '$500.00 will no longer count toward your goal "Boat"'. */
export const describeGoalLosses = (shares: readonly GoalShare[]) =>
  Object.values(groupBy(shares, ({ goalId }) => goalId)).map((own) => {
    const amount = formatCurrency(Math.abs(sumCurrencyAmounts(own.map((share) => share.amount))));
    return `${amount} will no longer count toward your goal "${own[0]?.name}"`;
  });

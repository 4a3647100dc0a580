/*
 * Asks the server how many of the selected transactions can count toward paying down debt, and
 * turns the two counts into the state of one choice field. The choice itself lives in the form
 * under the field's name.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { countTransactions } from '@common/copy/transactions';
import {
  Common_TransactionEligibilityForDebtPaydownLinkingDocument as TRANSACTION_ELIGIBILITY_FOR_DEBT_PAYDOWN_LINKING_QUERY,
  type TransactionFilterInput,
} from '@common/generated/graphql';
import { PAYDOWN_PICKER_OPTIONS } from '../bulk/bulkForm';
import { ChoiceField } from '../bulk/BulkUpdateFields';

interface Props {
  isAllSelected: boolean;
  selectedTransactionIds: string[];
  excludedTransactionIds: string[];
  filters?: TransactionFilterInput;
}

/**
 * With 10 selected and 7 eligible, the text speaks of the 3 that stay as before. The check for
 * zero comes first, so 0 of 0 also gets the "None" text.
 */
function describe(totalCount: number, eligibleCount: number) {
  if (eligibleCount === 0) return 'None of these is a payment into a debt account.';
  if (eligibleCount === totalCount) return undefined;
  return `${countTransactions(totalCount - eligibleCount)} can’t count toward paying down debt and will stay as before.`;
}

/** Whether the selected payments count as what the budget pays toward debts. */
export function BulkPaydownField(props: Props) {
  const { isAllSelected, selectedTransactionIds, excludedTransactionIds, filters } = props;
  // Sends the excluded ids or the selected ids, depending on how the selection was made, and reads
  // the counts from the network instead of the cache.
  const { data } = useQuery(TRANSACTION_ELIGIBILITY_FOR_DEBT_PAYDOWN_LINKING_QUERY, {
    variables: {
      allSelected: isAllSelected,
      ...(isAllSelected ? { excludedTransactionIds } : { selectedTransactionIds }),
      filters,
    },
    fetchPolicy: 'network-only',
  });
  // Until an answer arrives both counts are undefined, so the field has no description and stays
  // enabled. A real 0 is what disables it.
  const { totalCount, eligibleCount } = data?.transactionEligibilityForDebtPaydownLinking ?? {};
  const hasAnswer = typeof totalCount === 'number' && typeof eligibleCount === 'number';

  return (
    <ChoiceField
      name="isLinkedToPaydownBudget"
      label="Pay down debt"
      options={PAYDOWN_PICKER_OPTIONS}
      disabled={eligibleCount === 0}
      description={hasAnswer ? describe(totalCount, eligibleCount) : undefined}
    />
  );
}

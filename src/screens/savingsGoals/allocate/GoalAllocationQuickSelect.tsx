/*
 * Fetches one goal and one account, derives suggested amounts from the two together, and shows
 * them as a row of buttons that scrolls sideways. A press passes the amount to the parent, which
 * owns the value; nothing is kept here.
 */
import { ScrollView } from 'react-native';
import { Skeleton } from '@/components/kit/feedback/Skeleton';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { GET_SAVINGS_GOAL, GET_SAVINGS_GOAL_ACCOUNT } from '../shared/documents';
import { getQuickSelectOptions } from '@common/lib/savingsGoals/allocationQuickSelect';

type Pair = { goalId: string; accountId: string };

function useGoalAllocationQuickSelectOptions({ goalId, accountId }: Pair) {
  const goalResult = useQuery(GET_SAVINGS_GOAL, { variables: { id: goalId } });
  const accountResult = useQuery(GET_SAVINGS_GOAL_ACCOUNT, { variables: { id: accountId } });
  const goal = goalResult.data?.savingsGoal;
  const account = accountResult.data?.account;
  // Suggestions need both records. If one is missing once the requests have ended, the list is
  // empty and the row has no buttons. Loading follows the requests and not the data, so a failure
  // does not leave the skeleton standing.
  return {
    options: goal && account ? getQuickSelectOptions({ goal, account }) : [],
    isLoading: goalResult.isNetworkRequestInFlight || accountResult.isNetworkRequestInFlight,
  };
}

/** Likely amounts for a contribution, each a single press away. */
export function GoalAllocationQuickSelect({ onSelect, ...pair }: Pair & { onSelect: (amount: number) => void }) {
  const { options, isLoading } = useGoalAllocationQuickSelectOptions(pair);
  if (isLoading) return <Skeleton width="100%" height={32} backgroundColor="background.tertiary" />;

  // With "handled", a button reacts to the first tap while the keyboard is open, instead of that
  // tap only closing it. The label serves as key, so labels must differ within a row.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      className="-mx-gutter -my-2xs grow-0"
      contentContainerClassName="gap-xs px-gutter py-2xs"
    >
      {options.map(({ label, amount }) => (
        <QelButton
          key={label}
          size="sm"
          aria-label={`${label}: ${formatCurrency(amount)}`}
          onPress={() => onSelect(amount)}
        >
          <QelText size="sm" weight="medium" color="secondary">
            {`${label}: `}
            <QelText size="sm" weight="medium" className="tabular-nums">
              {formatCurrency(amount)}
            </QelText>
          </QelText>
        </QelButton>
      ))}
    </ScrollView>
  );
}

/*
 * Forms the top of the reconciliation screen's transfer list: the amount left to cover, a short
 * explanation, and the purchases concerned. It does no sums of its own; the totals come from the
 * caller, and each purchase leads to its transaction if it has one. The closing heading,
 * "Transfers out", names the selectable list that follows this header.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { RoundedGoalImage } from '../shared/RoundedGoalImage';
import { Transaction } from '@/screens/transactions/components/Transaction';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import type { Common_ExternalGoalSpendingEventsQuery } from '@common/generated/graphql';
import { isoDateToMonthAbbreviationAndDay } from '@common/lib/dates';

/**
 * Taken from the generated query type, so it follows the fields that the query asks for.
 */
type SpendingEvent = Common_ExternalGoalSpendingEventsQuery['externalGoalSpendingEvents'][number];

type Props = {
  events: readonly SpendingEvent[];
  /** What is left to cover of them. */
  total: number;
  /**
   * The purchases' sum less `total`: 120 spent with 90 left gives 30. At zero the sentence about
   * an earlier transfer is left out.
   */
  coveredBefore: number;
  /**
   * May be undefined until the account summary has loaded; the text then says "this account".
   */
  accountName?: string;
};

/** What was bought with a goal's money while that money stayed in its account. */
export function WaitingPurchases({ events, total, coveredBefore, accountName = 'this account' }: Props) {
  const { push } = useNavigation();
  // An event may come without a transaction. Its own amount then stands in, the merchant's name
  // and the icon are missing, and the row can't be pressed. The goal and the date come from the
  // event in either case.
  return (
    <View className="gap-default p-gutter">
      <View className="items-center gap-2xs">
        <QelText color="secondary" className="text-center">
          External spending
        </QelText>
        <QelText size="2xl" weight="medium" className="tabular-nums">
          {formatCurrency(total)}
        </QelText>
        <QelText size="sm" color="secondary" className="max-w-[340px] text-center">
          {`Paid from another account, while the goal’s money is still in ${accountName}. Choose the transfer that moved it out.`}
        </QelText>
        {coveredBefore > 0 && (
          <QelText size="sm" weight="medium" color="secondary" className="text-center">
            {`An earlier transfer has covered ${formatCurrency(coveredBefore)} of them.`}
          </QelText>
        )}
      </View>
      <RowGroup isList title="Purchases to cover">
        {events.map(({ id, amount, date, goal, transaction }) => (
          <Transaction
            key={id}
            name={transaction?.merchant.name}
            amount={transaction?.amount ?? amount}
            icon={transaction?.category.icon}
            isPending={transaction?.pending}
            showDivider
            transactionDetails={
              <View className="shrink flex-row items-center gap-2xs">
                <RoundedGoalImage {...goal} />
                <QelText size="xs" color="secondary" className="shrink">
                  {`${goal.name} · ${isoDateToMonthAbbreviationAndDay(date)}`}
                </QelText>
              </View>
            }
            onPress={
              transaction ? () => push(TransactionDetailScreenRoute, { transactionId: transaction.id }) : undefined
            }
          />
        ))}
      </RowGroup>
      <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-default">
        Transfers out
      </QelText>
    </View>
  );
}

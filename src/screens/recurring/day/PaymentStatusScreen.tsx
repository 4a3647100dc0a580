/*
 * Loads one statement of a liability account and shows its figures, its payments and the actions
 * on it. PaymentStatusScreen owns the query and settles between loading, gone and found;
 * StatementDetail draws the found statement, and StatementActions changes it through
 * useStatementOperations. The screen keeps no copy of the statement: it refetches when recurring
 * items or transactions change, and the badge, figures and button titles follow from the new
 * answer.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { Banner } from '@/components/kit/feedback/Banner';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { DetailFigure } from '@/components/pages/DetailFigure';
import { PageBody } from '@/components/pages/PageBody';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { TransactionDetailScreenRoute } from '@/screens/transactions/routes';
import { RECURRING } from '@common/copy/recurring';
import { LiabilityStatementPaymentStatus, type Mobile_GetPaymentStatusScreenQuery } from '@common/generated/graphql';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { useStatementOperations } from '../billSync/useStatementOperations';
import { PAYMENT_STATUSES } from '../components/itemStatus';
import { ChangeBillAmountScreenRoute } from '../routes';
import { HistoryRow } from './HistoryRow';

/**
 * The name isn't selected here, as the screen gets it from its caller. userMarkedPaidAt serves to
 * explain a statement that has no payments to list.
 */
const PAYMENT_STATUS_QUERY = gql(`
  query Mobile_GetPaymentStatusScreen($filters: LiabilityStatementFilterInput!, $limit: Int!) {
    creditReportLiabilityStatements(filters: $filters, limit: $limit) {
      id
      dueDate
      billAmount
      isBillAmountChanged
      minimumPaymentAmount
      userMarkedPaidAt
      paymentsInformation {
        status
        remainingBalance
        transactions {
          id
          date
          amount
        }
      }
    }
  }
`);

/**
 * Derived from the query, so a field has to be selected above before the components below can read
 * it.
 */
type Statement = Mobile_GetPaymentStatusScreenQuery['creditReportLiabilityStatements'][number];

/**
 * accessible joins the title and the value into one element, so a screen reader speaks them
 * together.
 */
function DetailRow({ title, value }: { title: string; value: string }) {
  return (
    <View
      accessible
      className="min-h-14 flex-row items-center justify-between gap-default border-b border-divider-primary px-default py-sm"
    >
      <QelText>{title}</QelText>
      <QelText color="secondary" className="tabular-nums">
        {value}
      </QelText>
    </View>
  );
}

/**
 * Buttons for one statement, matching the statement options of the action sheet. Marking and
 * restoring show their progress on the button; changing the amount opens a modal.
 */
function StatementActions({ name, statement }: { name: string; statement: Statement }) {
  const { showModal } = useNavigation();
  const { markPaid, restoreAmount } = useStatementOperations();
  const { id: statementId, billAmount, isBillAmountChanged, paymentsInformation } = statement;
  // Only a full PAID counts. A partly paid statement still offers Mark as paid.
  const isPaid = paymentsInformation.status === LiabilityStatementPaymentStatus.PAID;
  // The catch sits inside the function given to useLoading, so a failed write raises the alert
  // here, and the void call at the button has no rejection from the write left to handle.
  const [isMarking, mark] = useLoading(() => markPaid(statementId, !isPaid).catch(alertFailedWrite));
  const [isRestoring, restore] = useLoading(() => restoreAmount(statementId).catch(alertFailedWrite));

  return (
    <View className="gap-sm">
      <QelButton variant={isPaid ? 'default' : 'primary'} isLoading={isMarking} onPress={() => void mark()}>
        {isPaid ? 'Mark as unpaid' : 'Mark as paid'}
      </QelButton>
      <QelButton
        onPress={() => showModal(ChangeBillAmountScreenRoute, { statementId, name, amount: billAmount ?? undefined })}
      >
        Change amount
      </QelButton>
      {isBillAmountChanged && (
        <QelButton isLoading={isRestoring} onPress={() => void restore()}>
          Restore the reported amount
        </QelButton>
      )}
    </View>
  );
}

/**
 * Lays out a statement that is known to exist. The badge takes its label and colour from
 * PAYMENT_STATUSES by the status alone, without the date rules of getItemStatus, so an UNPAID
 * statement reads Unpaid even before it is due.
 */
function StatementDetail({ name, statement }: { name: string; statement: Statement }) {
  const { push } = useNavigation();
  const { status, remainingBalance, transactions } = statement.paymentsInformation;
  // Null means that the amount isn't known yet, which differs from 0: a remaining balance of 0 is
  // formatted as money.
  const format = (amount: Maybe<number>) => (amount == null ? 'Pending' : formatCurrency(amount));

  // The minimum payment row is left out for null but kept for 0. Without transactions, the text
  // tells a statement marked by hand from one that simply has no payments, since both have an
  // empty list.
  return (
    <PageBody>
      <DetailFigure
        caption={name}
        figure={format(statement.billAmount)}
        actions={<QelBadge color={PAYMENT_STATUSES[status].color}>{PAYMENT_STATUSES[status].label}</QelBadge>}
      />
      <RowGroup>
        <DetailRow title="Due date" value={isoDateToMonthDayAndYear(statement.dueDate)} />
        <DetailRow title="Remaining" value={format(remainingBalance)} />
        {statement.minimumPaymentAmount != null && (
          <DetailRow title="Minimum payment" value={format(statement.minimumPaymentAmount)} />
        )}
      </RowGroup>
      <RowGroup isList title="Payments">
        {transactions.map(({ id, date, amount }) => (
          <HistoryRow
            key={id}
            date={date}
            amount={amount}
            onPress={() => push(TransactionDetailScreenRoute, { transactionId: id })}
          />
        ))}
        {transactions.length === 0 && (
          <QelText size="sm" color="secondary" className="p-default">
            {statement.userMarkedPaidAt ? 'Marked as paid by hand' : 'No payments yet'}
          </QelText>
        )}
      </RowGroup>
      <StatementActions name={name} statement={statement} />
      <Banner type="info" icon="info">
        {RECURRING.CREDIT_REPORT_STAND_IN}
      </Banner>
    </PageBody>
  );
}

interface Props {
  /**
   * Shown as the caption above the amount, and passed on to the screen that changes the amount.
   */
  name: string;
  /**
   * The id of the credit report liability account, which the statement filter expects, and not
   * that of the account linked to it.
   */
  liabilityAccountId: string;
  statementId: string;
}

/** One statement of a synced bill: what is due, what has been paid, and what remains. */
export function PaymentStatusScreen({ name, liabilityAccountId, statementId }: Props) {
  // The filter names both the account and the statement, so a limit of 1 is enough.
  const { data, error, refetch } = useQuery(PAYMENT_STATUS_QUERY, {
    variables: { filters: { creditReportLiabilityAccountId: liabilityAccountId, id: statementId }, limit: 1 },
  });
  // An error is passed on only while there is nothing to show. If a later refetch fails, the
  // statement already loaded stays on screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Payments are transactions, so a change to either kind of data can alter the status and the
  // remaining balance.
  useReloadOn(['recurring', 'transactions'], refetch);
  // Matched by id instead of taking the first result, so an answer without this statement gives
  // undefined and leads to the notice that it is gone.
  const statement = data?.creditReportLiabilityStatements.find(({ id }) => id === statementId);

  return (
    <Screen screenError={screenError}>
      {!data && <LoadingArea />}
      {data && !statement && <Empty icon="file-text" title="This statement is gone" />}
      {statement && <StatementDetail name={name} statement={statement} />}
    </Screen>
  );
}

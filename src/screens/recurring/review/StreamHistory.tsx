/*
 * Draws the history under a review card: a merchant's last transactions, or the last statements of
 * a bill. Each variant fetches or receives its own data, then shares History for the spinner and
 * title and HistoryRow for the lines. An empty result is told apart from a pending one, so the 'no
 * transactions' words appear only once loading is over.
 */
import type { ReactNode } from 'react';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import { Icon } from '@/components/kit/media/Icon';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import { useLastStatements } from './useLastStatements';
import type { useRecurringMerchantLastTransactions } from './useRecurringMerchantLastTransactions';

function HistoryRow({ icon, date, children }: { icon?: string; date: string; children: ReactNode }) {
  return (
    <QelView className="flex-row items-center gap-xs py-xs">
      {!!icon && <QelText size="sm">{icon}</QelText>}
      <QelText size="sm" color="secondary" className="flex-1">
        {isoDateToAbbreviatedMonthDayAndYear(date)}
      </QelText>
      {children}
    </QelView>
  );
}

/**
 * Children is typed as an array because its length decides whether the title is shown; a single
 * element wouldn't fit.
 */
function History({ title, isLoading, children }: { title: string; isLoading: boolean; children: ReactNode[] }) {
  if (isLoading) {
    return (
      <QelView className="items-center p-xl">
        <QelSpinner />
      </QelView>
    );
  }
  return (
    <QelView className="px-xl py-default">
      {children.length > 0 ? (
        <QelText size="sm" weight="medium" className="pb-2xs">
          {title}
        </QelText>
      ) : null}
      {children}
    </QelView>
  );
}

const Nothing = ({ of }: { of: 'merchant' | 'account' }) => (
  <QelText size="sm" color="secondary" className="px-xl py-default text-center">
    {`There are no transactions yet for this ${of}.`}
  </QelText>
);

type Transactions = ReturnType<typeof useRecurringMerchantLastTransactions>;

/**
 * Takes the result of the transactions hook as props, since the form already calls that hook for
 * its subtitle.
 */
export function MerchantHistory({ lastTransactions, isLoadingInitialData }: Transactions) {
  if (!isLoadingInitialData && lastTransactions.length === 0) return <Nothing of="merchant" />;
  // An empty icon string falls back to the question mark just like a missing one, because of the
  // || operator.
  return (
    <History title="Recent transactions" isLoading={isLoadingInitialData}>
      {lastTransactions.map(({ id, date, amount, category, isRecurring }) => (
        <HistoryRow key={id} icon={category.icon || '❓'} date={date}>
          {isRecurring && <Icon name="calendar" size={14} color="content.secondary" />}
          <QelText size="sm" className="tabular-nums">
            {formatTransactionAmount(amount)}
          </QelText>
        </HistoryRow>
      ))}
    </History>
  );
}

export function BillHistory({ creditReportLiabilityAccountId }: { creditReportLiabilityAccountId?: string }) {
  // No limit is given, so the hook's default of 1 applies and one statement is asked for. Without
  // an account id the query is skipped.
  const { statements, isLoadingStatements } = useLastStatements({ creditReportLiabilityAccountId });
  if (!isLoadingStatements && statements.length === 0) return <Nothing of="account" />;
  // A bill amount of 0 is shown as '-', the same as a missing one. Amounts here go through
  // formatCurrency, not the transaction format used for merchants.
  return (
    <History title="Recent balances" isLoading={isLoadingStatements}>
      {statements.map(({ id, dueDate, billAmount }) => (
        <HistoryRow key={id} date={dueDate}>
          <QelText size="sm" className="tabular-nums">
            {billAmount ? formatCurrency(billAmount) : '-'}
          </QelText>
        </HistoryRow>
      ))}
    </History>
  );
}

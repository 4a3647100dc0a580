/*
 * Fetches the holdings of one account, or of the accounts chosen by the investment filters, and
 * hands them to the list together with what to show in its place. The account id or the filters
 * from the store become the query's input, the answer's edges are unwrapped and passed through
 * `transformHoldings`, and the result goes down as `holdings`. A failed load and an empty
 * portfolio both end in an empty array, so `hasFailed` decides which fallback is built. The same
 * `refetch` serves the reload subscription and the retry button.
 */
import { useMemo, type ReactNode } from 'react';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useSelector } from '@/state/hooks';
import { getInvestmentFilters, getInvestmentFiltersForPortfolioInput } from '@/state/investments/selectors';
import { HoldingGroupByValues } from '@common/constants/investments';
import { INVESTMENTS_TABLE_EMPTY_STATE_NEW } from '@common/copy/investments';
import { GET_HOLDINGS_LIST } from '../documents';
import { getAccountItself, transformHoldings } from './holdings';
import { HoldingsList } from './HoldingsList';
import { getPeriodVariables, type ListedAggregate } from './periods';

interface Props {
  /** Without one, the accounts that the investment filters choose. */
  accountId?: string;
  useMockData?: boolean;
  disabled?: boolean;
  showManualHoldingIndicator?: boolean;
  /** Said where there are none. */
  emptyText?: string;
  /** Follows the holdings, once they are there. */
  footer?: ReactNode;
  onPressHoldingAggregate: (holdingAggregate: ListedAggregate) => void;
}

export function HoldingsListContainer({
  accountId,
  useMockData = false,
  emptyText = INVESTMENTS_TABLE_EMPTY_STATE_NEW.SUBTITLE,
  onPressHoldingAggregate,
  ...props
}: Props) {
  // Goes to the list alone. The query takes its period dates from `getPeriodVariables`, which
  // covers all the named periods at once.
  const { dateRangeShortcut } = useSelector(getInvestmentFilters);
  const filteredInput = useSelector(getInvestmentFiltersForPortfolioInput);
  const { data, isDataAvailable, isLoadingInitialData, error, refetch } = useMockableQuery(
    GET_HOLDINGS_LIST,
    useMockData,
    {
      variables: { portfolioInput: accountId ? { accountIds: [accountId] } : filteredInput, ...getPeriodVariables() },
    },
  );
  useReloadOn(['investments', 'accounts'], refetch);

  // After a failure, what is at hand may be the holdings of another choice of accounts.
  const hasFailed = !!error && !isDataAvailable;
  // Dropping the edges here makes `transformHoldings` return an empty array, so stale rows can't
  // appear beside the error.
  const edges = hasFailed ? undefined : data?.portfolio.aggregateHoldings.edges;
  // Grouping by security takes the default branch of `transformHoldings`, which copies the nodes
  // in the order they came. That copy is a new array on each call, so the memo keeps `holdings`
  // identical between renders. `every` is also true of an empty list, which gives the same empty
  // result.
  const holdings = useMemo(() => {
    const listed = transformHoldings(
      edges?.map(({ node }) => node),
      HoldingGroupByValues.Security,
    );
    // On its own page, an account of which nobody tells what it holds isn't a holding.
    return accountId && listed.every(getAccountItself) ? [] : listed;
  }, [edges, accountId]);

  return (
    <HoldingsList
      {...props}
      accountId={accountId}
      holdings={holdings}
      loading={isLoadingInitialData}
      dateRangeShortcut={dateRangeShortcut}
      onPressHolding={onPressHoldingAggregate}
      fallback={
        hasFailed ? (
          <InlineError className="py-2xl" message="We couldn't load your holdings." onRetry={refetch} />
        ) : (
          <QelEmpty className="py-2xl" title={INVESTMENTS_TABLE_EMPTY_STATE_NEW.TITLE} description={emptyText} />
        )
      }
    />
  );
}

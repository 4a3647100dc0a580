/*
 * Lists past reconciliations, narrowed by account and date range, and opens the details of the one
 * pressed. The two filters work in different places: the date range becomes a query variable and
 * leads to a new request, while the account only filters the records already loaded. Both are kept
 * as whole options, which supply the labels as well as the values.
 */
import { useState } from 'react';
import { RowGroup } from '@/components/forms/RowGroup';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GOAL_RECONCILIATION_HISTORY_QUERY } from '../shared/documents';
import {
  ALL_ACCOUNTS_OPTION,
  getAccountOptionsFromRecords,
  getStartDateFromFilter,
  RECONCILIATION_DATE_RANGE_OPTIONS,
} from '@common/lib/savingsGoals/reconciliation';
import { ReconciliationDetailScreenRoute } from '../routes';
import { FiltersSection } from './FiltersSection';
import { ReconciliationRow } from './ReconciliationRow';

type Option = (typeof RECONCILIATION_DATE_RANGE_OPTIONS)[number];

/**
 * The list of ranges has to begin with the one that doesn't restrict anything, since it is the
 * default and `isFiltered` compares against it. The cast tells TypeScript that a first item
 * exists.
 */
const [ALL_TIME] = RECONCILIATION_DATE_RANGE_OPTIONS as [Option];

/**
 * Turns options into menu actions with the current one marked. It compares values rather than
 * objects, because the account options are worked out again on each render.
 */
const toActions = (options: readonly Option[], selected: Option, onSelect: (option: Option) => void) =>
  options.map((option) => ({
    title: option.label,
    state: option.value === selected.value ? ('on' as const) : ('off' as const),
    onPress: () => onSelect(option),
  }));

/** The goal spending that transfers have covered. */
export function ReconciliationHistoryScreen() {
  const { push } = useNavigation();
  // Later checks compare with this very object, so the menu's entry for all accounts must be the
  // same one, not a copy.
  const [account, setAccount] = useState(ALL_ACCOUNTS_OPTION);
  const [dateRange, setDateRange] = useState(ALL_TIME);
  const startDate = getStartDateFromFilter(dateRange.value);
  const { data, error, refetch } = useQuery(GOAL_RECONCILIATION_HISTORY_QUERY, { variables: { startDate } });
  // Once there is data, a failed request no longer replaces the screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useReloadOn(['goals'], refetch);

  // The accounts on offer come from these records, and so from the chosen date range. A chosen
  // account stays selected when the range changes, even if no record in the new range belongs to
  // it.
  const records = data?.goalReconciliationHistory ?? [];
  // Narrowed here, so that the other accounts stay on offer.
  const isListed = (accountId: string) => account === ALL_ACCOUNTS_OPTION || accountId === account.value;
  const listed = records.filter((record) => isListed(record.account.id));
  // Decides which empty message appears: one points to the filters, the other explains what the
  // list is for.
  const isFiltered = account !== ALL_ACCOUNTS_OPTION || dateRange !== ALL_TIME;

  return (
    <Screen backgroundColor="background.page" screenError={screenError}>
      <PageBody>
        <FiltersSection
          accountActions={toActions(getAccountOptionsFromRecords(records), account, setAccount)}
          dateActions={toActions(RECONCILIATION_DATE_RANGE_OPTIONS, dateRange, setDateRange)}
          selectedAccountLabel={account.label}
          selectedDateLabel={dateRange.label}
        />
        {!data && <LoadingArea />}
        {data && listed.length === 0 && (
          <Empty
            icon="list"
            title="No reconciliations"
            subtitle={
              isFiltered
                ? 'Nothing was covered with these filters.'
                : 'Spending that you cover with a transfer will show up here.'
            }
          />
        )}
        {listed.length > 0 && (
          <RowGroup>
            {listed.map((record) => (
              <ReconciliationRow
                key={record.id}
                record={record}
                onPress={(recordId) => push(ReconciliationDetailScreenRoute, { recordId })}
              />
            ))}
          </RowGroup>
        )}
      </PageBody>
    </Screen>
  );
}

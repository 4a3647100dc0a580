/*
 * Fills the transactions screen with sample rows while the household has no accounts. Mocked data
 * for the real list query passes through the same grouping, section headers and row props as real
 * transactions, so the samples follow any change to those. Each return to the route asks again
 * whether accounts exist.
 */
import { View } from 'react-native';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useMockedQueryData } from '@/lib/placeholder/useMockableQuery';
import { useOnRouteReturn } from '@/navigation/useOnRouteFocus';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { getTransactionRowProps } from '../components/getTransactionRowProps';
import { Transaction } from '../components/Transaction';
import { TRANSACTIONS_LIST_QUERY } from './documents';
import { groupTransactionsByDate } from './sections';
import { TransactionSectionHeader } from './TransactionSectionHeader';

/** Enough to fill an upright tablet. */
const ROW_COUNT = 24;

/** What a household without accounts sees instead of the list: faint samples, and the way to its first account. */
export function PlaceholderTransactions() {
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  // A failure of this refetch is swallowed below: the samples stay, and the next return to the
  // route tries again.
  const { refetch: refetchHasAccounts } = useHasAccounts();
  // Another member may have added the first account meanwhile.
  useOnRouteReturn(() => refetchHasAccounts().catch(() => undefined));

  const [data] = useMockedQueryData(TRANSACTIONS_LIST_QUERY, { variables: { limit: ROW_COUNT } });
  // Without data there are no sections, and the area stays blank. The headers below get a date but
  // no amount.
  const sections = groupTransactionsByDate({ transactions: data?.allTransactions.results ?? [] });

  // The samples sit in a plain view that does not scroll, so rows beyond the screen's height are
  // cut off by overflow-hidden. The toast lies outside the dimmed part, and privacy mode leaves it
  // out.
  return (
    <View className="flex-1 overflow-hidden">
      <Dimmed disabled>
        {sections.map(({ key, date, data: rows }) => (
          <View key={key} testID="placeholder-transactions" style={LIST_COLUMN}>
            <TransactionSectionHeader date={date} />
            {rows.map((row) => (
              <Transaction key={row.id} {...getTransactionRowProps(row)} showDivider />
            ))}
          </View>
        ))}
      </Dimmed>
      {!isPrivacyMode && <OnboardingToast title="Add an account to see your transactions" />}
    </View>
  );
}

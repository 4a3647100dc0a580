/*
 * Lists the transactions matching a figure's filters under its title and date range. If the
 * filters name exactly one category, group or merchant, the bar also offers a button to that
 * subject's details.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { QelText } from '@/components/qel/QelText';
import { NavBar } from '@/navigation/bars/NavBar';
import { formatDateRange } from '@common/lib/dateRanges';
import { TransactionsListContainer } from '../components/TransactionsListContainer';
import { findSubject, type Figure } from './findDetailsOfFigure';
import { useOpenDetails } from './useOpenDetails';

/** The very transactions that a figure counts. */
export function FigureTransactionsScreen({ title, filters }: Figure) {
  const openDetails = useOpenDetails();
  // Ids are counted across the three kinds together: one category plus one merchant makes two, so
  // there is no subject and no button.
  const subject = findSubject(filters);
  // The details start from the range's end date, with null turned into undefined, and get the
  // filters unchanged.
  const seeByMonth = () =>
    subject && openDetails(subject, { startDate: filters.endDate ?? undefined, transactionFilters: filters });
  return (
    <Screen>
      <NavBar
        title={title}
        right={subject && { icon: 'bar-chart-2', accessibilityLabel: 'See by month', onPress: seeByMonth }}
      />
      <TransactionsListContainer
        filters={filters}
        ListHeaderComponent={
          <View className="px-gutter pt-sm">
            <QelText size="sm" color="secondary">
              {formatDateRange(filters.startDate, filters.endDate)}
            </QelText>
          </View>
        }
      />
    </Screen>
  );
}

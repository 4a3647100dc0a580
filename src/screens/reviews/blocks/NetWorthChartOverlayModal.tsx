/*
 * Breaks one month's net worth down into a row per account type. The amounts come with
 * `chartDatum` from the pressed bar; the query only adds the names to show for the types. Both
 * meet in the loop over the chart's keys, which sets the order of the rows.
 */
import { keyBy } from 'es-toolkit';
import { ScrollView } from 'react-native';
import { getSortedChartDataKeys, type NetWorthMonth } from '@/components/charts/bars/NetWorthChart';
import { ReviewOverlayHeader } from '@/components/charts/tooltip/ReviewOverlayHeader';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Card } from '@/components/kit/layout/Card';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useOverlayModalMaxHeight } from '@/lib/hooks/useOverlayModalMaxHeight';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useModalLabel } from '@/navigation/useModalLabel';
import { AccountTypeBalanceRow } from '@/screens/accounts/shared/AccountTypeBalanceRow';
import { useTheme } from '@/theme/useTheme';
import { Mobile_NetWorthChartOverlyQueryDocument } from '@common/generated/graphql';
import { formatISODate } from '@common/lib/dates';

const CORNERS = { borderTopLeftRadius: 30, borderTopRightRadius: 30 };

/** What a month's net worth was made of. */
export function NetWorthChartOverlayModal({ chartDatum }: { chartDatum: NetWorthMonth }) {
  const theme = useTheme();
  const maxHeight = useOverlayModalMaxHeight();
  const { data, error } = useQuery(Mobile_NetWorthChartOverlyQueryDocument);
  // A month that can't be formatted stands as it came. "2026-06-01" gives "June net worth", which
  // also labels the modal.
  const title = `${formatISODate(chartDatum.month, 'MMMM') || chartDatum.month} net worth`;
  useModalLabel(title);
  // Keyed by `name`, since the chart's keys are the names of account types.
  const types = keyBy(data?.accountTypes ?? [], ({ name }) => name);

  // Only waits while there is neither an answer nor an error. After a failure the rows still
  // appear with their amounts, but without titles.
  if (!data && !error) {
    return (
      <SlideOverModal containerStyle={CORNERS}>
        <LoadingArea className="h-35" />
      </SlideOverModal>
    );
  }
  // The height is capped so that a long list scrolls beneath the header.
  return (
    <SlideOverModal containerStyle={{ ...CORNERS, maxHeight }}>
      <ReviewOverlayHeader />
      <ScrollView>
        <Card largeTitleStyle title={title} subtitle={formatCurrency(chartDatum.net)}>
          {getSortedChartDataKeys(theme).map(({ name }) => {
            const amount = chartDatum[name];
            // A type without a balance in this month gets no row, while a balance of 0 is a number
            // and keeps one.
            if (typeof amount !== 'number') return null;
            return (
              <AccountTypeBalanceRow key={name} title={types[name]?.display ?? ''} accountType={name} amount={amount} />
            );
          })}
        </Card>
      </ScrollView>
    </SlideOverModal>
  );
}

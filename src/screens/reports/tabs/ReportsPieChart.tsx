/*
 * Draws the shares of a report as a ring with its total in the middle and a legend beside it.
 * `getSlices` turns the groups into entries with shares and leftovers joined, and colours are
 * added to that full list. The ring then draws only the entries with a share, while the legend
 * lists them all. Presses from both go through one function, which reports an entity's id to the
 * parent; the selection comes back as a prop.
 */
import { noop, orderBy, partition, sumBy } from 'es-toolkit';
import { memo, useMemo } from 'react';
import { View } from 'react-native';
import { useChartContext } from '@/components/charts/ChartContext';
import { ChartLegendGrid } from '@/components/charts/legend/ChartLegendGrid';
import { Doughnut } from '@/components/charts/pie/Doughnut';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency, formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatPercent } from '@/lib/privacy/formatNumbers';
import { useTheme } from '@/theme/useTheme';
import { REPORTS } from '@common/copy/reports';
import { ChartShareButton, type ChartShareTitles } from '../sharing/ChartShareButton';
import { DEFAULT_MAX_VISIBLE_ENTITIES, partitionGroups, type ReportsGroupDetail } from './adaptReportsData';
import { withChartColors } from './chartColors';
import { OTHER_SERIES_ID, OTHER_SERIES_LABEL } from './reportBars';
import { resolveReportsEntity } from './reportEntities';

const DIAMETER = 220;
const PREVIEW_WIDTH = 600;
/**
 * Ten characters. A total of $10,000,000 has eleven and takes the smaller size.
 */
const LONGEST_LARGE_TOTAL = '$1,000,000'.length;

type Props = ChartShareTitles & {
  groups: readonly ReportsGroupDetail[];
  /** Told the id of a slice's entity. The slice of all that is left over can't be pressed. */
  onPressSlice: (entityId: string) => void;
  selectedId?: string;
  isLoading?: boolean;
  emptyStateText?: string;
  shareAnalytics?: Record<string, string>;
};

/**
 * The largest groups and the rest. Where refunds outweigh the spending there is no slice and no share, only an entry in the
 * legend: the larger the earlier, since it explains the total.
 */
function getSlices(groups: readonly ReportsGroupDetail[]) {
  // Groups of 0 are in neither part, so they get no slice and no legend entry.
  const [paid, refunded] = partition(
    groups.filter(({ total }) => total !== 0),
    ({ total }) => total > 0,
  );
  // Cuts by position, so the groups must come the largest first. Only paid groups count towards
  // the limit; refunds are never joined into the rest. The report total of 0 goes unused, since
  // shares are worked out below.
  const [visible, { otherGroups, total }] = partitionGroups(paid, 0, DEFAULT_MAX_VISIBLE_ENTITIES);
  const toSlices = (some: ReportsGroupDetail[]) =>
    some.flatMap((group) => {
      // A group without an entity to name is left out, and so out of the shares and the total too.
      const entity = resolveReportsEntity(group.entities);
      return entity ? [{ ...entity, total: group.total }] : [];
    });
  const other = otherGroups.length > 0 ? [{ id: OTHER_SERIES_ID, label: OTHER_SERIES_LABEL, total }] : [];
  // Sorted by size whatever the sign: 500, -400, 300. The rest is added afterwards and stays last,
  // however large it is.
  const named = orderBy(toSlices([...visible, ...refunded]), [(slice) => Math.abs(slice.total)], ['desc']);
  const slices = [...named, ...other];
  // Only positive totals make up the whole. For 300, 100 and -100 it is 400, so the shares are
  // 0.75, 0.25 and 0, while the ring's total reads 300.
  const sum = sumBy(slices, (slice) => Math.max(0, slice.total));
  // With nothing but refunds the sum is 0, and the check avoids a division by it.
  return slices.map((slice) => ({ ...slice, share: sum > 0 ? Math.max(0, slice.total) / sum : 0 }));
}

/** The shares of a report, with a legend to choose from. */
export const ReportsPieChart = memo(function ReportsPieChart({
  groups,
  onPressSlice,
  selectedId,
  isLoading = false,
  emptyStateText = REPORTS.CHART_PLACEHOLDER_TITLE,
  ...shareProps
}: Props) {
  const theme = useTheme();
  const { isPreview, hideAmounts } = useChartContext();
  // Colours are given before the ring filters its slices, so a slice and its legend entry match.
  const slices = useMemo(() => withChartColors(getSlices(groups), theme), [groups, theme]);

  // Its positions differ from those in `slices`: of 500, -400 and 300, the last is at 1 here and
  // at 2 there. Each press handler must look up its index in its own list.
  const drawnSlices = useMemo(
    () =>
      slices
        .filter(({ share }) => share > 0)
        .map((slice) => ({
          ...slice,
          value: slice.total,
          isDimmed: selectedId !== undefined && slice.id !== selectedId,
        })),
    [slices, selectedId],
  );

  if (isLoading) return <LoadingArea className="min-h-[300px]" />;
  if (slices.length === 0) return <QelEmpty className="min-h-[300px] justify-center" title={emptyStateText} />;

  // An index outside the list gives an undefined id, which is ignored like the joined slice.
  const press = (id?: string) => id !== undefined && id !== OTHER_SERIES_ID && onPressSlice(id);
  // Refunds are subtracted here, though not in the shares.
  const total = formatCurrencyNoCents(sumBy(slices, (slice) => slice.total));

  // The picture is made from the same groups, with no selection and no response to a press. In a
  // preview the share button is left out, and ring and legend get no handlers.
  return (
    <View className={isPreview ? undefined : 'pt-default'} style={isPreview && { width: PREVIEW_WIDTH }}>
      {!isPreview && (
        <ChartShareButton
          {...shareProps}
          className="absolute -top-sm -right-sm z-10"
          getChart={() => <ReportsPieChart groups={groups} onPressSlice={noop} />}
        />
      )}
      <View className="flex-row flex-wrap items-center justify-center gap-default">
        <Doughnut
          slices={drawnSlices}
          diameter={DIAMETER}
          onPressSlice={isPreview ? undefined : (index) => press(drawnSlices[index]?.id)}
        >
          {!hideAmounts && (
            <>
              <QelText size="xs" color="secondary">
                Total
              </QelText>
              {/* The ring doesn't grow with the system's text, nor for tens of millions. */}
              <QelText
                size={total.length > LONGEST_LARGE_TOTAL ? 'lg' : 'xl'}
                weight="medium"
                maxFontSizeMultiplier={1}
                className="tabular-nums"
              >
                {total}
              </QelText>
            </>
          )}
        </Doughnut>
        {/* Phones begin a new line by the least width, not by the one to start from. */}
        <View className="min-w-60 shrink grow basis-0">
          <ChartLegendGrid
            selectedId={selectedId}
            items={slices.map(({ id, label, color, total: amount, share }) => ({
              id,
              name: label,
              color,
              formattedValue: hideAmounts ? undefined : formatCurrency(amount),
              share: amount > 0 ? formatPercent(share) : undefined,
              pressable: id !== OTHER_SERIES_ID,
            }))}
            onItemPress={isPreview ? undefined : (position) => press(slices[position]?.id)}
          />
        </View>
      </View>
    </View>
  );
});

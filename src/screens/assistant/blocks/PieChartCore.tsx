/*
 * Draws a doughnut with an amount in its hole and a legend that opens and closes. One selected
 * index links the parts: a press on the ring or on a legend row sets it, the other slices dim, and
 * the hole changes from the total to that slice. The index counts in the full list of slices, not
 * in the shorter list that the ring draws.
 */
import { sumBy } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { Doughnut, type DoughnutSlice } from '@/components/charts/pie/Doughnut';
import { Dot } from '@/components/kit/feedback/Dot';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { formatPercentOfTotal } from '@/lib/privacy/formatNumbers';
import { cn } from '@/theme/classNames';

const DIAMETER = 208;
/**
 * The closed legend names this many slices. They are the largest ones, thanks to the order of the
 * slices.
 */
const PREVIEW_COUNT = 4;
/** What fits into the hole in large letters. */
const MAX_LARGE_LENGTH = 11;

/**
 * The amount comes in as finished text, while the numeric value gives the size of the slice and
 * its percentage.
 */
interface Slice extends DoughnutSlice {
  formattedValue: string;
}

interface Props {
  /** The largest first. */
  slices: readonly Slice[];
  /**
   * Shown as long as no slice is selected.
   */
  formattedTotal: string;
  /**
   * While true, a placeholder takes the place of the whole chart, legend included.
   */
  isLoading: boolean;
}

/** The shares of a total. A pressed slice tells its amount, and the legend lists them all. */
export const PieChartCore = deepMemo(function PieChartCore({ slices, formattedTotal, isLoading }: Props) {
  // Undefined means that nothing is selected and the hole shows the total.
  const [selectedIndex, setSelectedIndex] = useState<number>();
  const [showsLegend, setShowsLegend] = useState(false);
  // The index is attached before the filter drops slices without a positive value, so a position
  // in the ring can still be traced back to the full list. Dropped slices keep their row in the
  // legend. With index 1 of three selected, 0 and 2 are dimmed; with none selected, none is.
  const drawnSlices = useMemo(
    () =>
      slices
        .map((slice, index) => ({ ...slice, index, isDimmed: selectedIndex !== undefined && index !== selectedIndex }))
        .filter(({ value }) => value > 0),
    [slices, selectedIndex],
  );

  // Has to stay below the hooks, which must run in the same order on every render.
  if (isLoading) return <LoadingArea className="min-h-[300px]" />;

  const total = sumBy(slices, ({ value }) => value);
  // If the slices change and the index points past their end, this is undefined and the hole falls
  // back to the total.
  const selected = selectedIndex === undefined ? undefined : slices[selectedIndex];
  // The length of this text picks its size. "$123,456.78" has 11 characters and stays large,
  // "$1,234,567.89" has 13 and turns small.
  const amount = selected?.formattedValue ?? formattedTotal;
  // With slice 2 selected, a press on 2 clears the selection and a press on 0 moves it there. An
  // undefined index clears it too.
  const toggle = (index?: number) => setSelectedIndex(index === selectedIndex ? undefined : index);

  return (
    <View className="items-center gap-default">
      <Doughnut
        slices={drawnSlices}
        diameter={DIAMETER}
        onPressSlice={(position) => toggle(drawnSlices[position]?.index)}
      >
        <View className="max-w-32 items-center" aria-live="polite">
          <QelText size="xs" color="secondary" numberOfLines={2} className="text-center">
            {selected?.label ?? 'Total'}
          </QelText>
          {/* The ring doesn't grow with the system's text. */}
          <QelText
            size={amount.length > MAX_LARGE_LENGTH ? 'sm' : 'lg'}
            weight="medium"
            maxFontSizeMultiplier={1}
            className="tabular-nums"
          >
            {amount}
          </QelText>
        </View>
      </Doughnut>

      {showsLegend ? (
        <View className="w-full">
          {slices.map(({ label, value, formattedValue, color }, index) => (
            <QelPressable
              key={index}
              aria-pressed={index === selectedIndex}
              onPress={() => toggle(index)}
              className={cn(
                'min-h-11 flex-row items-center gap-sm rounded-md px-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover',
                index === selectedIndex && 'bg-background-secondary',
              )}
            >
              <Dot size={10} color={color} />
              <QelText size="sm" numberOfLines={1} className="flex-1">
                {label}
              </QelText>
              <QelText size="sm" color="secondary" className="tabular-nums">
                {formatPercentOfTotal(value, total)}
              </QelText>
              <QelText size="sm" weight="medium" className="min-w-20 text-right tabular-nums">
                {formattedValue}
              </QelText>
            </QelPressable>
          ))}
        </View>
      ) : (
        <View className="max-w-full flex-row flex-wrap justify-center gap-x-default gap-y-xs">
          {slices.slice(0, PREVIEW_COUNT).map(({ label, color }, index) => (
            <View key={index} className="max-w-full flex-row items-center gap-2xs">
              <Dot size={8} color={color} />
              <QelText size="xs" color="secondary" numberOfLines={1} className="shrink">
                {label}
              </QelText>
            </View>
          ))}
        </View>
      )}

      <QelPressable
        aria-expanded={showsLegend}
        onPress={() => setShowsLegend(!showsLegend)}
        className="min-h-9 justify-center rounded-md px-default active:opacity-60"
      >
        <QelText size="sm" weight="medium" color="link">
          {showsLegend ? 'Hide Legend' : 'View Legend'}
        </QelText>
      </QelPressable>
    </View>
  );
});

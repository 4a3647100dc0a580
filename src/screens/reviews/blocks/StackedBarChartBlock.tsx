/*
 * Converts the server's points into flat rows for a stacked bar chart, and opens a link when a
 * segment is pressed. `toStackedBars` is kept apart from the component, so the stories can use it
 * without the measured frame.
 */
import { useMemo } from 'react';
import { StackedBarEChart } from '@/components/charts/bars/StackedBarEChart';
import { gql } from '@/lib/graphQl/gql';
import type { StackedBarChartBlockFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndYear, parseISODate } from '@common/lib/dates';
import { isNotNil } from '@common/lib/guards';
import { useHandleBlockLink } from './BlockLink';
import { FilledChart } from './FilledChart';
import type { BlockOf, BlockProps } from './types';

/**
 * Rows and bars both build their keys here, which ties a value to the colour at the same place:
 * groups [30, 20] become `yData0: 30` and `yData1: 20`. A group without a colour gets no bar.
 */
const nameSeries = (position: number) => `yData${position}`;

/**
 * A label that isn't a date is shown as it came.
 */
const formatX = (x: string) => (parseISODate(x).isValid ? isoDateToAbbreviatedMonthAndYear(x) : x);

/** The block's record as the chart takes it: a row for each point, with its groups by their place. */
export function toStackedBars({ data, groupColors }: StackedBarChartBlockFieldsFragment) {
  // The first point decides for the whole chart: if it has no total, or there are no points, no
  // total series is named.
  const points = data ?? [];
  return {
    data: points.map(({ x, total, groups }) => ({
      ...{ x: x ?? '', total: total ?? undefined },
      ...Object.fromEntries((groups ?? []).map((value, position) => [nameSeries(position), value])),
    })),
    xDataKey: 'x',
    barDataKeys: (groupColors ?? []).map((color, position) => ({ name: nameSeries(position), color })),
    totalDataKey: isNotNil(points[0]?.total) ? 'total' : undefined,
    formatXAxis: formatX,
  };
}

export function StackedBarChartBlock({ data }: BlockProps<BlockOf<'StackedBarChartBlock'>>) {
  // The rows leave out the links, so a press is looked up in the original record by point and
  // group. Rows must therefore keep the order of the points.
  const follow = useHandleBlockLink();
  const bars = useMemo(() => toStackedBars(data), [data]);
  return (
    <FilledChart>
      {(height) => (
        <StackedBarEChart
          {...bars}
          height={height}
          onPressBar={([point, group]) => follow(data.data?.[point]?.links?.[group])}
        />
      )}
    </FilledChart>
  );
}
StackedBarChartBlock.fragments = {
  StackedBarChartBlockFields: gql(`
    fragment StackedBarChartBlockFields on StackedBarChartBlock {
      data {
        x
        total
        groups
      }
      groupColors
    }
  `),
};

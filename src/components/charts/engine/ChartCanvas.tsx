// One file for each part in use: 'echarts/charts' and 'echarts/components' would bring them all.
import 'echarts/lib/chart/bar';
import 'echarts/lib/chart/line';
import 'echarts/lib/component/gridSimple';
import type { EChartsType } from 'echarts/core';
import { isUndefined, omitBy } from 'es-toolkit';
import { useEffect, useEffectEvent, useRef } from 'react';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { ChartSurface } from '@/platform/chartSurface';
import type { ChartSurfaceHandle } from '@/platform/chartSurfaceTypes';
import { useReducedMotion } from '@/platform/motion';
import type { Theme } from '@/theme/Theme';
import { fontFamilies, sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { ScrubArea } from './ScrubArea';
import type { EChartClick, EChartHandlers, EChartOption } from './types';

export { hasPartsFor, loadParts } from './chartParts';

const FONT = { fontFamily: fontFamilies['primary-book'] };
const DEFAULTS: EChartOption = { textStyle: FONT, animationDuration: 400 };
const X_AXIS = { xAxisIndex: 0 };

export type ChartCanvasProps = EChartHandlers & { option: EChartOption; width: number; height: number };

/** A tooltip in the app's look, which reads its values as money unless the option has a `valueFormatter`. */
function getTooltip({ tooltip }: EChartOption, { variables: { color } }: Theme) {
  if (!tooltip) return undefined;
  return {
    confine: true,
    backgroundColor: color.background.primary,
    borderColor: color.border.primary,
    textStyle: { ...FONT, color: color.content.primary, fontSize: sizes.xsmall },
    valueFormatter: (value: unknown) => formatCurrency(typeof value === 'number' ? value : null),
    ...tooltip,
    // Drawn, not written: a phone has no page to write to, and a browser would read a merchant's name as markup.
    renderMode: 'richText' as const,
  };
}

function countPoints({ series = [] }: EChartOption) {
  return Math.max(0, ...[series].flat().map(({ data }) => data?.length ?? 0));
}

/** The engine itself. Only `useChartCanvas` may import it, so that it stays in a bundle of its own. */
export function ChartCanvas({ option, width, height, onClick, scrubbing }: ChartCanvasProps) {
  const surface = useRef<ChartSurfaceHandle>(null);
  const chart = useRef<EChartsType>(undefined);
  const isMotionReduced = useReducedMotion();
  const theme = useTheme();

  const createChart = useEffectEvent(() => surface.current?.createChart({ width, height }));
  const reportClick = useEffectEvent((element: EChartClick) => onClick?.(element));

  useEffect(() => {
    const created = createChart();
    created?.on('click', (element) => reportClick(element));
    chart.current = created;
    return () => created?.dispose();
  }, []);

  useEffect(() => {
    const { current } = chart;
    if (current && (current.getWidth() !== width || current.getHeight() !== height)) current.resize({ width, height });
  }, [width, height]);

  useEffect(() => {
    const animation = isMotionReduced ? false : option.animation;
    const drawn: EChartOption = { ...DEFAULTS, ...option, animation, tooltip: getTooltip(option, theme) };
    // The engine takes a key without a value for a part that it lacks.
    chart.current?.setOption(omitBy(drawn, isUndefined), { notMerge: true });
  }, [option, theme, isMotionReduced]);

  return (
    <>
      <ChartSurface ref={surface} takesPresses={Boolean(onClick || option.tooltip)} />
      {scrubbing && (
        <ScrubArea
          pointCount={countPoints(option)}
          toIndex={(x) => chart.current?.convertFromPixel(X_AXIS, x) ?? 0}
          toX={(index) => chart.current?.convertToPixel(X_AXIS, index)}
          {...scrubbing}
        />
      )}
    </>
  );
}

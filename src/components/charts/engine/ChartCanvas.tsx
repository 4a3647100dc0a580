// One file for each part in use: 'echarts/charts' and 'echarts/components' would bring them all.
import 'echarts/lib/chart/bar';
import 'echarts/lib/chart/line';
import 'echarts/lib/component/gridSimple';
import type { EChartsType } from 'echarts/core';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useReducedMotion } from 'react-native-reanimated';
import { ChartSurface } from '@/platform/chartSurface';
import type { ChartSurfaceHandle } from '@/platform/chartSurfaceTypes';
import { fontFaces } from '@/theme/tokens';
import { ScrubArea } from './ScrubArea';
import type { EChartClick, EChartHandlers, EChartOption } from './types';

const DEFAULTS: EChartOption = { textStyle: { fontFamily: fontFaces['primary-book'] }, animationDuration: 400 };
const X_AXIS = { xAxisIndex: 0 };

export type ChartCanvasProps = EChartHandlers & { option: EChartOption; width: number; height: number };

function countPoints({ series = [] }: EChartOption) {
  return Math.max(0, ...[series].flat().map(({ data }) => data?.length ?? 0));
}

/** The engine itself. Only `useChartCanvas` may import it, so that it stays in a bundle of its own. */
export function ChartCanvas({ option, width, height, onClick, onScrub, onScrubStart, onScrubEnd }: ChartCanvasProps) {
  const surface = useRef<ChartSurfaceHandle>(null);
  const chart = useRef<EChartsType>(undefined);
  const isMotionReduced = useReducedMotion();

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
    chart.current?.setOption(
      { ...DEFAULTS, ...option, ...(isMotionReduced && { animation: false }) },
      { notMerge: true },
    );
  }, [option, isMotionReduced]);

  return (
    <>
      <ChartSurface ref={surface} takesPresses={Boolean(onClick)} />
      {onScrub && (
        <ScrubArea
          pointCount={countPoints(option)}
          toIndex={(x) => chart.current?.convertFromPixel(X_AXIS, x) ?? 0}
          toX={(index) => chart.current?.convertToPixel(X_AXIS, index)}
          onScrub={onScrub}
          onScrubStart={onScrubStart}
          onScrubEnd={onScrubEnd}
        />
      )}
    </>
  );
}

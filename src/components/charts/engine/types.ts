import type { BarSeriesOption, LineSeriesOption } from 'echarts/charts';
import type { GridComponentOption } from 'echarts/components';
import type { ComposeOption } from 'echarts/core';

export type { BarSeriesOption, LineSeriesOption };

/** Holds the parts of the engine that `ChartCanvas` loads, and no others. */
export type EChartOption = ComposeOption<BarSeriesOption | LineSeriesOption | GridComponentOption>;

export type EChartClick = { componentSubType: string; seriesIndex?: number; dataIndex: number };

export type EChartHandlers = {
  onClick?: (element: EChartClick) => void;
  /** Turns on sideways dragging, and is told each category position that the finger, the mouse or the arrow keys come to. */
  onScrub?: (dataIndex: number) => void;
  onScrubStart?: () => void;
  onScrubEnd?: () => void;
};

import type { BarSeriesOption, LineSeriesOption, PieSeriesOption } from 'echarts/charts';
import type {
  GridComponentOption,
  LegendComponentOption,
  MarkLineComponentOption,
  MarkPointComponentOption,
  TooltipComponentOption,
} from 'echarts/components';
import type { ComposeOption } from 'echarts/core';

export type { BarSeriesOption, LineSeriesOption, PieSeriesOption };

/** Holds the parts of the engine that `ChartCanvas` and `chartParts` load, and no others. */
export type EChartOption = ComposeOption<
  | BarSeriesOption
  | LineSeriesOption
  | PieSeriesOption
  | GridComponentOption
  | LegendComponentOption
  | MarkLineComponentOption
  | MarkPointComponentOption
  | TooltipComponentOption
>;

export type EChartClick = { componentSubType: string; seriesIndex?: number; dataIndex: number };

export type ScrubHandlers = {
  /** Is told each category position that the finger, the mouse or the arrow keys come to. */
  onScrub: (dataIndex: number) => void;
  /** What a screen reader says there: the date and the amount. */
  describePoint: (dataIndex: number) => string;
  onScrubStart?: () => void;
  onScrubEnd?: () => void;
};

export type EChartHandlers = {
  onClick?: (element: EChartClick) => void;
  /** Turns on sideways dragging. */
  scrubbing?: ScrubHandlers;
};

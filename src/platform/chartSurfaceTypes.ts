/*
 * The contract between a chart's owner, which decides the size, and the surface that creates the
 * chart.
 */
import type { EChartsType } from 'echarts/core';
import type { Ref } from 'react';

export type ChartSurfaceHandle = { createChart: (size: { width: number; height: number }) => EChartsType };

export type ChartSurfaceProps = { ref: Ref<ChartSurfaceHandle>; takesPresses: boolean };

/** Of every chart of the plan, and of what stands in a chart's place. */
export const DEBT_CHART_HEIGHT = 260;

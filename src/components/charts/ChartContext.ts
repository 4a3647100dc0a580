import { createContext, useContext } from 'react';

/** How charts are drawn while one is prepared for sharing. */
export const ChartContext = createContext({ isPreview: false, hideAmounts: false });

export const useChartContext = () => useContext(ChartContext);

export const useIsChartPreview = () => useChartContext().isPreview;

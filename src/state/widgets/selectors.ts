/*
 * Reads the widgets slice's two fields straight from the root state.
 */
import type { RootState } from '../types';

export const getBudgetingSystem = (state: RootState) => state.widgets.budgetingSystem;
export const getWidgetConfig = (state: RootState) => state.widgets.widgetConfig;

/*
 * Keeps the budgeting system and the list of installed widgets in the store. Each action carries a
 * complete new value that replaces the old one, so a caller who sets the widget list must pass all
 * of it.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { InstalledWidgetConfiguration } from '@/platform/widgetConfig';
import { BudgetSystem } from '@common/generated/graphql';

interface WidgetsState {
  budgetingSystem: BudgetSystem;
  /** The widgets that stood on the home screen at the last check. */
  widgetConfig: InstalledWidgetConfiguration[];
}

/**
 * An empty list stands both for no widgets and for no check so far.
 */
const INITIAL_STATE: WidgetsState = { budgetingSystem: BudgetSystem.GROUPS_AND_CATEGORIES, widgetConfig: [] };

export const setBudgetingSystem = createAction<BudgetSystem>('WIDGETS/SET_BUDGETING_SYSTEM');
export const setWidgetConfig = createAction<InstalledWidgetConfiguration[]>('WIDGETS/SET_WIDGET_CONFIG');

export const widgetsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setBudgetingSystem, (state, { payload }) => {
      state.budgetingSystem = payload;
    })
    .addCase(setWidgetConfig, (state, { payload }) => {
      state.widgetConfig = payload;
    });
});

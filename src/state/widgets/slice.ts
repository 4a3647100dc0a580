import { createAction, createReducer } from '@reduxjs/toolkit';

import { BudgetSystem } from '@common/generated/graphql';

interface WidgetConfiguration {
  id: string;
  kind: string;
  family: string;
}

interface WidgetsState {
  budgetingSystem: BudgetSystem;
  /** The widgets that stood on the home screen at the last check. */
  widgetConfig: WidgetConfiguration[];
}

export const INITIAL_STATE: WidgetsState = { budgetingSystem: BudgetSystem.GROUPS_AND_CATEGORIES, widgetConfig: [] };

export const setBudgetingSystem = createAction<BudgetSystem>('WIDGETS/SET_BUDGETING_SYSTEM');
export const setWidgetConfig = createAction<WidgetConfiguration[]>('WIDGETS/SET_WIDGET_CONFIG');

export const widgetsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setBudgetingSystem, (state, { payload }) => {
      state.budgetingSystem = payload;
    })
    .addCase(setWidgetConfig, (state, { payload }) => {
      state.widgetConfig = payload;
    });
});

import { createAction, createReducer } from '@reduxjs/toolkit';

import { DEFAULT_DASHBOARD_CONFIG, type DashboardConfig } from '@common/lib/dashboard/config';

interface DashboardState {
  /** The last one received or saved, so that the dashboard can be drawn before the server answers. */
  config: DashboardConfig;
  /** Of the Getting Started card when last seen: the cards below it keep their places while it loads. */
  checklistHeight?: number;
}

const INITIAL_STATE: DashboardState = { config: DEFAULT_DASHBOARD_CONFIG };

export const setDashboardConfig = createAction<DashboardConfig>('DASHBOARD/SET_DASHBOARD_CONFIG');
export const setChecklistHeight = createAction<number>('DASHBOARD/SET_CHECKLIST_HEIGHT');

export const dashboardReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setDashboardConfig, (state, { payload }) => {
      state.config = payload;
    })
    .addCase(setChecklistHeight, (state, { payload }) => {
      state.checklistHeight = payload;
    });
});

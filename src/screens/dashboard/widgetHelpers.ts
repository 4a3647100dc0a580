import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import type { DashboardWidgetName } from '@common/constants/dashboard';

/** What every card of the dashboard is given. */
export interface DashboardWidgetProps {
  /** The household has no accounts yet: the card shows sample figures, dimmed. */
  shouldUseMockData?: boolean;
}

/** Sends what a card asks for when it opens. Figures are of use only to a household with accounts. */
export type AskAhead = (areFiguresOfUse: Promise<boolean>) => Promise<unknown>[];

/** The `source` of a screen that a widget opens. */
export const getDashboardWidgetSource = (widgetName: DashboardWidgetName) => `dashboard_widget_${widgetName}`;

export const getAccountsDashboardWidgetTitle = (card: { currentNetWorth: number; isLoading: boolean }) =>
  card.isLoading ? '' : `${formatCurrencyNoCents(card.currentNetWorth)} net worth`;

export const getInvestmentsDashboardWidgetTitle = (card: { currentAmount: number; isLoading: boolean }) =>
  card.isLoading ? '' : `${formatCurrencyNoCents(card.currentAmount)} investments`;

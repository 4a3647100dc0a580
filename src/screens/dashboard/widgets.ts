import type { ComponentType } from 'react';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { OnboardingDashboardCard } from './checklist/OnboardingDashboardCard';
import { InvestmentsDashboardCard } from './investments/InvestmentsDashboardCard';
import { AccountsDashboardCard } from './netWorth/AccountsDashboardCard';
import { TransactionsDashboardCard } from './transactions/TransactionsDashboardCard';
import type { DashboardWidgetProps } from './widgetHelpers';

interface DashboardWidget {
  Card: ComponentType<DashboardWidgetProps>;
  /** Takes a whole row where two cards would fit side by side. */
  isWide?: boolean;
}

/** The card of each widget. A name without one is neither drawn nor offered, but keeps its place and settings. */
export const DASHBOARD_WIDGETS: Partial<Record<DashboardWidgetName, DashboardWidget>> = {
  [DashboardWidgetName.GETTING_STARTED]: { Card: OnboardingDashboardCard, isWide: true },
  [DashboardWidgetName.NET_WORTH]: { Card: AccountsDashboardCard, isWide: true },
  [DashboardWidgetName.TRANSACTIONS]: { Card: TransactionsDashboardCard },
  [DashboardWidgetName.INVESTMENTS]: { Card: InvestmentsDashboardCard },
};

export const hasCard = (name: string): name is DashboardWidgetName => Object.hasOwn(DASHBOARD_WIDGETS, name);

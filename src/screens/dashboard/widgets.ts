import type { ComponentType } from 'react';
import { createLoader, type Loader } from '@/lib/loader';
import { DashboardWidgetName } from '@common/constants/dashboard';
import type { PlatformDashboardConfig } from '@common/lib/dashboard/config';
import { askForChecklist } from './checklist/askForChecklist';
import { askForNetWorth } from './netWorth/askForNetWorth';
import { askForSpending } from './spending/askForSpending';
import type { AskAhead, DashboardWidgetProps } from './widgetHelpers';

interface DashboardWidget {
  card: Loader<ComponentType<DashboardWidgetProps>>;
  /** How high the card usually is, margin included. It holds this room until it is drawn. */
  height: number;
  /** Takes a whole row where two cards would fit side by side. */
  isWide?: boolean;
  /**
   * Marks a card that a start may show first: its answers are asked for before its code is there, and the build puts that
   * code with the dashboard's own (`scripts/lib/mergeChunks.ts`).
   */
  askAhead?: AskAhead;
}

export const NARROWEST_PAIRED_CARD = 340;

/** What the top bar, the greeting and the tab bar take of a phone's window. */
const FRAME_HEIGHT = 200;

/** The card of each widget. A name without one is neither drawn nor offered, but keeps its place and settings. */
const WIDGETS = {
  [DashboardWidgetName.GETTING_STARTED]: {
    card: createLoader(() => import('./checklist/OnboardingDashboardCard').then((m) => m.OnboardingDashboardCard)),
    askAhead: askForChecklist,
    // Folded, as it is once there is an account.
    height: 169,
    isWide: true,
  },
  [DashboardWidgetName.NET_WORTH]: {
    card: createLoader(() => import('./netWorth/AccountsDashboardCard').then((m) => m.AccountsDashboardCard)),
    askAhead: askForNetWorth,
    height: 308,
    isWide: true,
  },
  [DashboardWidgetName.CASH_FLOW]: {
    card: createLoader(() => import('./spending/SpendingDashboardCard').then((m) => m.SpendingDashboardCard)),
    askAhead: askForSpending,
    height: 312,
  },
  [DashboardWidgetName.PLAN]: {
    card: createLoader(() => import('./budget/BudgetDashboardCard').then((m) => m.BudgetDashboardCard)),
    height: 300,
  },
  [DashboardWidgetName.TRANSACTIONS]: {
    card: createLoader(() =>
      import('./transactions/TransactionsDashboardCard').then((m) => m.TransactionsDashboardCard),
    ),
    height: 365,
  },
  [DashboardWidgetName.INVESTMENTS]: {
    card: createLoader(() => import('./investments/InvestmentsDashboardCard').then((m) => m.InvestmentsDashboardCard)),
    height: 365,
  },
  [DashboardWidgetName.RECURRING]: {
    card: createLoader(() =>
      import('./recurring/RecurringTransactionsDashboardCard').then((m) => m.RecurringTransactionsDashboardCard),
    ),
    height: 430,
  },
  [DashboardWidgetName.SAVINGS_GOALS]: {
    card: createLoader(() => import('./savingsGoals/SavingsGoalDashboardCard').then((m) => m.SavingsGoalDashboardCard)),
    height: 453,
  },
  [DashboardWidgetName.GOALS]: {
    card: createLoader(() => import('./earlierGoals/GoalsDashboardCard').then((m) => m.GoalsDashboardCard)),
    height: 440,
  },
  [DashboardWidgetName.BUSINESS_ENTITIES]: {
    card: createLoader(() =>
      import('./businesses/BusinessEntitiesDashboardCard').then((m) => m.BusinessEntitiesDashboardCard),
    ),
    height: 248,
  },
  [DashboardWidgetName.REVIEW]: {
    card: createLoader(() => import('./review/ReviewDashboardCard').then((m) => m.ReviewDashboardCard)),
    height: 408,
  },
  [DashboardWidgetName.RECAP]: {
    card: createLoader(() => import('./recap/RecapDashboardCard').then((m) => m.RecapDashboardCard)),
    height: 189,
    // Beside a tall card, its one line would stand in a void.
    isWide: true,
  },
  [DashboardWidgetName.CREDIT_SCORE]: {
    card: createLoader(() => import('./creditScore/CreditScoreDashboardCard').then((m) => m.CreditScoreDashboardCard)),
    height: 467,
  },
  [DashboardWidgetName.FOUND_MONEY]: {
    card: createLoader(() => import('./foundMoney/FoundMoneyDashboardCard').then((m) => m.FoundMoneyDashboardCard)),
    height: 357,
  },
} satisfies Partial<Record<DashboardWidgetName, DashboardWidget>>;

export type CardName = keyof typeof WIDGETS;

export const DASHBOARD_WIDGETS: Record<CardName, DashboardWidget> = WIDGETS;

export const hasCard = (name: string): name is CardName => Object.hasOwn(DASHBOARD_WIDGETS, name);

/** The enabled cards among the names, in their order. */
export const getShownCards = (layout: readonly string[], widgets: PlatformDashboardConfig['widgets']) =>
  layout.filter(hasCard).filter((name) => widgets[name]?.enabled);

interface View {
  width: number;
  height: number;
  /** Leaves out those that the fold cuts, unless it is the very first. */
  areWhole?: boolean;
}

/** Those of the cards that begin above the fold. */
export function getCardsInView(names: readonly CardName[], { width, height, areWhole = false }: View) {
  const canPair = width >= 2 * NARROWEST_PAIRED_CARD;
  let top = 0;
  let rowHeight = 0;
  let hasRoomBeside = false;

  return names.filter((name, index) => {
    const { height: cardHeight, isWide = false } = DASHBOARD_WIDGETS[name];
    if (hasRoomBeside && !isWide) {
      hasRoomBeside = false;
      rowHeight = Math.max(rowHeight, cardHeight);
    } else {
      hasRoomBeside = canPair && !isWide;
      top += rowHeight;
      rowHeight = cardHeight;
    }
    return (areWhole && index > 0 ? top + rowHeight : top) < height - FRAME_HEIGHT;
  });
}

/*
 * Ties each widget name to the kind that serves it, and the task handler picks its handlers from
 * here. Budget and BudgetSmall share one kind. The Record type turns a name without a kind into a
 * compile error.
 */
import { budgetWidget } from './budget/budgetKind';
import { investmentsWidget } from './investments/investmentsKind';
import { scanReceiptWidget } from './scanReceipt/scanReceiptKind';
import { transactionsWidget } from './transactions/transactionsKind';
import type { WidgetKind } from './types';
import type { WidgetName } from './widgetNames';

export const widgetKinds: Record<WidgetName, WidgetKind> = {
  Budget: budgetWidget,
  BudgetSmall: budgetWidget,
  Transactions: transactionsWidget,
  Investments: investmentsWidget,
  ScanReceipt: scanReceiptWidget,
};

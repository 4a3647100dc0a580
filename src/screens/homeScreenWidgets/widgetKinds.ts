import { budgetWidget } from './budget/budgetWidget';
import { investmentsWidget } from './investments/investmentsWidget';
import { scanReceiptWidget } from './scanReceipt/scanReceiptWidget';
import { transactionsWidget } from './transactions/transactionsWidget';
import type { WidgetKind } from './types';
import type { WidgetName } from './widgetNames';

export const widgetKinds: Record<WidgetName, WidgetKind> = {
  Budget: budgetWidget,
  BudgetSmall: budgetWidget,
  Transactions: transactionsWidget,
  Investments: investmentsWidget,
  ScanReceipt: scanReceiptWidget,
};

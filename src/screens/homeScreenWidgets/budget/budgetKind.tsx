/*
 * Defines the budget widget by giving `defineDataWidget` its names, its data, its two layouts and
 * its link. A draw fetches the line for the stored `categoryId`, and the name of the widget
 * decides which layout gets it.
 */
import { defineDataWidget } from '../dataWidget';
import { fetchJointPlanningData } from './budgetData';
import {
  DEFAULT_BUDGET_WIDGET_DATA,
  ERROR_BUDGET_WIDGET_DATA,
  FLEX_BUDGET_CATEGORY_ID,
  type BudgetWidgetData,
} from './budgetLines';
import { BUDGET_WIDGET_CLICK_ACTIONS, BudgetWidget } from './BudgetWidget';
import { BudgetWidgetSmall } from './BudgetWidgetSmall';

export const budgetWidget = defineDataWidget<BudgetWidgetData>({
  kind: 'Budget',
  names: ['Budget', 'BudgetSmall'],
  choice: 'categoryId',
  initialSettings: { categoryId: '', categoryName: '' },
  placeholderData: [ERROR_BUDGET_WIDGET_DATA, DEFAULT_BUDGET_WIDGET_DATA],
  fetchData: fetchJointPlanningData,
  // Stores the line that was really shown, so a default that was picked for the widget becomes its
  // choice from then on.
  learn: ({ categoryId, categoryName }) => ({ categoryId, categoryName }),
  draw: ({ widgetName, data, settings: _, ...props }) =>
    widgetName === 'BudgetSmall' ? <BudgetWidgetSmall {...props} {...data} /> : <BudgetWidget {...props} {...data} />,
  getLink({ clickAction, settings: { categoryId } }) {
    if (clickAction !== BUDGET_WIDGET_CLICK_ACTIONS.OPEN_BUDGET_CATEGORY) return undefined;
    // The flexible budget has no category page, so it opens the budget as a whole.
    return categoryId && categoryId !== FLEX_BUDGET_CATEGORY_ID ? `/categories/${categoryId}` : '/budget';
  },
});

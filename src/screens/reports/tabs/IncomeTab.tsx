/*
 * Shows the income report: it passes its props on to the shared display tab and fixes `tab` to
 * "income".
 */
import { memo } from 'react';
import type { DisplayViewState } from '../saved/viewState';
import { DisplayTab } from './DisplayTab';
import type { ReportTabProps } from './reportTab';

export const IncomeTab = memo(function IncomeTab(props: ReportTabProps<DisplayViewState>) {
  return <DisplayTab {...props} tab="income" />;
});

/*
 * Shows the spending report: it passes its props on to the shared display tab and fixes `tab` to
 * "spending".
 */
import { memo } from 'react';
import type { DisplayViewState } from '../saved/viewState';
import { DisplayTab } from './DisplayTab';
import type { ReportTabProps } from './reportTab';

export const SpendingTab = memo(function SpendingTab(props: ReportTabProps<DisplayViewState>) {
  return <DisplayTab {...props} tab="spending" />;
});

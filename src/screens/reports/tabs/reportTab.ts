import type { TransactionFilterInput } from '@common/generated/graphql';

/** What the reports screen gives each of its tabs. */
export interface ReportTabProps<ViewState> {
  /** Their range is two dates, or open for all time. */
  filters: TransactionFilterInput;
  viewState: ViewState;
  onChangeViewState: (changes: Partial<ViewState>) => void;
  /** Of the saved report that is open. */
  savedReportName?: string;
  /** Given while there is something to clear. */
  clearFilters?: () => void;
}

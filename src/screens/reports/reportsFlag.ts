import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';

/** Whether the cash flow tab shows the reports in place of its older screen. */
export const useReportsFlag = () => useFeatureFlag('reports-mobile', 'off');

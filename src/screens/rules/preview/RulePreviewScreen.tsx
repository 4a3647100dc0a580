/*
 * Shows one of two bodies inside the screen frame: a loading area while the preview is pending,
 * otherwise the list of changes. The hook supplies both data and paging, and its refetch doubles
 * as the retry.
 */
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { PreviewTransactionChangesList } from './PreviewTransactionChangesList';
import { useEditingRulePreview } from './useEditingRulePreview';

/** The existing transactions that the rule being edited would change, and how. */
export function RulePreviewScreen() {
  const { loading, error, results, refetch, ...page } = useEditingRulePreview();
  // The hook withholds its error while loading, so a retry that is under way is not shown as a
  // failure.
  const { screenError } = useScreenRetry({ error, retryFn: refetch });
  return (
    <Screen screenError={screenError}>
      {loading ? <LoadingArea /> : <PreviewTransactionChangesList data={results} {...page} />}
    </Screen>
  );
}

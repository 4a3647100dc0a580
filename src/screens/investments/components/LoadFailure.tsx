/*
 * Shows that a load has failed, with a button to try again. The hook runs onRetry and reports
 * while it is running, and the button is then disabled so that presses don't pile up.
 */
import { InlineError } from '@/components/kit/InlineError';
import { QelButton } from '@/components/qel/QelButton';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';

export function LoadFailure({ title, onRetry }: { title: string; onRetry: () => unknown }) {
  const { isRetrying, screenError } = useScreenRetry({ error: true, retryFn: onRetry });
  return (
    <InlineError title={title} className="py-2xl">
      <QelButton
        size="sm"
        className="mt-sm"
        isLoading={isRetrying}
        disabled={isRetrying}
        onPress={() => void screenError?.onRetry()}
      >
        Try again
      </QelButton>
    </InlineError>
  );
}

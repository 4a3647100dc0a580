import { noop } from 'es-toolkit';
import { ERROR_MESSAGES, ERROR_TITLES } from '@common/copy/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty, type QelEmptyProps } from '@/components/qel/QelEmpty';
import { QelAlertTriangleIcon } from '@/components/qel/QelIcon';

type Props = Omit<QelEmptyProps, 'icon' | 'variant'> & {
  message?: string;
  /** Adds "Try again", which is busy while the promise that it gives is pending. */
  onRetry?: () => unknown;
};

function RetryButton({ onRetry }: { onRetry: () => unknown }) {
  const [isRetrying, retry] = useLoading(onRetry);
  // Another failure leaves this error where it is, which says all there is to say.
  const press = () => void retry().catch(noop);
  return (
    <QelButton size="sm" className="mt-sm" isLoading={isRetrying} disabled={isRetrying} onPress={press}>
      Try again
    </QelButton>
  );
}

/** What a card or widget shows in place of data that failed to load. */
export function InlineError({
  title = ERROR_TITLES.DEFAULT,
  message = ERROR_MESSAGES.DEFAULT,
  onRetry,
  children,
  ...props
}: Props) {
  return (
    <QelEmpty
      role="alert"
      title={title}
      description={message}
      {...props}
      icon={<QelAlertTriangleIcon />}
      variant="danger"
    >
      {children}
      {onRetry && <RetryButton onRetry={onRetry} />}
    </QelEmpty>
  );
}

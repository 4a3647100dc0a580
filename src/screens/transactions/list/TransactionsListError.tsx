/*
 * Shows an error message inline, with a button below it to try again.
 */
import { InlineError } from '@/components/kit/InlineError';
import { QelButton } from '@/components/qel/QelButton';

export function TransactionsListError({ message, onRetry }: { message: string; onRetry: () => void }) {
  // The arrow function keeps the press event from reaching onRetry as an argument.
  return (
    <InlineError message={message}>
      <QelButton variant="default" size="sm" className="mt-sm" onPress={() => onRetry()}>
        Try again
      </QelButton>
    </InlineError>
  );
}

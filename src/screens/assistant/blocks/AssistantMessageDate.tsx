import { QelText } from '@/components/qel/QelText';
import type { Maybe } from '@common/lib/guards';
import { formatMessageTimestamp } from '../formatMessageTimestamp';

/** When a message was sent, on a line of its own. */
export function AssistantMessageDate({ timestamp }: { timestamp: Maybe<string> }) {
  if (!timestamp) return null;
  return (
    <QelText size="xs" color="secondary" className="my-xs text-center">
      {formatMessageTimestamp(timestamp)}
    </QelText>
  );
}

/*
 * Shows one notice at most by the message field. A rate limit comes first, then a text that is too
 * long, then a failed message with its retry button, and last the news that a limit has ended. The
 * first three are conditions read at each render, while the last is about a change, so it needs
 * state and a timer.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useIsAssistantRateLimited } from '@/screens/aiFeatures/useIsAssistantRateLimited';
import { ASSISTANT } from '@common/copy/assistant';
import { pluralize } from '@common/lib/pluralize';
import { useAssistantScreenContext } from '../AssistantScreenContext';

const SUCCESS_MS = 4000;

/** True for a moment after the assistant's pause has ended. */
function useHasJustRested(isRateLimited: boolean) {
  // Starts from the present value, so that opening the screen with no limit in force does not pass
  // for the end of one.
  const [wasLimited, setWasLimited] = useState(isRateLimited);
  const [hasRested, setHasRested] = useState(false);
  // State is set while rendering, so React renders again at once and no frame shows the old value.
  // Storing the new value makes the condition false the next time, which ends the loop.
  if (wasLimited !== isRateLimited) {
    setWasLimited(isRateLimited);
    setHasRested(!isRateLimited);
  }
  useEffect(() => {
    if (!hasRested) return;
    // If a new limit begins within these 4 seconds, hasRested turns false and the cleanup drops
    // the timer, so it can't cut a later message short.
    const timer = setTimeout(() => setHasRested(false), SUCCESS_MS);
    return () => clearTimeout(timer);
  }, [hasRested]);
  return hasRested;
}

/** What the member should know before sending, one thing at a time. */
export function InputNotice({ excessLength }: { excessLength: number }) {
  const { retryLastErroredMessage } = useAssistantScreenContext();
  const { isRateLimited } = useIsAssistantRateLimited();
  const hasJustRested = useHasJustRested(isRateLimited);

  function getNotice(): { icon: IconName; text: string; onRetry?: () => void } | undefined {
    if (isRateLimited) return { icon: 'clock', text: ASSISTANT.RATE_LIMIT_MESSAGE };
    if (excessLength > 0)
      return {
        icon: 'alert-circle',
        text: `That’s ${pluralize('character', excessLength, { inclusive: true })} too long.`,
      };
    if (retryLastErroredMessage) {
      return { icon: 'alert-circle', text: ASSISTANT.ERROR_MESSAGE, onRetry: retryLastErroredMessage };
    }
    return hasJustRested ? { icon: 'check-circle', text: ASSISTANT.RATE_LIMIT_SUCCESS_MESSAGE } : undefined;
  }

  const notice = getNotice();
  // The outer view stays when there is no notice, since screen readers announce changes inside a
  // live region that is already there.
  return (
    <View aria-live="polite">
      {notice && (
        <View className="min-h-11 flex-row items-center gap-xs rounded-lg bg-background-secondary px-sm py-xs">
          <Icon name={notice.icon} size={16} color="content.secondary" />
          <QelText size="sm" className="flex-1">
            {notice.text}
          </QelText>
          {notice.onRetry && (
            <QelButton size="xs" onPress={notice.onRetry}>
              {ASSISTANT.ERROR_RETRY}
            </QelButton>
          )}
        </View>
      )}
    </View>
  );
}

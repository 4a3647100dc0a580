/*
 * Shows two thumbs for rating an account's connection and keeps the answer for as long as the card
 * is mounted. Thumbs up sends through `useRateConnection` while the icon swells, and counts as
 * chosen once that resolves to true. Thumbs down is marked at once and opens a modal that does the
 * sending itself; if the modal closes unanswered, its callback clears the mark. Once one thumb is
 * chosen, the other is no longer drawn.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import { CardRow } from '@/components/kit/layout/CardRow';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { useNavigation } from '@/navigation/useNavigation';
import type { ColorName } from '@/theme/colors';
import { ConnectionFeedbackModalRoute } from '../routes';
import { useRateConnection, type RatedAccount } from './useRateConnection';

/**
 * Length of one half of the swell, so growing and shrinking take 1000 ms together.
 */
const SWELL_MS = 500;

interface ThumbProps {
  icon: IconName;
  label: string;
  isChosen: boolean;
  color: ColorName;
  onPress: () => void;
}

/**
 * A chosen thumb is also disabled, so a second tap can't take the rating back.
 */
function Thumb({ icon, label, isChosen, color, onPress }: ThumbProps) {
  return (
    <QelPressable
      aria-label={label}
      aria-pressed={isChosen}
      disabled={isChosen}
      hitSlop={10}
      className="rounded-xs p-3xs"
      onPress={onPress}
    >
      <Icon name={icon} size={20} color={isChosen ? color : 'content.secondary'} />
    </QelPressable>
  );
}

/** Thumbs up or down for an account's connection. Up is sent at once; down asks what is wrong. */
export function ConnectionFeedback({ account }: { account: RatedAccount }) {
  const { showModal } = useNavigation();
  const rate = useRateConnection(account);
  const [rating, setRating] = useState<'positive' | 'negative'>();
  const [isSending, setIsSending] = useState(false);
  // Kept beside `isSending` because a ref changes at once, while state waits for the next render;
  // a second tap in between would still see the old state.
  const isBusy = useRef(false);
  const scale = useSharedValue(1);
  const swelling = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));

  async function praise() {
    if (rating || isBusy.current) return;
    isBusy.current = true;
    setIsSending(true);
    scale.set(
      withSequence(
        withTiming(1.3, { duration: SWELL_MS, easing: Easing.out(Easing.ease) }),
        withTiming(1, { duration: SWELL_MS, easing: Easing.in(Easing.ease) }),
      ),
    );
    // On failure `rating` stays unset, so both thumbs remain and can be tapped again. Setting the
    // scale directly replaces a swell that is still running.
    if (await rate({ rating: 'positive' })) setRating('positive');
    else scale.set(1);
    isBusy.current = false;
    setIsSending(false);
  }

  function complain() {
    if (rating || isBusy.current) return;
    // Marked before anything is sent, which hides the thumbs up while the modal is open.
    // `onAbandoned` undoes it; after a sent answer it stays.
    setRating('negative');
    showModal(ConnectionFeedbackModalRoute, { account, onAbandoned: () => setRating(undefined) });
  }

  return (
    <CardRow compact isLast title="Connection feedback">
      <View className="flex-row items-center gap-default">
        {rating !== 'negative' && (
          <Animated.View style={swelling}>
            <Thumb
              icon="thumbs-up"
              label="This connection works well"
              isChosen={rating === 'positive' || isSending}
              color="content.success"
              onPress={() => void praise()}
            />
          </Animated.View>
        )}
        {rating !== 'positive' && (
          <Thumb
            icon="thumbs-down"
            label="This connection has problems"
            isChosen={rating === 'negative'}
            color="content.danger"
            onPress={complain}
          />
        )}
      </View>
    </CardRow>
  );
}

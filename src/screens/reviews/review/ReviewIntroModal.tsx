/*
 * Explains the monthly review with a short list of steps, in a modal that the X and the button at
 * the bottom both dismiss. Opening it is what counts as having seen it: the profile flag is set in
 * an effect after the first render, so it makes no difference how the member leaves.
 */
import { noop } from 'es-toolkit';
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Icon } from '@/components/kit/media/Icon';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelText } from '@/components/qel/QelText';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { useProfileFlag } from '@/screens/household/shared/useProfileFlag';
import { cn } from '@/theme/classNames';
import { spacePx } from '@/theme/tokens';
import { WEEKLY_REVIEW } from '@common/copy/reviews';
import { Close } from './Close';

/**
 * The texts in STEPS serve as React keys below, so no two of them may be equal.
 */
const { CHECK_EMOJI, TITLE, SUBTITLE, STEPS_HEADER, STEPS } = WEEKLY_REVIEW.INTRO;

/** Tells once what a monthly review is. */
export function ReviewIntroModal() {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const [, setHasSeenTour] = useProfileFlag('hasSeenWeeklyReviewTour');
  useModalLabel(TITLE);
  // Lives as long as the modal is mounted, so the flag is written once for each opening, even if
  // the effect runs again.
  const wasNoted = useRef(false);

  useEffect(() => {
    if (wasNoted.current) return;
    // Set before the write starts and not after it succeeds, so that another run of the effect in
    // between can't send a second one.
    wasNoted.current = true;
    // After a failure it comes once more.
    setHasSeenTour(true).catch(noop);
  }, [setHasSeenTour]);

  // Only the middle part scrolls, while the X and the button stay in view. The lines between the
  // steps are top borders, which the first step goes without.
  return (
    <SlideOverModal>
      <View className="flex-row justify-end px-xl pt-default">
        <Close color="content.primary" />
      </View>
      <ScrollView className="shrink" contentContainerClassName="px-xl pb-default">
        <QelText className="text-center" style={{ fontSize: 40, lineHeight: 60 }}>
          {CHECK_EMOJI}
        </QelText>
        <QelText role="heading" aria-level={1} size="xl" weight="medium" className="mt-xs text-center">
          {TITLE}
        </QelText>
        <QelText color="secondary" className="mt-xs mb-2xl text-center">
          {SUBTITLE}
        </QelText>
        <QelText weight="medium" className="mb-xs">
          {STEPS_HEADER}
        </QelText>
        {STEPS.map((step, index) => (
          <View
            key={step}
            className={cn('flex-row items-center gap-sm py-sm', index > 0 && 'border-t border-divider-primary')}
          >
            <Icon name="check" size={24} color="content.success" />
            <QelText className="flex-1">{step}</QelText>
          </View>
        ))}
      </ScrollView>
      <View className="px-xl pt-xs" style={{ paddingBottom: bottom + spacePx.xl }}>
        <PrimaryButton size="large" wide onPress={dismissModal}>
          Get started
        </PrimaryButton>
      </View>
    </SlideOverModal>
  );
}

/*
 * Ends a review with confetti and a check mark, and lets the title and subtitle fade in after
 * them. The status role lets screen readers announce the outcome without moving the focus.
 */
import { useEffect } from 'react';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { Confetti } from '@/components/kit/motion/Confetti';
import { FadeInView } from '@/components/kit/motion/FadeInView';
import { triggerHaptic } from '@/platform/haptics';
import { QelText } from '../qel/QelText';
import { QelView } from '../qel/QelView';

/**
 * Counts from mounting, so the check mark has a second to itself.
 */
const WORDS_DELAY_MS = 1000;

export function ReviewCompleteAnimation({ title, subtitle }: { title: string; subtitle: string }) {
  // Runs once per mounting; a changed title doesn't vibrate again.
  useEffect(() => triggerHaptic('notificationSuccess'), []);

  return (
    <QelView role="status" className="flex-1 items-center justify-center px-4xl">
      <Confetti />
      <CheckAnimation size={150} />
      <FadeInView delay={WORDS_DELAY_MS}>
        <QelText size="20" weight="medium" className="mt-default text-center">
          {title}
        </QelText>
        <QelText className="mt-xs text-center">{subtitle}</QelText>
      </FadeInView>
    </QelView>
  );
}

import type { ReactNode } from 'react';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';
import type { SwipeDirection } from './types';

type Props = {
  /** What the buttons say that do as a swipe to their side does. */
  labels: Record<SwipeDirection, string>;
  canDecide: boolean;
  onDecide: (direction: SwipeDirection) => void;
  isComplete: boolean;
  /** Beside "Done", once the review is complete. */
  children?: ReactNode;
};

export const REVIEW_BUTTON = { size: 'lg', className: 'flex-1 px-xs' } as const;

export function ReviewFooter({ labels, canDecide, onDecide, isComplete, children }: Props) {
  const { goBack } = useNavigation();
  const decision = { ...REVIEW_BUTTON, disabled: !canDecide };

  // The keys keep the focus of a decision from passing to "Done", where one more Enter would leave the screen.
  return (
    <ScreenFooter
      className="border-t-0 bg-transparent"
      innerClassName="w-full max-w-[520px] flex-row gap-default self-center px-sm py-default"
    >
      {isComplete ? (
        <>
          {children}
          <QelButton key="done" {...REVIEW_BUTTON} variant="primary" onPress={goBack}>
            Done
          </QelButton>
        </>
      ) : (
        <>
          <QelButton key="left" {...decision} variant="default" onPress={() => onDecide('left')}>
            {labels.left}
          </QelButton>
          <QelButton key="right" {...decision} variant="primary" onPress={() => onDecide('right')}>
            {labels.right}
          </QelButton>
        </>
      )}
    </ScreenFooter>
  );
}

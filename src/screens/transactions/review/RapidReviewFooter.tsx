/*
 * Draws the buttons under a review: Skip and Reviewed while it goes on, then Done, with Clear
 * filters beside it if the caller can clear them. A decision goes to the caller as a direction,
 * left for Skip and right for Reviewed, while Done leaves the screen by itself.
 */
import type { SwipeDirection } from '@/components/cardStack/types';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';

type Props = {
  isComplete: boolean;
  /**
   * When false, Skip and Reviewed keep their places but are disabled.
   */
  canDecide: boolean;
  onDecide: (direction: SwipeDirection) => void;
  /**
   * Left out, Done stands alone and takes the whole width through flex-1.
   */
  onPressClearFilters?: () => void;
};

const BUTTON = { size: 'lg', className: 'flex-1' } as const;

export function RapidReviewFooter({ isComplete, canDecide, onDecide, onPressClearFilters }: Props) {
  const { goBack } = useNavigation();

  // The keys keep the focus of "Reviewed" from passing to "Done", where one more Enter would leave the screen.
  return (
    <ScreenFooter
      className="border-t-0 bg-transparent"
      innerClassName="w-full max-w-[520px] flex-row gap-default self-center px-sm py-default"
    >
      {isComplete ? (
        <>
          {onPressClearFilters && (
            <QelButton key="clear" {...BUTTON} variant="default" onPress={onPressClearFilters}>
              Clear filters
            </QelButton>
          )}
          <QelButton key="done" {...BUTTON} variant="primary" onPress={goBack}>
            Done
          </QelButton>
        </>
      ) : (
        <>
          <QelButton key="skip" {...BUTTON} variant="default" disabled={!canDecide} onPress={() => onDecide('left')}>
            Skip
          </QelButton>
          <QelButton key="review" {...BUTTON} variant="primary" disabled={!canDecide} onPress={() => onDecide('right')}>
            Reviewed
          </QelButton>
        </>
      )}
    </ScreenFooter>
  );
}

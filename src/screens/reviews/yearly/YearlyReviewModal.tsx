/*
 * Shows the offer in a slide-over with two ways out. The X stores a yearly check-in for last year
 * and closes the modal once that has succeeded, while the button closes it at once and leaves the
 * rest to the caller's onViewProgress. The year in the texts and the start date of the check-in
 * come from the same options, so they agree.
 */
import { View } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { parseISODate } from '@common/lib/dates';
import { Close } from '../review/Close';
import { CREATE_REVIEW_CHECKIN_MUTATION, ReviewTypeName } from '../useReviewCheckin';
import { getYearlyReviewOptions } from '../useYearlyReview';
import { YearlyReviewPicture } from './YearlyReviewPicture';

const PICTURE_HEIGHT = 165;

/** Offers the review of last year. Its X counts as an answer, so the offer isn't made again. */
export function YearlyReviewModal({ onViewProgress }: { onViewProgress: () => void }) {
  const { dismissModal } = useNavigation();
  const { startDate } = getYearlyReviewOptions();
  // In January 2027 the start date is 2026-01-01, so the label and the texts say 2026.
  const { year } = parseISODate(startDate);
  useModalLabel(`${year}’s review`);
  const createCheckin = useWrite(CREATE_REVIEW_CHECKIN_MUTATION);

  // The modal is dismissed after the write, not before, so a failure raises an alert and leaves
  // the offer open for another try. While isClosing is true the X ignores presses, which prevents
  // a second check-in.
  const [isClosing, close] = useLoading(async () => {
    try {
      await createCheckin({ input: { reviewStartDate: startDate, reviewType: ReviewTypeName.YEARLY } });
      dismissModal();
    } catch (error) {
      alertFailedWrite(error);
    }
  });

  return (
    <SlideOverModal>
      <View style={{ height: PICTURE_HEIGHT }}>
        <YearlyReviewPicture />
        <View className="items-end p-lg">
          <Close onPress={() => void (isClosing || close())} />
        </View>
      </View>
      <View className="items-start gap-sm p-xl">
        <QelText size="xs" weight="medium" className="uppercase" style={{ letterSpacing: 2.1 }}>
          {`✨ ${year}’s Review`}
        </QelText>
        <QelText role="heading" aria-level={1} size="20" weight="medium">
          {`Start the new year off right by checking out your financial progress in ${year}!`}
        </QelText>
        <PrimaryButton
          size="large"
          style={{ marginTop: 8 }}
          onPress={() => {
            // Closes this modal first, because the callback may open another one, as the prompt
            // does with the review screen.
            dismissModal();
            onViewProgress();
          }}
        >
          View progress
        </PrimaryButton>
      </View>
    </SlideOverModal>
  );
}

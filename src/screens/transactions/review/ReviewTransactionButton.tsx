/*
 * Draws one button that moves a transaction between needing review and reviewed, and below it a
 * line on who reviewed it and when. needsReview picks the handler, the look and the label
 * together, so the three can't disagree.
 */
import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { QelText } from '@/components/qel/QelText';
import { useLoading } from '@/lib/hooks/useLoading';
import { NEEDS_REVIEW_BY } from '@common/copy/needsReviewBy';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';

type Props = {
  needsReview: boolean;
  /**
   * This alone decides whether the line below is drawn, whatever needsReview says.
   */
  reviewedAt?: string | null;
  /** A member's name; without one, the review is put down to a rule. */
  reviewedBy?: string | null;
  onPressReview: () => Promise<unknown>;
  /**
   * Left out, onPressReview serves both ways and must then handle both.
   */
  onPressNeedsReview?: () => Promise<unknown>;
  /** More buttons beside it. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

export function ReviewTransactionButton(props: Props) {
  const { needsReview, reviewedAt, reviewedBy, onPressReview, onPressNeedsReview = onPressReview, style } = props;
  // The chosen handler is wrapped so that the button can show as pending while it runs.
  const [isPending, toggle] = useLoading(needsReview ? onPressReview : onPressNeedsReview);
  const Button = needsReview ? PrimaryButton : DefaultButton;

  return (
    <View style={style}>
      <View className="flex-row flex-wrap justify-center gap-xs">
        <Button size="small" pending={isPending} onPress={() => toggle()}>
          {needsReview ? NEEDS_REVIEW_BY.MARK_AS_REVIEWED : NEEDS_REVIEW_BY.MARK_AS_NEEDS_REVIEW}
        </Button>
        {props.children}
      </View>
      {!!reviewedAt && (
        <QelText size="sm" color="success" className="mt-default text-center">
          {NEEDS_REVIEW_BY.REVIEWED_LABEL(reviewedBy, isoDateToAbbreviatedMonthDayAndYear(reviewedAt))}
        </QelText>
      )}
    </View>
  );
}

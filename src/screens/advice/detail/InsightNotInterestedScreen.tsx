/*
 * Shows a form that dismisses an insight with an optional reason, and then a thank-you in its
 * place. Submitting sends the DENIED status, and only once that is accepted tracks the dismissal
 * and swaps the form out. A failed write raises an alert and leaves the form open. The modal
 * doesn't close by itself: cancel and the close button go back.
 */
import { noop } from 'es-toolkit';
import { useState } from 'react';
import { View } from 'react-native';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { Close } from '@/components/kit/buttons/Close';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { spacePx } from '@/theme/tokens';
import { AgenticEventNames } from '@common/constants/analytics';
import { FOUND_MONEY_ADVICE as COPY } from '@common/copy/foundMoneyAdvice';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { Common_UpdateFinancialInsightStatusDocument, InsightStatusEnum } from '@common/generated/graphql';
import { MAX_DENIAL_REASON_LENGTH } from '@common/rules/limits';
import { StateIconCircle } from '../components/StateIconCircle';

/**
 * `merchant` and `savingsAmount` serve the analytics event alone; the write needs just the id.
 */
interface Props {
  insightId: string;
  merchant: string;
  savingsAmount: number;
}

/**
 * Takes the form's place after sending. The modal drops its own title then, so this heading is the
 * one that remains.
 */
function Thanks() {
  return (
    <View className="grow items-center justify-center gap-xs p-xl">
      <StateIconCircle icon="check" variant="success" />
      <QelText role="heading" aria-level={2} size="lg" weight="medium" className="mt-xs text-center">
        {COPY.NOT_INTERESTED_SUCCESS_TITLE}
      </QelText>
      <QelText color="secondary" className="text-center">
        {COPY.NOT_INTERESTED_SUCCESS_BODY}
      </QelText>
    </View>
  );
}

/** Dismisses an insight, and asks why. */
export function InsightNotInterestedScreen({ insightId, merchant, savingsAmount }: Props) {
  const { goBack } = useNavigation();
  // The screen's bottom inset comes on top of the usual spacing, which keeps the buttons clear of
  // the edge.
  const paddingBottom = useBottomInset() + spacePx.default;
  const toast = useToast(QelToast);
  const [feedback, setFeedback] = useState('');
  // Set after an accepted write and not set back, so the form returns only with a new mount.
  const [isSent, setIsSent] = useState(false);
  const update = useWrite(Common_UpdateFinancialInsightStatusDocument);

  const [isSending, submit] = useLoading(async () => {
    // Feedback of spaces alone trims to nothing and is sent as no reason, while ' too dear ' is
    // sent as 'too dear'.
    const denialReason = feedback.trim() || undefined;
    try {
      await update({ input: { id: insightId, status: InsightStatusEnum.DENIED, denialReason } });
    } catch (error) {
      // Returning here skips both the tracking and the thank-you. The typed feedback is still in
      // state, so the user can submit it again.
      return alertFailedWrite(error, { toast, title: GENERAL_ERROR_MESSAGE });
    }
    // Comes after the awaited write, so failed attempts aren't counted as dismissals.
    track(AgenticEventNames.RecommendationDismissed, { merchant, savingsAmount });
    setIsSent(true);
  });

  // While sending, the text field and the submit button are disabled, which prevents a second
  // submit and keeps the shown text the same as the text sent. Cancel and close still work in the
  // meantime, but they don't stop a request that is already out.
  return (
    <SlideOverModal
      title={isSent ? undefined : COPY.INSIGHT_MENU_NOT_INTERESTED}
      headerRight={<Close onPress={goBack} />}
      containerStyle={{ flex: 1 }}
    >
      {isSent ? (
        <Thanks />
      ) : (
        <View className="flex-1 gap-default p-xl" style={{ paddingBottom }}>
          <QelText color="secondary">{COPY.NOT_INTERESTED_MODAL_DESCRIPTION}</QelText>
          <View className="flex-row gap-2xs">
            <QelText weight="medium">{COPY.NOT_INTERESTED_MODAL_FEEDBACK_LABEL}</QelText>
            <QelText color="secondary">{COPY.NOT_INTERESTED_MODAL_FEEDBACK_OPTIONAL}</QelText>
          </View>
          <TextInputBordered
            multiline
            aria-label={COPY.NOT_INTERESTED_MODAL_FEEDBACK_LABEL}
            placeholder={COPY.NOT_INTERESTED_MODAL_FEEDBACK_PLACEHOLDER}
            maxLength={MAX_DENIAL_REASON_LENGTH}
            value={feedback}
            editable={!isSending}
            onChangeText={setFeedback}
            className="min-h-24 flex-1 bg-background-primary"
            style={{ textAlignVertical: 'top' }}
          />
          <View className="flex-row gap-sm">
            <QelButton size="lg" className="flex-1" onPress={goBack}>
              {COPY.NOT_INTERESTED_MODAL_CANCEL}
            </QelButton>
            <QelButton
              size="lg"
              variant="primary"
              className="flex-1"
              isLoading={isSending}
              disabled={isSending}
              onPress={() => void submit().catch(noop)}
            >
              {COPY.NOT_INTERESTED_MODAL_SUBMIT}
            </QelButton>
          </View>
        </View>
      )}
    </SlideOverModal>
  );
}

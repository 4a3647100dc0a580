/*
 * Asks for a store review in a fixed order: the server's permission, the device's store, the
 * record on the server, then the alert. Each button tracks its response together with the trigger
 * before it does anything else. An error before the alert is captured and ends the attempt
 * quietly.
 */
import { useRef } from 'react';
import { track } from '@/lib/analytics/analytics';
import { captureException } from '@/lib/errors/errorService';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { isStoreReviewAvailable, requestStoreReview } from '@/platform/storeReview';
import { RequestReviewEventNames } from '@common/constants/analytics';
import {
  ContactSupportReason,
  ContactSupportTopic,
  GetCanRequestReviewDocument,
  Mobile_DidRequestReviewMutationDocument,
} from '@common/generated/graphql';

export const RequestReviewTrigger = {
  Dashboard: 'Dashboard',
  CategorizeTransaction: 'Categorize Transaction',
  MonthlyReview: 'Monthly Review',
} as const;
export type RequestReviewTrigger = (typeof RequestReviewTrigger)[keyof typeof RequestReviewTrigger];

const FEEDBACK_FORM = {
  navTitle: 'Feedback',
  title: 'Share feedback',
  description: 'Let us know what we could be doing better to improve your experience with Quorvan.',
  submitButtonText: 'Submit feedback',
  initialValues: {
    topic: ContactSupportTopic.GENERAL,
    reason: ContactSupportReason.PRODUCT_FEEDBACK,
    tags: ['app-review-request'],
  },
};

/** Gives a function that asks "Enjoying Quorvan?", if the server allows it and the device has a store. It never rejects. */
export function useRequestReviewIfAppropriate(trigger: RequestReviewTrigger) {
  const { showModalByName } = useNavigation();
  const { data } = useQuery(GetCanRequestReviewDocument);
  const recordRequest = useWrite(Mobile_DidRequestReviewMutationDocument);
  // A ref changes at once, so a second call sees it without waiting for a render.
  const isRequesting = useRef(false);

  const answer = (response: string, follow?: () => unknown) => ({
    text: response,
    onPress: () => {
      track(RequestReviewEventNames.Responded, { response, trigger });
      follow?.();
    },
  });

  return useStableCallback(async () => {
    // While the query has no data, the answer counts as no.
    if (!data?.me.canRequestAppStoreReview || isRequesting.current) return;
    isRequesting.current = true;
    try {
      if (!(await isStoreReviewAvailable())) return;
      // Awaited before the alert, so that nobody is asked without the server knowing of it.
      await recordRequest({});
      track(RequestReviewEventNames.Requested);
      // The buttons are pressed after this try block has ended, so its catch can't see their
      // errors. That is why the store review has a catch of its own.
      showAlert('Enjoying Quorvan?', undefined, [
        answer('Yes', () => requestStoreReview().catch(captureException)),
        answer('No', () => showModalByName('ContactSupportScreen', FEEDBACK_FORM)),
        answer('Skip'),
      ]);
    } catch (error) {
      captureException(error);
    } finally {
      // Runs after the early return too, and doesn't wait for the person to answer the alert.
      isRequesting.current = false;
    }
  });
}

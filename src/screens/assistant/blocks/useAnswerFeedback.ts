/*
 * Reads the stored ratings of a thread, finds the newest one for a given message, and derives from
 * it the thumbs and the reasons to show. A press goes through `rate` to `submit`, which writes the
 * rating and then fetches the ratings again. No rating is kept in local state, so a thumb fills
 * once the fetched data holds it.
 */
import { maxBy } from 'es-toolkit';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { NEGATIVE_FEEDBACK_OPTIONS } from '@common/constants/assistant';
import {
  Common_GetAssistantFeedbackDocument as GET_FEEDBACK,
  Common_SubmitAssistantFeedbackDocument as SUBMIT_FEEDBACK,
} from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';
import type { FeedbackAction, FeedbackOption } from '@/screens/aiFeatures/components/FeedbackActions';
import { isOptimisticId } from '../thread/optimisticIds';

/** The wire's words. */
const FeedbackType = { Positive: 'positive', Negative: 'negative' } as const;
type FeedbackType = (typeof FeedbackType)[keyof typeof FeedbackType];

/** The thumbs under an answer, and the reasons under a lowered one. What the server has stored last is what shows. */
export function useAnswerFeedback(threadId?: string, messageId?: string) {
  // A thread that has no id yet, or an optimistic one, is not asked about; the empty string only
  // fills the variable's type.
  const { data, refetch } = useQuery(GET_FEEDBACK, {
    variables: { threadId: threadId ?? '' },
    skip: !threadId || isOptimisticId(threadId),
    // The groups of a thread share one answer.
    fetchPolicy: 'cache-first',
  });
  const submitFeedback = useWrite(SUBMIT_FEEDBACK);

  // Ratings without a date are dropped, as the newest is found by date.
  const ratings = data?.assistantFeedbackByThread?.filter((each) => each.messageId === messageId && each.createdAt);
  const current = maxBy(ratings ?? [], ({ createdAt }) => parseISODate(createdAt ?? '').toMillis());

  // The write must finish before the refetch, or the old rating could come back.
  async function submit(feedbackType: FeedbackType, details: string[] = []) {
    if (!messageId) return;
    await submitFeedback({ input: { feedbackType, messageId, details } });
    await refetch();
  }
  // Press handlers don't wait for the promise, so a failure is caught here and shown as an alert.
  const rate = (...rating: Parameters<typeof submit>) => void submit(...rating).catch(alertFailedWrite);

  const makeThumb = (type: FeedbackType, icon: 'thumbs-up' | 'thumbs-down', label: string): FeedbackAction => {
    const isActive = current?.feedbackType === type;
    return { icon: isActive ? `${icon}-filled` : icon, label, isActive, onPress: () => rate(type) };
  };
  const thumbs = [
    makeThumb(FeedbackType.Positive, 'thumbs-up', 'Good answer'),
    makeThumb(FeedbackType.Negative, 'thumbs-down', 'Bad answer'),
  ];

  // Undefined, not an empty list, unless the newest rating is negative.
  const reasons =
    current?.feedbackType === FeedbackType.Negative
      ? NEGATIVE_FEEDBACK_OPTIONS.map((label): FeedbackOption => ({
          label,
          isActive: current.details?.includes(label) ?? false,
          // Sends a negative rating again, now with this single reason; a thumb alone sends an
          // empty list.
          onPress: () => rate(FeedbackType.Negative, [label]),
        }))
      : undefined;

  return { thumbs, reasons };
}

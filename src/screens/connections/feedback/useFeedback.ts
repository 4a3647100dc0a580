/*
 * Stores form answers through a GraphQL mutation and turns the outcome into a result object that
 * callers branch on. A ref remembers the last unsuccessful try together with its device metadata,
 * so that sending equal feedback again repeats the same timestamp.
 */
import { isEqual } from 'es-toolkit';
import { useRef } from 'react';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { Web_CreateFeedbackEventDocument, type Web_CreateFeedbackEventMutation } from '@common/generated/graphql';
import { collectStandardMetadata } from './standardMetadata';

export const CREATE_FEEDBACK_EVENT_MUTATION = Web_CreateFeedbackEventDocument;

export interface Feedback {
  formName: string;
  formVersion: string;
  accountId?: string;
  answers: object;
  metadata?: object;
}

type FeedbackEvent = NonNullable<Web_CreateFeedbackEventMutation['createFeedbackEvent']>['feedbackEvent'];
/**
 * `cause` keeps the caught error itself for reporting, while `error` is the text to show.
 */
type Result = { success: true; feedbackEvent: FeedbackEvent } | { success: false; error: string; cause: unknown };

/** Gives a function that stores what a member answered in a form. It never rejects. */
export function useFeedback() {
  const send = useWrite(CREATE_FEEDBACK_EVENT_MUTATION);
  const lastTry = useRef<{ feedback: Feedback; given: ReturnType<typeof collectStandardMetadata> }>(undefined);

  return useStableCallback(async (feedback: Feedback): Promise<Result> => {
    // With a later time of its own, a repeat would be another answer.
    if (!isEqual(lastTry.current?.feedback, feedback)) lastTry.current = { feedback, given: collectStandardMetadata() };
    // The comparison above is deep since callers build a new object for each call. A try at 10:00
    // that fails and is repeated unchanged at 10:02 still says 10:00; an edited comment gets a new
    // time.
    const { answers, metadata, ...form } = feedback;
    const input = {
      ...form,
      answers: JSON.stringify(answers),
      metadata: JSON.stringify({ ...lastTry.current?.given, ...metadata }),
    };
    try {
      const { feedbackEvent } = await send({ input });
      // Forgotten after success, so the same answers given again later count as new ones.
      lastTry.current = undefined;
      return { success: true, feedbackEvent };
    } catch (error) {
      const message = error instanceof GraphQlMutationError ? error.errors.message : 'Please try again later.';
      return { success: false, error: message || 'Failed to submit feedback', cause: error };
    }
  });
}

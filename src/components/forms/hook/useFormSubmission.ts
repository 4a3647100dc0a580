import type { TypedDocumentNode } from '@apollo/client';
import { CombinedGraphQLErrors, LinkError, ServerError } from '@apollo/client/errors';
import { useApolloClient } from '@apollo/client/react';
import { mapValues } from 'es-toolkit';
import { useState } from 'react';
import { describeFailure, isToldAppWide } from '@/lib/errors/alerts';
import { APIError, NetworkError } from '@/lib/errors/errors';
import { nameSubject } from '@/lib/errors/subjects';
import type { FieldApiErrors } from '@/lib/graphQl/errors';
import { sendWrite } from '@/lib/graphQl/useWrite';
import { showAlert } from '@/platform/alert';
import type { Send } from '../form/useFormState';
import { readServerErrors } from '../serverErrors';
import { useIsOpen } from '../useIsOpen';

export type SubmissionProps<Values, Input, Answer> = {
  /** Reports field messages by rejecting with `{ data: { field: [message] } }` or a `GraphQlMutationError`. */
  onSubmit?: (values: Input) => Answer | Promise<Answer>;
  /** In place of `onSubmit`: sent with the values as its `input`. */
  mutation?: TypedDocumentNode<Answer, { input: Input }>;
  /** `opened` is what the form began with, or has saved since. */
  transformValuesBeforeSubmit?: (values: Values, opened: Values) => Input;
  /** Gets the mutation's data, or what `onSubmit` returned. */
  onSubmitSuccess?: (answer: Answer) => void;
  /** Told of every failure. A form that has it words a failed request (no connection, a server fault) itself. */
  onError?: (error: unknown) => void;
  /** Told of a failure that brought no message. */
  onUnhandledError?: (error: unknown) => void;
};

type ApiErrors = { fieldApiErrors: FieldApiErrors; generalApiErrors: string[] };

const NO_API_ERRORS: ApiErrors = { fieldApiErrors: {}, generalApiErrors: [] };

/** The request itself failed, as opposed to a screen throwing to stop its own submission. */
const isFailedRequest = (error: unknown) =>
  error instanceof APIError ||
  error instanceof NetworkError ||
  [CombinedGraphQLErrors, LinkError, ServerError].some((kind) => kind.is(error));

const needsWords = (error: unknown) => isFailedRequest(error) && !isToldAppWide(error);

/** Sends a form's values and keeps what the server had to say against them. `submit` never rejects. */
export function useFormSubmission<Values, Input, Answer>(
  props: SubmissionProps<Values, Input, Answer>,
  hasField: (name: string) => boolean,
) {
  const { onSubmit, mutation, transformValuesBeforeSubmit, onSubmitSuccess, onError, onUnhandledError } = props;
  const client = useApolloClient();
  const isOpen = useIsOpen();
  const [apiErrors, setApiErrors] = useState(NO_API_ERRORS);

  async function submit(send: Send<Values>) {
    setApiErrors(NO_API_ERRORS);
    try {
      const answer = await send((values, opened) => {
        // Without a transformation `Input` is `Values`.
        const input = transformValuesBeforeSubmit?.(values, opened) ?? (values as Values & Input);
        return mutation ? sendWrite(client, mutation, { input }) : onSubmit?.(input);
      });
      onSubmitSuccess?.(answer as Answer);
    } catch (error) {
      const { fieldErrors, alert } = readServerErrors(error, (name) => isOpen.current && hasField(name));
      const isWordless = !fieldErrors && !alert;
      const general = isWordless && !onError && needsWords(error) ? describeFailure(error) : alert;
      setApiErrors({
        fieldApiErrors: mapValues(fieldErrors ?? {}, (lines) => lines.split('\n')),
        generalApiErrors: general ? [general] : [],
      });
      // An open form alerts by itself, and shows the rest under its fields.
      if (general && !isOpen.current) showAlert(general, nameSubject(error, general));
      if (isWordless) onUnhandledError?.(error);
      onError?.(error);
    }
  }

  return { submit, apiErrors };
}

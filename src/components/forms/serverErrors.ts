import { isPlainObject, isString } from 'es-toolkit';
import { APIError, GraphQlMutationError, isOutcomeUnknown, type PayloadErrors } from '@/lib/errors/errors';
import { getFieldApiErrors } from '@/lib/graphQl/errors';

/** A payload's field errors as a failure that `Form` shows under its fields. Throw it from `onSubmit`. */
export function convertGraphQlErrorsToRestFormat(fieldErrors: PayloadErrors['fieldErrors']): APIError {
  return new APIError({ status: 400, data: getFieldApiErrors({ fieldErrors }) });
}

function getBody(failure: unknown): unknown {
  if (failure instanceof GraphQlMutationError) {
    const byField = getFieldApiErrors(failure.errors);
    return Object.keys(byField).length > 0 ? byField : { detail: failure.message };
  }
  return typeof failure === 'object' && failure && 'data' in failure ? failure.data : undefined;
}

const toMessage = (entry: unknown) => [entry].flat().filter(isString).join('\n');

/** What a failed submission has to say: messages for the form's fields, and an alert for the rest. */
export function readServerErrors(failure: unknown, isField: (name: string) => boolean) {
  const body = getBody(failure);
  if (!isPlainObject(body) || isOutcomeUnknown(failure)) return {};
  const detail = toMessage(body.detail);
  if (detail) return { alert: detail };

  const messages = Object.entries(body)
    .map(([name, entry]) => [name, toMessage(entry)] as const)
    .filter(([name, message]) => message && name !== 'error_code');
  if (messages.length === 0) return {};

  return {
    fieldErrors: Object.fromEntries(messages.filter(([name]) => isField(name))),
    alert: messages.flatMap(([name, message]) => (isField(name) ? [] : message)).join('\n') || undefined,
  };
}

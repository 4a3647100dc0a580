import { GraphQlMutationError, type PayloadErrors } from '@/lib/errors/errors';

export { PayloadErrorFieldsFragmentDoc as PAYLOAD_ERRORS_FRAGMENT } from '@common/generated/graphql';

/** The server's messages by field name. */
export type FieldApiErrors = Partial<Record<string, string[]>>;

/** A mutation's `data`: its payloads by mutation field. */
type MutationData = unknown;

type AnyPayload = (Partial<Record<string, unknown>> & { errors?: PayloadErrors | PayloadErrors[] | null }) | null;

export const getPayloads = (data: MutationData) =>
  Object.entries(data ?? {}).flatMap(([field, payload]) => (field === '__typename' ? [] : [payload as AnyPayload]));

/** The `errors` of every refused payload. A few payloads carry a list of them. */
const getPayloadErrors = (data: MutationData): PayloadErrors[] =>
  getPayloads(data).flatMap((payload) => payload?.errors ?? []);

/** Takes the mutation's whole result, where the `throwIf` helpers take its `data`. */
export function mutationHasErrors(result: { data?: MutationData; error?: unknown }) {
  return Boolean(result.error) || getPayloadErrors(result.data).length > 0;
}

/** Throws a `GraphQlMutationError` when the server refused the write. */
export function throwIfHasMutationErrors(data: MutationData) {
  const [errors] = getPayloadErrors(data);
  if (errors) throw new GraphQlMutationError(errors);
}

/** The fields in which payloads say whether it was done. */
const OUTCOMES = ['success', 'deleted', 'undeleted', 'isDisconnected'];

/** Whether the server did not do what one field of a mutation asked. */
function isRefused(answer: unknown) {
  const payload = answer as AnyPayload | undefined;
  return !payload || getPayloadErrors({ payload }).length > 0 || OUTCOMES.some((outcome) => payload[outcome] === false);
}

export function isAllDone(data: MutationData) {
  const payloads = getPayloads(data);
  return payloads.length > 0 && !payloads.some(isRefused);
}

/** Throws a `GraphQlMutationError` unless the server has done all that was asked. */
export function throwUnlessDone(data: MutationData) {
  throwIfHasMutationErrors(data);
  if (!isAllDone(data)) throw new GraphQlMutationError({});
}

/** Throws only for a refusal with a message of its own, and leaves field errors to the form. */
export function throwIfHasPayloadErrorMessage(data: MutationData) {
  const errors = getPayloadErrors(data).find(({ message }) => message);
  if (errors) throw new GraphQlMutationError(errors);
}

export function getFieldApiErrors(errors: PayloadErrors | null | undefined): FieldApiErrors {
  const byField: FieldApiErrors = {};
  for (const { field, messages } of errors?.fieldErrors ?? []) {
    if (field && messages) byField[field] = [...(byField[field] ?? []), ...messages];
  }
  return byField;
}

type FieldState = {
  name: string;
  touched?: boolean;
  validationError?: string;
  fieldApiErrors?: FieldApiErrors;
  onlyShowApiErrors?: boolean;
};

/** What a field shows: its validation error once touched, then the server's messages for it. */
export function getDisplayErrorsForField(field: FieldState): string[] {
  const { name, touched, validationError, fieldApiErrors, onlyShowApiErrors } = field;
  const ownErrors = touched && validationError && !onlyShowApiErrors ? [validationError] : [];
  return [...new Set([...ownErrors, ...(fieldApiErrors?.[name] ?? [])])];
}

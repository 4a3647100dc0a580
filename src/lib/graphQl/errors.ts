import { GraphQlMutationError, type PayloadErrors } from '@/lib/errors/errors';

export { PayloadErrorFieldsFragmentDoc as PAYLOAD_ERRORS_FRAGMENT } from '@common/generated/graphql';

/** The server's messages by field name. */
export type FieldApiErrors = Partial<Record<string, string[]>>;

/** A mutation's `data`: its payloads by mutation field. */
type MutationData = object | null | undefined;

type Payload = { errors?: PayloadErrors | PayloadErrors[] | null };

/** The `errors` of every refused payload. A few payloads carry a list of them. */
export function getPayloadErrors(data: MutationData): PayloadErrors[] {
  const payloads = Object.values(data ?? {}) as (Payload | null)[];
  return payloads.flatMap((payload) => payload?.errors ?? []);
}

/** Takes the mutation's whole result, where the `throwIf` helpers take its `data`. */
export function mutationHasErrors(result: { data?: MutationData; error?: unknown }) {
  return Boolean(result.error) || getPayloadErrors(result.data).length > 0;
}

/** Throws a `GraphQlMutationError` when the server refused the write. */
export function throwIfHasMutationErrors(data: MutationData) {
  const [errors] = getPayloadErrors(data);
  if (errors) throw new GraphQlMutationError(errors);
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

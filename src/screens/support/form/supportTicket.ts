/*
 * Defines what a support ticket is and takes it from the form to the API. The same required fields
 * decide whether the credential picker shows and what the validation schema insists on. Once the
 * values are valid, prepareSupportTicketFormData turns them into multipart form data, and
 * getSupportApi posts that under an idempotency key.
 */
import { snakeCase } from 'es-toolkit';
import { array, boolean, mixed, object, string } from 'yup';
import { ContactSupportTopic, type ContactSupportImpact, type ContactSupportReason } from '@common/generated/graphql';
import { isNotNil } from '@common/lib/guards';
import { MIN_TICKET_DESCRIPTION_LENGTH } from '@common/rules/limits';
import { DEFAULT_REQUIRED_MESSAGE, DESCRIPTION_TOO_SHORT_MESSAGE } from '@common/rules/texts';
import type { QuorvanRestApi } from '@/lib/rest/QuorvanRestApi';
import { appendFile, type UploadFile } from '@/platform/formFile';
import type { RequiredFields } from './useSupportFormOptions';

export type SupportTicket = {
  topic?: ContactSupportTopic;
  reason?: ContactSupportReason;
  impact?: ContactSupportImpact;
  description: string;
  /** Lets whoever answers look into the household. */
  grantSupportAccountAccess: boolean;
  attachments: readonly UploadFile[];
  /** Where the ticket came from. */
  tags: readonly string[];
  institutionName?: string;
  credentialId?: string;
  appVersion?: string;
  email?: string;
};

/**
 * Access is granted unless the member switches it off. The screen still sends false where support
 * can't see accounts.
 */
export const SUPPORT_FORM_INITIAL_VALUES: SupportTicket = {
  description: '',
  grantSupportAccountAccess: true,
  attachments: [],
  tags: [],
};

const requiredText = () => string().required(DEFAULT_REQUIRED_MESSAGE);

/**
 * Depends on the chosen reason, so it has to be made anew when the required fields change. The
 * institution's name and the credential may be left out unless they are listed there.
 */
export const makeSupportFormValidationSchema = (requiredFields: RequiredFields) =>
  object({
    topic: requiredText(),
    reason: requiredText(),
    impact: requiredText(),
    description: requiredText().min(MIN_TICKET_DESCRIPTION_LENGTH, DESCRIPTION_TOO_SHORT_MESSAGE),
    grantSupportAccountAccess: boolean().required(DEFAULT_REQUIRED_MESSAGE),
    attachments: array().of(mixed()),
    tags: array().of(string()),
    institutionName: requiredFields.institutionName ? requiredText() : string(),
    credentialId: requiredFields.credentialId ? requiredText() : string(),
  });

/** A preset credential always shows. Otherwise the topic and the reason decide, and there has to be one to choose. */
export const shouldShowCredentialField = (
  preset: Pick<SupportTicket, 'credentialId'>,
  topic: ContactSupportTopic | undefined,
  hasNoCredentials: boolean,
  requiredFields: RequiredFields,
) =>
  Boolean(preset.credentialId) ||
  (topic === ContactSupportTopic.CONNECTION_ISSUE && Boolean(requiredFields.credentialId) && !hasNoCredentials);

/**
 * Form data carries text, so other values are written as JSON: true becomes "true" and an empty
 * list "[]". Strings stay as they are, without quotes.
 */
const toText = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value));

/** The multipart form that the API takes. */
export async function prepareSupportTicketFormData(ticket: SupportTicket, email: string, url?: string) {
  // The attachments are taken out, as they are appended as files and not as JSON.
  const { attachments, ...fields } = ticket;
  const form = new FormData();
  if (url) form.append('url', url);
  form.append('email', email);
  for (const [name, value] of Object.entries(fields)) {
    // The API's names are in snake case, so institutionName goes out as "institution_name". Null
    // and undefined are left out, but false and an empty string are sent.
    if (isNotNil(value)) form.append(snakeCase(name), toText(value));
  }
  // Added one after another, which keeps their order, and awaited, so that the form is complete
  // when it is returned. If one fails, the whole call fails.
  for (const file of attachments) await appendFile(form, 'attachments', file);
  return form;
}

/**
 * Here post is taken off its object and called on its own, so an implementation must not rely on
 * "this".
 */
export const getSupportApi = ({ post }: Pick<QuorvanRestApi, 'post'>) => ({
  /** A ticket that comes again under its key is created once. */
  createTicket: (data: FormData, idempotencyKey: string) =>
    post('/support/create', { data, extraHeaders: { 'Idempotency-Key': idempotencyKey } }),
});

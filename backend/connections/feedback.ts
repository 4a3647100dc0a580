import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { optionalText, requiredText } from '../frame/input.ts';
import { Refusal } from '../frame/refusal.ts';
import type {
  CreateFeedbackEventInput,
  CreateInstitutionIssueReportMutationInput,
  RequestInstitutionInput,
} from '../generated/resolvers.ts';

const MAX_JSON_LENGTH = 20_000;
const MAX_NOTES_LENGTH = 5_000;
const MAX_ISSUES = 50;

function jsonObject(text: string | null | undefined, field: string) {
  const refusal = new Refusal('This feedback could not be read.', { field });
  if (!text) return '{}';
  if (text.length > MAX_JSON_LENGTH) throw new Refusal('This feedback is too long.', { field });
  try {
    const value: unknown = JSON.parse(text);
    if (typeof value === 'object' && value !== null && !Array.isArray(value)) return text;
  } catch {
    throw refusal;
  }
  throw refusal;
}

const signed = ({ userId, now }: Scope) => ({ id: newId(), userId, createdAt: now().toISOString() });

export const addFeedback = (scope: Scope, input: CreateFeedbackEventInput) =>
  scope.db
    .insertInto('feedbackEvent')
    .values({
      ...signed(scope),
      accountId: input.accountId ?? null,
      formName: requiredText(input.formName, 'formName', 100),
      formVersion: optionalText(input.formVersion, 'formVersion', 100) ?? null,
      answers: jsonObject(input.answers, 'answers'),
      metadata: jsonObject(input.metadata, 'metadata'),
    })
    .returningAll()
    .executeTakeFirstOrThrow();

export async function requestInstitution(scope: Scope, input: RequestInstitutionInput) {
  await scope.db
    .insertInto('institutionRequest')
    .values({
      ...signed(scope),
      institutionName: requiredText(input.institutionName, 'institutionName'),
      website: optionalText(input.website, 'website', 2_000) ?? null,
      description: optionalText(input.description, 'description', MAX_NOTES_LENGTH) ?? null,
    })
    .execute();
}

export function reportIssues(scope: Scope, input: CreateInstitutionIssueReportMutationInput) {
  const issues = (input.issues ?? []).slice(0, MAX_ISSUES).map((issue) => requiredText(issue, 'issues'));
  if (issues.length === 0) throw new Refusal('Select at least one option', { field: 'issues' });
  return scope.db
    .insertInto('institutionIssueReport')
    .values({
      ...signed(scope),
      credentialId: input.credentialId ?? input.credential ?? null,
      accountId: input.accountId ?? null,
      issues: JSON.stringify(issues),
      additionalNotes: optionalText(input.additionalNotes, 'additionalNotes', MAX_NOTES_LENGTH) ?? null,
    })
    .returningAll()
    .executeTakeFirstOrThrow();
}

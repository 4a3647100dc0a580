/*
 * Takes in what members say: answers to forms, requests for an institution and reports of issues.
 * Input is checked first. Form answers and reports are then stored in tables of their own, while a
 * request lives on only as a support ticket. Negative answers and reports become tickets too, and
 * all tickets pass through one function that applies the limit.
 */
import { lowerCase, upperFirst } from 'es-toolkit';
import { loadAccount } from '../accounts/accounts.ts';
import type { Context, Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { optionalText, requiredText } from '../frame/input.ts';
import { Refusal } from '../frame/refusal.ts';
import type {
  CreateFeedbackEventInput,
  CreateInstitutionIssueReportMutationInput,
  RequestInstitutionInput,
} from '../generated/resolvers.ts';
import { limitTickets } from '../support/limit.ts';
import { createTicket } from '../support/tickets.ts';

const MAX_JSON_LENGTH = 20_000;
const MAX_NOTES_LENGTH = 5_000;
/**
 * Issues beyond this number are dropped without a word, whereas overlong text is refused.
 */
const MAX_ISSUES = 50;

/**
 * Checks that the text is a JSON object and returns the text itself, not the parsed value. Nothing
 * or an empty string gives '{}'. Valid JSON of another kind, such as '[1]', 'null' or '5', gets
 * past the parser but is refused by the last line.
 */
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

/** Has whoever runs the server read what members say of connections. */
async function tell(context: Context, wanted: Omit<Parameters<typeof createTicket>[1], 'topic'>) {
  // The limit has to come first: if it throws, no ticket is made.
  await limitTickets(context);
  await createTicket(context, { topic: 'connection_issue', ...wanted });
}

/**
 * Drops empty strings along with null and undefined, so optional parts leave no blank lines.
 */
const toLines = (lines: readonly (string | null | undefined)[]) => lines.filter(Boolean).join('\n');

async function tellOfTrouble(
  context: Context,
  { accountId, credentialId }: { accountId: string | null; credentialId?: string | null },
  lines: readonly (string | null)[],
) {
  const account = await loadAccount(context, accountId);
  // A credential given with the report wins over that of the account. With neither, the ticket
  // goes without one.
  await tell(context, {
    credentialId: credentialId ?? account?.credentialId ?? undefined,
    description: toLines([`Trouble with ${account?.name ?? 'a connection'}`, ...lines]),
  });
}

/** Keeps what a member answered in a form. What is wrong with a connection is also told to whoever runs the server. */
export async function addFeedback(context: Context, input: CreateFeedbackEventInput) {
  const answers = jsonObject(input.answers, 'answers');
  const event = await context.db
    .insertInto('feedbackEvent')
    .values({
      ...signed(context),
      accountId: input.accountId ?? null,
      formName: requiredText(input.formName, 'formName', 100),
      formVersion: optionalText(input.formVersion, 'formVersion', 100) ?? null,
      answers,
      metadata: jsonObject(input.metadata, 'metadata'),
    })
    .returningAll()
    .executeTakeFirstOrThrow();
  // This cannot fail, as jsonObject has let through nothing but objects. The fields within may
  // still be of any type, hence the checks below.
  const { rating, issues, comment } = JSON.parse(answers) as Record<string, unknown>;
  if (rating === 'negative') {
    // Turns keys into words: 'missingTransactions' becomes 'missing transactions', then 'Missing
    // transactions'. Anything but a list counts as no issues.
    const words = Array.isArray(issues) ? issues.map((issue) => upperFirst(lowerCase(String(issue)))) : [];
    await tellOfTrouble(context, event, [...words, typeof comment === 'string' ? comment : null]);
  }
  return event;
}

export async function requestInstitution(context: Context, input: RequestInstitutionInput) {
  const institutionName = requiredText(input.institutionName, 'institutionName');
  const website = optionalText(input.website, 'website', 2_000);
  const description = optionalText(input.description, 'description', MAX_NOTES_LENGTH);
  await tell(context, {
    reason: 'institution_unavailable',
    institutionName,
    description: toLines([`Please connect ${institutionName}.`, website, description]),
  });
}

export async function reportIssues(context: Context, input: CreateInstitutionIssueReportMutationInput) {
  // Cuts before it checks: of 60 issues the first 50 are checked and kept, and the last 10 are
  // never looked at.
  const issues = (input.issues ?? []).slice(0, MAX_ISSUES).map((issue) => requiredText(issue, 'issues'));
  if (issues.length === 0) throw new Refusal('Select at least one option', { field: 'issues' });
  // The input may name the credential in either of two fields; credentialId wins if both are
  // given.
  const credentialId = input.credentialId ?? input.credential ?? null;
  const additionalNotes = optionalText(input.additionalNotes, 'additionalNotes', MAX_NOTES_LENGTH) ?? null;
  const { accountId = null } = input;
  const report = await context.db
    .insertInto('institutionIssueReport')
    .values({ ...signed(context), credentialId, accountId, issues: JSON.stringify(issues), additionalNotes })
    .returningAll()
    .executeTakeFirstOrThrow();
  // Issues go into the ticket as they were sent, without the rewording that addFeedback does.
  await tellOfTrouble(context, report, [...issues, additionalNotes]);
  return report;
}

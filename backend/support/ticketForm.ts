import {
  MAX_ATTACHMENTS_PER_TRANSACTION,
  MAX_FILE_SIZE_BYTES,
  MIN_TICKET_DESCRIPTION_LENGTH,
} from '../../common/rules/limits.ts';
import { DEFAULT_REQUIRED_MESSAGE, DESCRIPTION_TOO_SHORT_MESSAGE } from '../../common/rules/texts.ts';
import type { FormFile } from '../frame/form.ts';
import { Refusal } from '../frame/refusal.ts';
import { readForm, type RestRequest } from '../frame/rest.ts';
import type { ContactSupportImpact, ContactSupportReason, ContactSupportTopic } from '../generated/resolvers.ts';
import { findReason, isImpact, isTopic, listRequiredFields } from './formOptions.ts';

/** The form's field for files is that of transactions. */
const MAX_FILES = MAX_ATTACHMENTS_PER_TRANSACTION;
const MAX_TEXT_LENGTH = 10_000;
const MAX_TAGS = 10;

/** A little more than three full files, so that one that is too large is refused by its name. */
export const MAX_FORM_BYTES = (MAX_FILES + 1) * MAX_FILE_SIZE_BYTES + 100_000;

export interface TicketForm {
  topic: ContactSupportTopic;
  reason: ContactSupportReason;
  impact: ContactSupportImpact;
  description: string;
  grantsAccess: boolean;
  institutionName?: string;
  credentialId?: string;
  tags: string[];
  appVersion?: string;
  files: FormFile[];
}

export const checkDescription = (text: string) => {
  if (text.length < MIN_TICKET_DESCRIPTION_LENGTH) {
    throw new Refusal(DESCRIPTION_TOO_SHORT_MESSAGE, { field: 'description' });
  }
  if (text.length > MAX_TEXT_LENGTH) {
    throw new Refusal(`Please use at most ${MAX_TEXT_LENGTH} characters.`, { field: 'description' });
  }
  return text;
};

function readTags(text: string) {
  try {
    const tags: unknown = JSON.parse(text);
    if (!Array.isArray(tags)) return [];
    return tags.filter((tag): tag is string => typeof tag === 'string' && tag.length <= 100).slice(0, MAX_TAGS);
  } catch {
    return [];
  }
}

function checkFiles(files: FormFile[]) {
  if (files.length > MAX_FILES) throw new Refusal(`Please attach at most ${MAX_FILES} files.`);
  const tooLarge = files.find(({ content }) => content.length > MAX_FILE_SIZE_BYTES);
  if (tooLarge) throw new Refusal(`${tooLarge.name} is larger than ${MAX_FILE_SIZE_BYTES / 1_000_000} MB.`);
  return files.map((file) => ({ ...file, name: file.name.slice(0, 255) || 'file' }));
}

/** Reads the multipart form in which the app sends a ticket. */
export function readTicketForm(request: RestRequest): TicketForm {
  const form = readForm(request);
  const read = (name: string) => form.text(name)?.slice(0, MAX_TEXT_LENGTH + 1) ?? '';

  const [topic, reason, impact] = [read('topic'), read('reason'), read('impact')];
  if (!isTopic(topic)) throw new Refusal('Please choose one of the topics.', { field: 'topic' });
  if (!findReason(topic, reason)) throw new Refusal("Please choose one of the topic's reasons.", { field: 'reason' });
  if (!isImpact(impact)) throw new Refusal('Please choose one of the answers.', { field: 'impact' });
  const institutionName = read('institution_name').trim().slice(0, 255) || undefined;
  if (!institutionName && listRequiredFields(reason).includes('institution_name')) {
    throw new Refusal(DEFAULT_REQUIRED_MESSAGE, { field: 'institution_name' });
  }

  return {
    topic,
    reason: reason as ContactSupportReason,
    impact,
    description: checkDescription(read('description')),
    grantsAccess: read('grant_support_account_access') === 'true',
    institutionName,
    credentialId: read('credential_id') || undefined,
    tags: readTags(read('tags')),
    appVersion: read('app_version').slice(0, 50) || undefined,
    files: checkFiles(form.files('attachments')),
  };
}

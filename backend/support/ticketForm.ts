import { Refusal } from '../frame/refusal.ts';
import { readForm, type RestRequest } from '../frame/rest.ts';
import type { ContactSupportImpact, ContactSupportReason, ContactSupportTopic } from '../generated/resolvers.ts';
import { findReason, isImpact, isTopic, listRequiredFields } from './formOptions.ts';

const MAX_FILES = 3;
const MAX_FILE_MEGABYTES = 10;
const MAX_FILE_BYTES = MAX_FILE_MEGABYTES * 1_000_000;
const MIN_DESCRIPTION_LENGTH = 12;
const MAX_TEXT_LENGTH = 10_000;
const MAX_TAGS = 10;

/** A little more than three full files, so that one that is too large is refused by its name. */
export const MAX_FORM_BYTES = (MAX_FILES + 1) * MAX_FILE_BYTES + 100_000;

interface TicketFile {
  name: string;
  contentType: string;
  content: Buffer;
}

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
  files: TicketFile[];
}

export const checkDescription = (text: string) => {
  if (text.length < MIN_DESCRIPTION_LENGTH) {
    throw new Refusal(`Description should be at least ${MIN_DESCRIPTION_LENGTH} characters long`, {
      field: 'description',
    });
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

async function readFiles(entries: FormDataEntryValue[]) {
  const files = entries.filter((entry) => typeof entry !== 'string');
  if (files.length > MAX_FILES) throw new Refusal(`Please attach at most ${MAX_FILES} files.`);
  const tooLarge = files.find(({ size }) => size > MAX_FILE_BYTES);
  if (tooLarge) throw new Refusal(`${tooLarge.name} is larger than ${MAX_FILE_MEGABYTES} MB.`);
  return Promise.all(
    files.map(async (file) => ({
      name: file.name.slice(0, 255) || 'file',
      contentType: file.type,
      content: Buffer.from(await file.arrayBuffer()),
    })),
  );
}

/** Reads the multipart form in which the app sends a ticket. */
export async function readTicketForm(request: RestRequest): Promise<TicketForm> {
  const form = await readForm(request);
  const read = (name: string) => {
    const value = form.get(name);
    return typeof value === 'string' ? value.slice(0, MAX_TEXT_LENGTH + 1) : '';
  };

  const [topic, reason, impact] = [read('topic'), read('reason'), read('impact')];
  if (!isTopic(topic)) throw new Refusal('Please choose one of the topics.', { field: 'topic' });
  if (!findReason(topic, reason)) throw new Refusal("Please choose one of the topic's reasons.", { field: 'reason' });
  if (!isImpact(impact)) throw new Refusal('Please choose one of the answers.', { field: 'impact' });
  const institutionName = read('institution_name').trim().slice(0, 255) || undefined;
  if (!institutionName && listRequiredFields(reason).includes('institution_name')) {
    throw new Refusal('This field is required', { field: 'institution_name' });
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
    files: await readFiles(form.getAll('attachments')),
  };
}

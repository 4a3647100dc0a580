import { APIError, getRefusalText, isOutcomeUnknown } from '@/lib/errors/errors';
import { client } from '@/lib/graphQl/client';
import { sendWrite } from '@/lib/graphQl/useWrite';
import { apiGroups } from '@/lib/rest/apiGroups';
import { repeatWhenLost } from '@/lib/rest/repeatWhenLost';
import { randomUUID } from '@/platform/uuid';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { RetailSyncVendor } from '@common/generated/graphql';
import { CREATE_BULK_RETAIL_SYNC_MUTATION, CREATE_RETAIL_SYNC_MUTATION, START_RETAIL_SYNC_MUTATION } from './documents';
import type { ReceiptFile } from './receiptFiles';

// Plain functions, because a shared picture is uploaded from outside any screen.

/** The server's work on one picture. */
export interface ReceiptJob {
  id: string;
  hasPicture?: boolean;
}

export async function createReceiptJobs(count: number): Promise<ReceiptJob[]> {
  const variables = { input: { count } };
  const data = await sendWrite(client, CREATE_BULK_RETAIL_SYNC_MUTATION, variables, { repeatsWhenLost: true });
  return (data?.createBulkRetailSync?.retailSyncs ?? []).map(({ id }) => ({ id }));
}

/** Sends the picture and has it read. A second try goes on where the first has stopped. */
export async function startReceiptJob(job: ReceiptJob, file: ReceiptFile) {
  if (!job.hasPicture) {
    // A picture that comes again takes the place of the first.
    const answer = await repeatWhenLost(() =>
      apiGroups.retailSync.uploadAttachmentPayload({ syncId: job.id, attachment: file }),
    );
    if (!answer) throw new Error('Failed to upload attachment');
    job.hasPicture = true;
  }
  await sendWrite(client, START_RETAIL_SYNC_MUTATION, { syncId: job.id }, { repeatsWhenLost: true });
}

/** How far each picture has come, so that a second try with it goes on from there. */
const attempts = new WeakMap<ReceiptFile, { createKey: string; job?: ReceiptJob }>();

/** Resolves to the id of the picture's job, which is being read by then. */
export async function uploadMagicImportAttachment(file: ReceiptFile): Promise<string> {
  const attempt = attempts.get(file) ?? { createKey: randomUUID() };
  attempts.set(file, attempt);
  if (!attempt.job) {
    const input = { vendor: RetailSyncVendor.USER_IMPORT, isBackfill: false };
    const options = { idempotencyKey: attempt.createKey, repeatsWhenLost: true };
    const data = await sendWrite(client, CREATE_RETAIL_SYNC_MUTATION, { input }, options);
    const created = data?.createRetailSync?.retailSync;
    if (!created) throw new Error('Failed to create retail sync');
    attempt.job = { id: created.id };
  }
  await startReceiptJob(attempt.job, file);
  return attempt.job.id;
}

/** Whether the server has looked at the picture and can't read such a file, now or later. */
export const isRefusedPicture = (error: unknown) => error instanceof APIError && error.status === 400;

/** What to tell of a failed upload: the server's own words, where it has refused the picture. */
export function getUploadProblem(error: unknown): string {
  if (isOutcomeUnknown(error)) return OUTCOME_UNKNOWN_MESSAGE;
  return getRefusalText(error) ?? "The picture didn't reach the server. Please try again.";
}

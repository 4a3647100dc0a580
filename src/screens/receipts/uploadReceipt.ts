import { APIError, getRefusalText } from '@/lib/errors/errors';
import { client } from '@/lib/graphQl/client';
import { sendWrite } from '@/lib/graphQl/useWrite';
import { apiGroups } from '@/lib/rest/apiGroups';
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
  const data = await sendWrite(client, CREATE_BULK_RETAIL_SYNC_MUTATION, { input: { count } });
  return (data?.createBulkRetailSync?.retailSyncs ?? []).map(({ id }) => ({ id }));
}

/** Sends the picture and has it read. A second try goes on where the first has stopped. */
export async function startReceiptJob(job: ReceiptJob, file: ReceiptFile) {
  if (!job.hasPicture) {
    const answer = await apiGroups.retailSync.uploadAttachmentPayload({ syncId: job.id, attachment: file });
    if (!answer) throw new Error('Failed to upload attachment');
    job.hasPicture = true;
  }
  await sendWrite(client, START_RETAIL_SYNC_MUTATION, { syncId: job.id });
}

/** Resolves to the id of the new job, which is being read by then. */
export async function uploadMagicImportAttachment(file: ReceiptFile): Promise<string> {
  const input = { vendor: RetailSyncVendor.USER_IMPORT, isBackfill: false };
  const data = await sendWrite(client, CREATE_RETAIL_SYNC_MUTATION, { input });
  const id = data?.createRetailSync?.retailSync?.id;
  if (!id) throw new Error('Failed to create retail sync');
  await startReceiptJob({ id }, file);
  return id;
}

/** Whether the server has looked at the picture and can't read such a file, now or later. */
export const isRefusedPicture = (error: unknown) => error instanceof APIError && error.status === 400;

/** What to tell of a failed upload: the server's own words, where it has refused the picture. */
export function getUploadProblem(error: unknown): string {
  return getRefusalText(error) ?? 'The picture didn’t reach the server. Please try again.';
}

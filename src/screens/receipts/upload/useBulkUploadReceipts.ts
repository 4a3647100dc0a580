/*
 * Holds the state of a bulk upload and carries it out. An upload marks the chosen pictures as
 * waiting, creates jobs in one request for those that have none, and then sends the pictures in
 * order, writing each result back to its entry. Jobs live in a ref by uri and survive a failed
 * try. The work also outlives the screen, which then decides who deletes the copies and how
 * failures are told.
 */
import { useRef, useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { isOutcomeUnknown } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { deleteCopy } from '@/platform/copies';
import { pluralize } from '@common/lib/pluralize';
import { PICTURE_TOO_LARGE_MESSAGE } from '@common/rules/texts';
import { isTooLarge, type ReceiptFile } from '../receiptFiles';
import {
  createReceiptJobs,
  getUploadProblem,
  isRefusedPicture,
  startReceiptJob,
  type ReceiptJob,
} from '../uploadReceipt';

/**
 * The file object itself identifies an entry, so it must be passed on as it is and not copied.
 */
export interface ReceiptUpload {
  file: ReceiptFile;
  /** "refused" can't be tried again. */
  status: 'chosen' | 'waiting' | 'uploading' | 'done' | 'failed' | 'refused';
  /**
   * Set together with "failed" or "refused", and cleared when a new try begins.
   */
  problem?: string;
}

const toUpload = (file: ReceiptFile): ReceiptUpload =>
  isTooLarge(file) ? { file, status: 'refused', problem: PICTURE_TOO_LARGE_MESSAGE } : { file, status: 'chosen' };

/** Sends pictures one after another, each to a job of its own, which a further try uses again. */
export function useBulkUploadReceipts(files: readonly ReceiptFile[]) {
  const [uploads, setUploads] = useState(() => files.map(toUpload));
  const jobs = useRef(new Map<string, ReceiptJob>());

  // The updater form is needed because one upload makes many changes from the same closure;
  // building on the captured uploads would undo the earlier ones.
  const change = (file: ReceiptFile, changes: Partial<ReceiptUpload>) =>
    setUploads((all) => all.map((upload) => (upload.file === file ? { ...upload, ...changes } : upload)));

  const remove = ({ file }: ReceiptUpload) => setUploads((all) => all.filter((upload) => upload.file !== file));

  async function createMissingJobs(chosen: readonly ReceiptFile[]) {
    const missing = chosen.filter(({ uri }) => !jobs.current.has(uri));
    if (missing.length === 0) return;
    const created = await createReceiptJobs(missing.length);
    // Jobs are matched to pictures by position: for a.jpg and b.jpg the first job goes to a.jpg,
    // the second to b.jpg. If fewer come back, the remaining pictures have no job, and send fails
    // for those alone.
    missing.forEach(({ uri }, index) => created[index] && jobs.current.set(uri, created[index]));
  }

  async function send(file: ReceiptFile) {
    const job = jobs.current.get(file.uri);
    if (!job) throw new Error('The picture has no job');
    change(file, { status: 'uploading' });
    await startReceiptJob(job, file);
  }

  const tellProblem = (file: ReceiptFile, error: unknown) =>
    change(file, { status: isRefusedPicture(error) ? 'refused' : 'failed', problem: getUploadProblem(error) });

  /** Resolves to the failures. */
  async function sendAll(pictures: readonly ReceiptFile[]) {
    try {
      await createMissingJobs(pictures);
    } catch (error) {
      pictures.forEach((file) => tellProblem(file, error));
      // One entry per picture, because the caller counts the failures by the length of this list.
      return pictures.map(() => error);
    }
    const failures: unknown[] = [];
    for (const file of pictures) {
      try {
        await send(file);
        change(file, { status: 'done' });
      } catch (error) {
        // Caught inside the loop, so one failed picture doesn't keep the following ones from being
        // sent.
        tellProblem(file, error);
        failures.push(error);
      }
    }
    return failures;
  }

  // A ref rather than state, since an upload that is already running has to see the change after
  // the screen has gone.
  const isClosed = useRef(false);
  // Goes through the files first given, not the uploads, so the copies of removed pictures are
  // deleted too.
  const deleteCopies = () => files.forEach(({ uri }) => deleteCopy(uri));

  const [isUploading, upload] = useLoading(async (chosen: readonly ReceiptUpload[]) => {
    const pictures = chosen.map(({ file }) => file);
    pictures.forEach((file) => change(file, { status: 'waiting', problem: undefined }));
    const failures = await sendAll(pictures);
    // All are sent even when the person has gone on to something else.
    if (!isClosed.current) return;
    deleteCopies();
    if (failures.length === 0) return;
    alertFailedWrite(failures.find(isOutcomeUnknown), {
      title: `${pluralize('receipt', failures.length, { inclusive: true })} not uploaded`,
      text: 'Please choose the pictures again.',
    });
  });

  useUnmount(() => {
    isClosed.current = true;
    // During an upload the copies are still being read, so their deletion is left to the end of
    // that upload.
    if (!isUploading) deleteCopies();
  });

  return { uploads, upload, remove, isUploading };
}

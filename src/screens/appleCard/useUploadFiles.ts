import { useEffect, useRef, useState } from 'react';
import { api } from '@/lib/rest/api';
import { repeatWhenLost } from '@/lib/rest/repeatWhenLost';
import { deleteCopy } from '@/platform/copies';
import { appendFile } from '@/platform/formFile';

export interface FileToUpload {
  /** On a phone a path, in a browser an object URL. */
  filepath: string;
  /** Absent, the path's last segment. */
  filename?: string;
}

interface Options<Answer> {
  toPath: string;
  onSuccess: (answer: Answer) => void;
  onError: (error: unknown) => void;
}

const getUri = (filepath: string) => (filepath.startsWith('/') ? `file://${encodeURI(filepath)}` : filepath);

/** Sends files with the fields of a form in one upload, which ends with the calling screen. */
export function useUploadFiles<Answer>({ toPath, onSuccess, onError }: Options<Answer>) {
  const [isLoading, setIsLoading] = useState(false);
  const job = useRef<AbortController>(undefined);

  const stopUpload = () => job.current?.abort();
  useEffect(() => () => job.current?.abort(), []);

  async function uploadFiles(files: FileToUpload[], fields: Record<string, string> = {}) {
    stopUpload();
    const own = (job.current = new AbortController());
    setIsLoading(true);
    try {
      const form = new FormData();
      for (const [name, value] of Object.entries(fields)) form.append(name, value);
      for (const { filepath, filename = filepath.split(/[/\\]/).at(-1) ?? '' } of files) {
        await appendFile(form, 'file', { uri: getUri(filepath), name: filename, type: 'text/csv' });
      }
      // The server knows a statement that it has read already.
      const { signal } = own;
      const answer = await repeatWhenLost(() => api.post<Answer>(toPath, { data: form, signal }), signal);
      for (const { filepath } of files) deleteCopy(filepath);
      if (!own.signal.aborted) onSuccess(answer);
    } catch (error) {
      if (!own.signal.aborted) onError(error);
    } finally {
      if (job.current === own) setIsLoading(false);
    }
  }

  return { uploadFiles, isLoading, stopUpload };
}

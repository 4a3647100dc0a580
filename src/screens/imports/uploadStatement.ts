import { api } from '@/lib/rest/api';
import { appendFile } from '@/platform/formFile';
import type { Reading } from '@common/rules/statements/reading';

/** The file that was put aside before. Whoever comes with another one, or reads it anew, has left it. */
let earlierKey = '';

/** Puts a file aside on the server. Gives the key by which it goes on. */
export async function uploadStatement({ uri, name }: { uri: string; name: string }, reading: Reading) {
  const form = new FormData();
  form.append('reading', JSON.stringify(reading));
  form.append('earlier', earlierKey);
  await appendFile(form, 'file', { uri, name, type: 'text/csv' });
  const { session_key: key } = await api.post<{ session_key: string }>('statements/', { data: form, timeout: 120_000 });
  earlierKey = key;
  return key;
}

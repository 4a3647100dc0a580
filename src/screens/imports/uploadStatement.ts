import { api } from '@/lib/rest/api';
import { appendFile } from '@/platform/formFile';
import type { Reading } from '@common/rules/statements/reading';

/** Puts a file aside on the server. Gives the key by which it goes on. */
export async function uploadStatement({ uri, name }: { uri: string; name: string }, reading: Reading) {
  const form = new FormData();
  form.append('reading', JSON.stringify(reading));
  await appendFile(form, 'file', { uri, name, type: 'text/csv' });
  const { session_key: key } = await api.post<{ session_key: string }>('statements/', { data: form, timeout: 120_000 });
  return key;
}

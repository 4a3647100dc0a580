import { attempt, isPlainObject } from 'es-toolkit';

import type { KeyValueStorage } from '@/platform/storage';

function parseRecord(text: string | null | undefined): Record<string, unknown> | undefined {
  const [, record] = attempt((): unknown => JSON.parse(text ?? ''));
  return isPlainObject(record) ? record : undefined;
}

/**
 * For browser tabs, which each hold a store but share its records: a write carries only the fields that this tab has
 * changed. Written whole, a record would bring back what another tab has switched off, or the user it has signed out.
 */
export function shareStorage(storage: KeyValueStorage): KeyValueStorage {
  const lastKnown = new Map<string, string | null>();
  let writes: Promise<unknown> = Promise.resolve();

  async function writeChanges(key: string, text: string) {
    const [before, now, stored] = [lastKnown.get(key), text, await storage.getItem(key)].map(parseRecord);
    const record = { ...(stored ?? now) };
    for (const field of Object.keys({ ...before, ...now })) {
      // A cleared field becomes undefined, which JSON leaves out.
      if (now?.[field] !== before?.[field]) record[field] = now?.[field];
    }
    await storage.setItem(key, JSON.stringify(record));
    lastKnown.set(key, text);
  }

  return {
    async getItem(key) {
      const text = await storage.getItem(key);
      lastKnown.set(key, text);
      return text;
    },
    setItem(key, text) {
      const write = () => writeChanges(key, text);
      const written = writes.then(write, write);
      writes = written;
      return written;
    },
    removeItem: (key) => storage.removeItem(key),
  };
}

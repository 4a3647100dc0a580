import { attempt, isEqual, isPlainObject, mapValues, noop, pickBy } from 'es-toolkit';

import type { KeyValueStorage } from '@/platform/storage';

type Fields = Record<string, unknown>;

function parseRecord(text: unknown): Fields | undefined {
  const [, record] = attempt((): unknown => JSON.parse(typeof text === 'string' ? text : ''));
  return isPlainObject(record) ? record : undefined;
}

/** Lays what has changed from `before` to `now` over what is stored. */
function layChanges(before: Fields = {}, now: Fields = {}, stored = now, mergeField?: (field: string) => unknown) {
  const record = { ...stored };
  for (const field of Object.keys({ ...before, ...now })) {
    // A cleared field becomes undefined, which JSON leaves out.
    if (!isEqual(now[field], before[field])) record[field] = mergeField?.(field) ?? now[field];
  }
  return record;
}

/**
 * For browser tabs, which each hold a store but share its records: a write carries only the fields that this tab has
 * changed, also within a slice. Written whole, a record would bring back what another tab has switched off, or the user
 * it has signed out.
 */
export function shareStorage(storage: KeyValueStorage) {
  const lastKnown = new Map<string, string | null>();
  let writes: Promise<unknown> = Promise.resolve();

  async function writeChanges(key: string, text: string) {
    const [before, now, stored] = [lastKnown.get(key), text, await storage.getItem(key)].map(parseRecord);
    const record = layChanges(before, now, stored, (slice) => {
      // The library stores each slice as a text of its own.
      const [sliceBefore, sliceNow, sliceStored] = [before, now, stored].map((fields) => parseRecord(fields?.[slice]));
      return sliceNow && sliceStored && JSON.stringify(layChanges(sliceBefore, sliceNow, sliceStored));
    });
    await storage.setItem(key, JSON.stringify(record));
    lastKnown.set(key, text);
  }

  return {
    async getItem(key: string) {
      const text = await storage.getItem(key);
      lastKnown.set(key, text);
      return text;
    },
    setItem(key: string, text: string) {
      const write = () => writeChanges(key, text);
      const written = writes.then(write, write);
      writes = written;
      return written;
    },
    removeItem: (key: string) => storage.removeItem(key),

    /**
     * What other tabs have changed of a slice's fields. The caller puts it into the store, so from now on it counts as
     * known: this tab won't write it back over a still newer value.
     */
    async takeChanges(key: string, slice: string, isShared: (field: string) => boolean): Promise<Fields> {
      await writes.catch(noop);
      const stored = parseRecord(parseRecord(await storage.getItem(key))?.[slice]);
      const record = parseRecord(lastKnown.get(key));
      const known = parseRecord(record?.[slice]);
      if (!stored || !known) return {};
      // A field that was cleared is missing there.
      const latest = { ...mapValues(known, () => undefined), ...stored };
      const changes = pickBy(latest, (value, field) => isShared(String(field)) && !isEqual(value, known[field]));
      lastKnown.set(key, JSON.stringify({ ...record, [slice]: JSON.stringify({ ...known, ...changes }) }));
      return changes;
    },
  };
}

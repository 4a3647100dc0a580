/*
 * Runs several `shareStorage` instances over one real storage, each standing for a browser tab. A
 * tab first reads the record, which fixes what it knows, and then writes whole records of its own.
 * The checks read the storage directly to see what was merged. The tests share one key, so each
 * begins by storing the record it needs.
 */
import { storage } from '@/platform/storage';

import { shareStorage } from './shareStorage';

const KEY = 'record';
const read = async (): Promise<unknown> => JSON.parse((await storage.getItem(KEY)) ?? '');

/**
 * The read matters: it gives the tab its base for comparison. Without it, every field of the first
 * write would count as changed. Only the write is returned.
 */
async function openTab() {
  const tab = shareStorage(storage);
  await tab.getItem(KEY);
  return (record: object) => tab.setItem(KEY, JSON.stringify(record));
}

test("a tab writes its own changes, in order, and leaves another tab's alone", async () => {
  await storage.setItem(KEY, JSON.stringify({ user: 'Ada', theme: 'light' }));
  const [one, other] = [await openTab(), await openTab()];

  await one({ user: 'nobody', theme: 'light' });
  // Both writes start at once, so this needs the queue. The second must be compared with 'dark';
  // against the first reading, 'light' would look unchanged and 'dark' would stay.
  await Promise.all([other({ user: 'Ada', theme: 'dark' }), other({ user: 'Ada', theme: 'light' })]);
  expect(await read()).toEqual({ user: 'nobody', theme: 'light' });
});

test('a damaged record is replaced whole', async () => {
  await storage.setItem(KEY, JSON.stringify({ user: 'Ada', theme: 'light' }));
  const write = await openTab();
  await storage.setItem(KEY, '{"user":');

  await write({ user: 'Ada', theme: 'dark' });
  expect(await read()).toEqual({ user: 'Ada', theme: 'dark' });
});

test('a field that a tab has cleared is gone, and another tab does not bring it back', async () => {
  await storage.setItem(KEY, JSON.stringify({ user: 'Ada', theme: 'light' }));
  const [one, other] = [await openTab(), await openTab()];

  await one({ theme: 'light' });
  expect(await read()).toEqual({ theme: 'light' });
  await other({ user: 'Ada', theme: 'dark' });
  expect(await read()).toEqual({ theme: 'dark' });
});

test('a tab takes what another has changed, and writes only its own changes after that', async () => {
  // A slice is a text inside the record's text, so the final comparison of `ui` also depends on
  // the order of its fields.
  const record = (ui: object) => ({ ui: JSON.stringify(ui) });
  await storage.setItem(KEY, JSON.stringify(record({ theme: 'light', icon: 'sun', thread: 1 })));
  const tab = shareStorage(storage);
  await tab.getItem(KEY);
  const take = () => tab.takeChanges(KEY, 'ui', (field) => field !== 'thread');

  await storage.setItem(KEY, JSON.stringify(record({ theme: 'dark', thread: 2 })));
  expect(await take()).toEqual({ theme: 'dark', icon: undefined });
  expect(await take()).toEqual({});

  // The other tab was faster.
  await storage.setItem(KEY, JSON.stringify(record({ theme: 'system', thread: 2 })));
  // Since the take, this tab knows 'dark' and thread 1, so only `isWide` differs and 'system'
  // stays.
  await tab.setItem(KEY, JSON.stringify(record({ theme: 'dark', thread: 1, isWide: true })));
  expect(await read()).toEqual(record({ theme: 'system', thread: 2, isWide: true }));
});

test('within a slice, a tab writes only the fields that it has changed', async () => {
  const record = (ui: object) => ({ ui: JSON.stringify(ui) });
  await storage.setItem(KEY, JSON.stringify(record({ isPrivacyMode: false, theme: 'light', icon: 'sun' })));
  const [one, other] = [await openTab(), await openTab()];

  await one(record({ isPrivacyMode: true, theme: 'light' }));
  await other(record({ isPrivacyMode: false, theme: 'dark', icon: 'sun' }));
  expect(await read()).toEqual(record({ isPrivacyMode: true, theme: 'dark' }));
});

import { storage } from '@/platform/storage';

import { shareStorage } from './shareStorage';

const KEY = 'record';
const read = async (): Promise<unknown> => JSON.parse((await storage.getItem(KEY)) ?? '');

async function openTab() {
  const tab = shareStorage(storage);
  await tab.getItem(KEY);
  return (record: object) => tab.setItem(KEY, JSON.stringify(record));
}

test("a tab writes its own changes, in order, and leaves another tab's alone", async () => {
  await storage.setItem(KEY, JSON.stringify({ user: 'Ada', theme: 'light' }));
  const [one, other] = [await openTab(), await openTab()];

  await one({ user: 'nobody', theme: 'light' });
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

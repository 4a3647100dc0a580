import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import { areStandInsOn } from './standIns';

test("no server can put a stand-in in place of a phone's lock", async () => {
  createTestStore();
  stubFetch(() => ({ body: { enabled: true } }));
  expect(await areStandInsOn()).toBe(false);
});

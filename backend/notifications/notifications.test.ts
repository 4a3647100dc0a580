import type { Client } from '../testing/client.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

test('a push token moves to its last member and goes with the log-out', async () => {
  const [first, second] = [await server.createHousehold(), await server.createHousehold()];
  const holders = () => server.services().database.selectFrom('pushDevice').select('userId').execute();
  for (const home of [first, second]) {
    await home.rest('POST', '/notifications/devices/', { platform: 'PUSH', platform_vendor: 'APPLE', token: 'phone' });
  }
  expect(await holders()).toEqual([{ userId: second.user.id }]);
  await second.rest('POST', '/auth/logout/');
  expect(await holders()).toEqual([]);
});

test.each([
  ['/notifications/sent/ID/', { opened: true }],
  ['/notifications/', { seen: true }],
])("%s marks the member's own notification only", async (path, body) => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  const { id } = home.user;
  await home.scope.db.insertInto('sentNotification').values({ id, userId: id }).execute();
  const isNewAfter = async (reporter: Client) => {
    await reporter.rest('PATCH', path.replace('ID', id), body);
    return (await home.graphql('{ me { hasNewActivity } }')).me?.hasNewActivity;
  };
  expect([await isNewAfter(other), await isNewAfter(home)]).toEqual([true, false]);
});

import { setUpTestServer } from '../testing/testServer.ts';
import { createMemberTest } from './memberNames.ts';

const server = setUpTestServer();

test('members are known as banks write them, and nobody else is', async () => {
  const { scope, user } = await server.createHousehold();
  await scope.db
    .updateTable('user')
    .set({ name: 'Alex Morgan', displayName: 'Al M' })
    .where('id', '=', user.id)
    .execute();
  const isMember = await createMemberTest(scope);
  const members = [
    'ALEX',
    'Alex Morgan',
    'ALEXANDER MORGAN',
    'ALEX J MORGAN',
    'MORGAN ALEXANDER J',
    'Mrs A Morgan',
    'ALEX M',
  ];
  const others = [
    'ALEXANDRA',
    'ALEX REED',
    'ALEX M REED',
    'J MORGAN',
    'MORGAN',
    'ALEXANDER REED',
    'ALEX MILLER',
    'ALEXA',
    '',
  ];
  expect([...members, ...others].filter(isMember)).toEqual(members);
});

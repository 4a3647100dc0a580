import { sql } from 'kysely';
import { setUpTestServer } from '../testing/testServer.ts';
const server = setUpTestServer();
test('x', async () => {
  const a = await server.createHousehold({ sample: true });
  const b = await server.createHousehold({ sample: true });
  expect(await a.scope.db.selectFrom('user').select(['isEmployee', sql`1`.as('o')]).execute()).toEqual([{isEmployee:false,o:1},{isEmployee:false,o:1}]);
  expect(await b.graphql('mutation { getCloudinaryUploadInfo(input:{entityType:"x"}) { info {path} errors {message}} }')).toMatchObject({getCloudinaryUploadInfo:{info:null}});
});

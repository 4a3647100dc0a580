import type { Client } from '../testing/client.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { uploadFile } from '../testing/uploadFile.ts';

const server = setUpTestServer();

const UPSERT = `mutation ($input: UpsertBusinessEntityInput!) {
  upsertBusinessEntity(input: $input) { businessEntity { id name notes color logoUrl } errors { message fieldErrors { field } } }
}`;

async function upsert(home: Client, input: object) {
  type Payload = { businessEntity: { id: string; logoUrl: string }; errors: unknown };
  return (await home.graphql<{ upsertBusinessEntity: Payload }>(UPSERT, { input })).upsertBusinessEntity;
}

test('a business is made, changed field by field, and deleted with its logo', async () => {
  const home = await server.createHousehold();
  const logo = await uploadFile(server.url(), home);
  const input = { name: ' Bakery ', notes: 'Saturdays', color: '#ffc9b1', logoUrl: logo.body.public_id };
  const { id, logoUrl } = (await upsert(home, input)).businessEntity;
  expect(id).toMatch(/^\d{18}$/);
  expect((await fetch(logoUrl)).status).toBe(200);

  expect(await upsert(home, { id, notes: null })).toEqual({
    businessEntity: { id, name: 'Bakery', notes: null, color: '#ffc9b1', logoUrl },
    errors: null,
  });

  await home.graphql('Common_DeleteBusinessEntity', { id });
  expect(await home.graphql('{ businessEntities { id } }')).toEqual({ businessEntities: [] });
  expect((await fetch(logoUrl)).status).toBe(404);
});

test("another household's business or upload answers like an unknown one", async () => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  const theirs = (await upsert(other, { name: 'Theirs' })).businessEntity;
  const upload = (await uploadFile(server.url(), other)).body.public_id;

  const tryEverything = async (id: string, logoUrl: string) => [
    await home.graphql('query ($id: ID!) { businessEntity(id: $id) { name } businessEntities { name } }', { id }),
    await upsert(home, { id, name: 'Ours' }),
    await upsert(home, { name: 'Ours', logoUrl }),
    await home.graphql('Common_DeleteBusinessEntityLogo', { id }),
    await home.graphql('Common_DeleteBusinessEntity', { id }),
  ];
  expect(await tryEverything(theirs.id, upload)).toEqual(await tryEverything('1', '1'));
  expect(await other.graphql('{ businessEntities { name } }')).toEqual({ businessEntities: [{ name: 'Theirs' }] });
});

test('the banner ends after three impressions, a repeated report counting once', async () => {
  const home = await server.createHousehold();
  const showsAfter = async (...counts: number[]) => {
    for (const count of counts) {
      await home.graphql(`mutation {
        recordBusinessEntitiesBannerImpression(currentBusinessEntitiesBannerCount: ${count}) { businessEntitiesBannerCount }
      }`);
    }
    return (await home.graphql('{ userProfile { shows: shouldShowBusinessEntitiesBanner } }')).userProfile?.shows;
  };
  expect([await showsAfter(0, 0, 1), await showsAfter(2)]).toEqual([true, false]);
});

test('whoever said at sign-up that they have no business is not asked again', async () => {
  const home = await server.createHousehold();
  const showsAfter = async (hasSideIncomeOrBusiness: boolean) => {
    await home.graphql('Common_UpdateUserProfileFlags', { updateProfileInput: { hasSideIncomeOrBusiness } });
    return (await home.graphql('{ userProfile { shows: shouldShowBusinessEntitiesBanner } }')).userProfile?.shows;
  };
  expect([await showsAfter(false), await showsAfter(true)]).toEqual([false, true]);
});

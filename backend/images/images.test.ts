import { setUpTestServer } from '../testing/testServer.ts';
import { PNG, uploadFile } from '../testing/uploadFile.ts';

const server = setUpTestServer();

test('an upload comes back unchanged from an address that cannot be guessed', async () => {
  const { body } = await uploadFile(server.url(), await server.createHousehold());
  expect(body.secure_url).toMatch(/\/[\da-f]{64}$/);
  const response = await fetch(body.secure_url);
  expect(response.headers.get('content-type')).toBe('image/png');
  expect([...new Uint8Array(await response.arrayBuffer())]).toEqual([...PNG]);
});

test('an upload that nothing uses goes with the next one, once its time is up', async () => {
  const home = await server.createHousehold();
  const upload = async () => (await uploadFile(server.url(), home)).body;
  const [used, unused] = [await upload(), await upload()];
  await home.graphql('Common_UpsertBusinessEntity', { input: { name: 'Bakery', logoUrl: used.public_id } });
  await home.scope.db
    .updateTable('image')
    .set({ expiresAt: '2020-01-01' })
    .where('expiresAt', 'is not', null)
    .execute();

  const recent = await upload();
  await upload();
  const responses = await Promise.all([used, unused, recent].map(({ secure_url }) => fetch(secure_url)));
  expect(responses.map(({ status }) => status)).toEqual([200, 404, 200]);
});

test.each([
  ['a script that calls itself a picture', Buffer.from('<svg onload="alert(1)"/>'), undefined, 400],
  ['a document as a logo', Buffer.from('%PDF-1.7'), undefined, 400],
  ['11 MB', Buffer.concat([PNG], 11 * 1024 * 1024), undefined, 413],
  ['a forged signature', PNG, { path: '/images/upload', requestParams: { signature: 'forged' } }, 400],
])('%s is refused', async (_, content, info, status) => {
  expect((await uploadFile(server.url(), await server.createHousehold(), content, info)).status).toBe(status);
});

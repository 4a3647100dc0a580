/*
 * Follows uploads through a running test server, from the grant to the file's end. The tests move
 * a household's clock instead of waiting, and judge by HTTP status whether a file is still there
 * or an upload was taken. Between them they cover how long unused files live, when a used file
 * goes, what a signature is good for and which uploads are refused.
 */
import { DAY_MS, HOUR_MS } from '../frame/dates.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { PNG, uploadFile, type UploadInfo } from '../testing/uploadFile.ts';

const server = setUpTestServer();

test('an upload comes back unchanged from an address that cannot be guessed', async () => {
  const { body } = await uploadFile(server.url(), await server.createHousehold());
  // The 64 hexadecimal digits stand for 32 random bytes.
  expect(body.secure_url).toMatch(/\/[\da-f]{64}$/);
  const response = await fetch(body.secure_url);
  expect(response.headers.get('content-type')).toBe('image/png');
  expect([...new Uint8Array(await response.arrayBuffer())]).toEqual([...PNG]);
});

const statusOf = async ({ secure_url }: { secure_url: string }) => (await fetch(secure_url)).status;

test('an upload that nothing uses goes after a day', async () => {
  const home = await server.createHousehold();
  const upload = async () => (await uploadFile(server.url(), home)).body;
  const [used, unused] = [await upload(), await upload()];
  // Saving the logo claims the first file, which takes away its expiry.
  await home.graphql('Common_UpsertBusinessEntity', { input: { name: 'Bakery', logoUrl: used.public_id } });

  // At 23 hours a third file arrives, and at 25 hours the job runs. The unused file expired at 24
  // hours, while the recent one has until hour 47.
  home.advanceClock(DAY_MS - HOUR_MS);
  const recent = await upload();
  home.advanceClock(2 * HOUR_MS);
  await server.runJobs();
  expect(await Promise.all([used, unused, recent].map(statusOf))).toEqual([200, 404, 200]);
});

test('a file stays until its last use ends', async () => {
  const home = await createLedger(server);
  const { body: file } = await uploadFile(server.url(), home);
  // The same public id goes to the logo here and to the attachment below, so the file has two
  // uses.
  const bakery = { name: 'Bakery', logoUrl: file.public_id };
  const { businessEntity } = await home.mutate('Common_UpsertBusinessEntity', { input: bakery });
  const input = { transactionId: await home.add('Shop', -5), publicId: file.public_id, filename: 'receipt' };
  const { attachment } = await home.mutate('Common_AddTransactionAttachment', {
    input: { ...input, extension: 'png', sizeBytes: PNG.length },
  });

  const { id } = businessEntity as { id: string };
  // The id makes this a change of the same business and not a second one. The attachment still
  // holds the file afterwards.
  await home.mutate('Common_UpsertBusinessEntity', { input: { id, name: 'Bakery', logoUrl: null } });
  expect(await statusOf(file)).toBe(200);
  await home.mutate('Mobile_DeleteAttachment', { attachmentId: (attachment as { id: string }).id });
  // No job runs in this test: deleting the last record that uses the file deletes the file as
  // well.
  expect(await statusOf(file)).toBe(404);
});

test('a signature is good for one file, an hour and the session that asked for it', async () => {
  const home = await server.createHousehold();
  const sign = async () => {
    const input = { entityType: 'businessEntity' };
    const { getCloudinaryUploadInfo } = await home.graphql<{ getCloudinaryUploadInfo: { info: UploadInfo } }>(
      'Common_GetCloudinaryUploadInfo',
      { input },
    );
    // Gives a function, so that a signature can be fetched now and used later.
    return async () => (await uploadFile(server.url(), home, PNG, getCloudinaryUploadInfo.info)).status;
  };
  // All three are signed before the clock moves, so they expire together.
  const [upload, uploadLate, uploadLoggedOut] = [await sign(), await sign(), await sign()];
  expect([await upload(), await upload()]).toEqual([200, 400]);
  // A grant is still good after exactly an hour, so it takes one millisecond more.
  home.advanceClock(HOUR_MS + 1);
  expect(await uploadLate()).toBe(400);
  // Back within the hour, so that the last refusal comes from logging out and not from age.
  home.setClock(new Date());
  await home.rest('POST', '/auth/logout/');
  expect(await uploadLoggedOut()).toBe(400);
});

test('the address of an upload is no signature', async () => {
  const home = await server.createHousehold();
  const { getCloudinaryUploadInfo } = await home.graphql<{ getCloudinaryUploadInfo: { info: UploadInfo } }>(
    'Common_GetCloudinaryUploadInfo',
    { input: { entityType: 'user' } },
  );
  const { path } = getCloudinaryUploadInfo.info;
  // The last part of the path is the hash of the signature. Sent as a signature, it is hashed once
  // more and no longer matches the address.
  const signature = path.split('/').at(-1) ?? '';
  expect((await uploadFile(server.url(), home, PNG, { path, requestParams: { signature } })).status).toBe(400);
});

test('a household can have only so much that nothing uses, and more after an hour', async () => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  // Fills the picture up with zeros to 10 MB. It still begins like a PNG, which is all that the
  // check of its format reads.
  const large = Buffer.concat([PNG], 10_000_000);
  const statuses = [];
  for (let count = 0; count < 6; count++) statuses.push((await uploadFile(server.url(), home, large)).status);
  // The room is checked before each upload: the fifth finds 40 MB waiting, which is below the
  // limit of 50 MB, and the sixth finds 50 MB, which isn't.
  expect(statuses).toEqual([200, 200, 200, 200, 200, 400]);
  expect((await uploadFile(server.url(), other)).status).toBe(200);
  // Files that have waited for more than an hour are now deleted by the upload that needs their
  // room, without the job.
  home.advanceClock(HOUR_MS + 1);
  expect((await uploadFile(server.url(), home)).status).toBe(200);
});

test.each([
  ['a script that calls itself a picture', Buffer.from('<svg onload="alert(1)"/>'), undefined, 400],
  ['a document as a logo', Buffer.from('%PDF-1.7'), undefined, 400],
  ['11 MB', Buffer.concat([PNG], 11 * 1024 * 1024), undefined, 413],
  ['a forged signature', PNG, { path: '/images/upload/forged', requestParams: { signature: 'forged' } }, 400],
])('%s is refused', async (_, content, info, status) => {
  // The 11 MB are 11,534,336 bytes, above what the route takes as a body, hence 413 where the
  // others get the 400 of a refusal.
  expect((await uploadFile(server.url(), await server.createHousehold(), content, info)).status).toBe(status);
});

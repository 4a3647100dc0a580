/*
 * These tests drive receipt forwarding from outside: a form is posted to the mailbox route,
 * waiting jobs are run, and the result is read back through GraphQL. They share one test server,
 * and each test creates its own households on it. Addresses are added and verified through the
 * API, with the codes taken from the last mail the server sent, so the moment at which a code is
 * read matters. Together they pin down whose mail is accepted, how long a code is good for, and
 * what becomes of an address when its member leaves.
 */
import type { Services } from '../frame/context.ts';
import { MINUTE_MS } from '../frame/dates.ts';
import { readSettings } from '../settings.ts';
import type { Client } from '../testing/client.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { forwardingForm } from './forwarding.ts';

const server = setUpTestServer();

const MAIL = `Greenleaf Market
Whole Milk        2 @ 3.50     7.00
Dish Soap                      3.00
Subtotal                      10.00
Tax                            0.80
Total                        $10.80`;

/**
 * Posts the form as a browser would, with an empty picture where none was chosen. The jobs are run
 * before it returns, so a receipt that was accepted can be listed at once.
 */
async function forward(sender: string, text = MAIL) {
  const form = new FormData();
  form.append('sender', sender);
  form.append('text', text);
  form.append('picture', new Blob([]), '');
  const answer = await fetch(`${server.url()}/mailbox/receipts`, { method: 'POST', body: form });
  await server.runJobs();
  return [answer.status, await answer.text()] as const;
}

async function listReceipts(client: Client) {
  const { retailSyncsWithTotal } = await client.graphql<{ retailSyncsWithTotal: { results: unknown[] } }>(
    '{ retailSyncsWithTotal { results { vendor status attachments { id } orders { grandTotal } } } }',
  );
  return retailSyncsWithTotal.results;
}

interface Payload {
  trustedReceiptSender: { id: string; isVerified: boolean } | null;
  errors: { message: string } | null;
}

async function add(client: Client, email: string) {
  const answer = await client.graphql<Record<string, Payload>>('Common_CreateTrustedReceiptSender', { email });
  return answer.createTrustedReceiptSender;
}

/**
 * The default code can't be right, as real ones have six digits. An error and a missing sender
 * both come back as false, so a caller learns only that the address isn't verified.
 */
async function verify(client: Client, sender: Payload | undefined, code = 'none') {
  const answer = await client.graphql<Record<string, Payload>>('Common_VerifyTrustedReceiptSender', {
    trustedReceiptSenderId: sender?.trustedReceiptSender?.id,
    code,
  });
  return answer.verifyTrustedReceiptSender?.trustedReceiptSender?.isVerified ?? false;
}

const codeFor = (email: string) => server.lastMail(email)?.code ?? '';

test('the mailbox page takes a forwarded receipt from a member and from a verified address only', async () => {
  const page = await (await fetch(`${server.url()}/mailbox`)).text();
  expect(page).toContain('Forward a receipt');
  const home = await server.createHousehold();
  // The total is the one printed in MAIL: 7.00 + 3.00 + 0.80 = 10.80. There are no attachments
  // because the empty picture is dropped.
  const read = { vendor: 'email_import', status: 'pending_matches', attachments: [], orders: [{ grandTotal: 10.8 }] };
  // Capitals in the sender make no difference. A member's own address needs no verification.
  expect(await forward(home.email.toUpperCase())).toEqual([200, expect.stringContaining('Receipt forwarded')]);
  expect(await listReceipts(home)).toEqual([read]);

  const sender = await add(home, 'Shop.Mails@Example.com');
  // Adding an address isn't enough: until its code is entered, mail from it is refused.
  expect((await forward('shop.mails@example.com'))[0]).toBe(400);
  expect(await verify(home, sender, codeFor('Shop.Mails@Example.com'))).toBe(true);
  expect((await forward('shop.mails@example.com'))[0]).toBe(200);
  // Blank text beside an empty picture leaves nothing to read. The list below still holds two
  // receipts, so the refusal stored none.
  expect((await forward('shop.mails@example.com', ' '))[0]).toBe(400);
  expect(await listReceipts(home)).toEqual([read, read]);
});

test('the form names an address only where its mail arrives, and else says that none does', () => {
  // The cast holds because the form reads nothing but the settings.
  const describe = (address?: string) =>
    forwardingForm({ settings: readSettings({ QUORVAN_RECEIPT_ADDRESS: address }, '/') } as Services).text;
  expect(describe()).toContain('receives no mail');
  expect(describe()).not.toContain('receipts@');
  expect(describe('receipts@home.example')).toContain('mailed to receipts@home.example');
  expect(describe('receipts@home.example')).not.toContain('receives no mail');
});

test('a code has six digits and lasts for ten minutes and five tries', async () => {
  const home = await server.createHousehold();
  const email = 'robin@example.com';
  const sender = await add(home, email);
  expect(codeFor(email)).toMatch(/^\d{6}$/);
  // Five wrong tries use the code up, so even the right one fails on the sixth.
  for (let tries = 0; tries < 5; tries++) expect(await verify(home, sender)).toBe(false);
  expect(await verify(home, sender, codeFor(email))).toBe(false);

  const resend = () =>
    home.graphql('Common_ResendTrustedReceiptSenderVerification', {
      trustedReceiptSenderId: sender?.trustedReceiptSender?.id,
    });
  await resend();
  // At exactly ten minutes the code is already too old.
  home.advanceClock(10 * MINUTE_MS);
  expect(await verify(home, sender, codeFor(email))).toBe(false);
  await resend();
  // A resent code starts afresh: neither the five failures nor the expiry before it count any
  // more.
  expect(await verify(home, sender, codeFor(email))).toBe(true);
});

test('an address serves one household', async () => {
  const [home, neighbours] = [await server.createHousehold(), await server.createHousehold()];
  const email = 'shared@example.com';
  const [ours, theirs] = [await add(home, email), await add(neighbours, email)];
  // This has to be read before the resend below, as codeFor only sees the last mail to an address,
  // and both households' codes go to the same one.
  const theirCode = codeFor(email);
  await home.graphql('Common_ResendTrustedReceiptSenderVerification', {
    trustedReceiptSenderId: ours?.trustedReceiptSender?.id,
  });
  expect(await verify(home, ours, codeFor(email))).toBe(true);
  // The neighbours' code was never used, but the address now belongs to the first household.
  expect(await verify(neighbours, theirs, theirCode)).toBe(false);
  // Spaces and capitals don't make it another address. Members' own addresses count as taken too.
  expect((await add(home, ' Shared@example.com '))?.errors?.message).toMatch(/already associated/);
  expect((await add(home, home.email))?.errors?.message).toMatch(/already associated/);
  // The address of another household's member can't be won over, even with whatever code was
  // mailed to it.
  expect(await verify(home, await add(home, neighbours.email), codeFor(neighbours.email))).toBe(false);
});

test('an address goes with the member who has added it, and can serve their next household', async () => {
  const [home, next] = [await server.createHousehold(), await server.createHousehold()];
  const robin = await joinHousehold(server, home, 'robin@example.com');
  await joinHousehold(server, home, 'kim@example.com');
  const email = 'robin.works@example.com';
  await verify(robin, await add(robin, email), codeFor(email));
  await robin.graphql('mutation ($id: ID!) { deleteUserFromHousehold(input: { userId: $id }) { deleted } }', {
    id: robin.id,
  });
  // Removing the member stops the address at once, and those who stay are told by mail.
  expect((await forward(email))[0]).toBe(400);
  expect(server.lastMail('kim@example.com')?.text).toContain(`Receipts from ${email} no longer come in.`);
  expect(await verify(next, await add(next, email), codeFor(email))).toBe(true);
});

/*
 * Follows invitations from the owner's GraphQL request to the page behind the mailed link, and
 * checks statuses, page texts and the household that results. The tests read the link from the
 * last mail that the test server holds for an address, and `join` posts the form to it and hands
 * back only the status. Where a case can't be reached by ordinary requests, such as an invited
 * address that gets an account later, the test writes the address into the database.
 */
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

describe('an invitation', () => {
  const join = async (link = '', password = 'tide-pool-42') =>
    (await fetch(link, { method: 'POST', body: new URLSearchParams({ name: 'Robin Lee', password }) })).status;

  test('lets one person join, by its newest link', async () => {
    const home = await server.createHousehold();
    const email = 'robin@example.com';
    const invite = async () => {
      await home.graphql('Mobile_InvitePartner', {
        input: { email: 'Robin@example.com', relationshipToOwner: 'partner' },
      });
      return server.lastMail(email)?.link;
    };
    // The awaits run from left to right, so the second invitation revokes the first, and only
    // `link` is still open.
    const [older, link] = [await invite(), await invite()];
    expect(await (await fetch(link ?? '')).text()).toContain(home.email);
    // The weak password comes before the good one to show that a 400 leaves the invitation open
    // for another try.
    expect([await join(older), await join(link, 'weak'), await join(link)]).toEqual([410, 400, 200]);
    // The answer may have been lost.
    expect([await join(link), await join(link, 'another-one-2'), await join(link)]).toEqual([200, 410, 410]);

    expect(await home.graphql('{ myHousehold { users { email householdRole } } householdInvites { id } }')).toEqual({
      myHousehold: {
        users: [
          { email: home.email, householdRole: 'owner' },
          { email, householdRole: 'member' },
        ],
      },
      householdInvites: [],
    });
  });

  test("ends with its sender's old password", async () => {
    const home = await server.createHousehold();
    await home.graphql('Mobile_InvitePartner', { input: { email: 'kim@example.com' } });
    const change = { current_password: home.password, new_password: 'another-one-2' };
    await home.rest('POST', '/auth/password/change/', change);
    // The link is unused and well within its seven days, so this 410 can only come from the
    // password change.
    expect(await join(server.lastMail('kim@example.com')?.link)).toBe(410);
  });

  test('has an error code only for an address with an account, and says what helps', async () => {
    const [home, other] = [await server.createHousehold(), await server.createHousehold()];
    // One row for each way that `invite` refuses an address: an account in another household, an
    // account in this one, and no valid address, which has a message but no code.
    for (const [email, code, message] of [
      [other.email, 'ACCOUNT_ALREADY_EXISTS', 'leave or delete their household first'],
      [home.email, 'ACCOUNT_ALREADY_EXISTS', 'already a member'],
      ['no address', null, 'valid email'],
    ]) {
      expect(await home.graphql('Mobile_InvitePartner', { input: { email } })).toMatchObject({
        inviteUserToHousehold: {
          invite: null,
          errors: { code, fieldErrors: [{ messages: [expect.stringContaining(message ?? '')] }] },
        },
      });
    }
  });

  test('stands for a mailed code at the first sign-in, and at no other', async () => {
    const home = await server.createHousehold();
    const username = 'lee@example.com';
    await home.graphql('Mobile_InvitePartner', { input: { email: username } });
    await join(server.lastMail(username)?.link);
    const logIn = async () =>
      (await server.newDevice().rest('POST', '/auth/login/', { username, password: 'tide-pool-42' })).status;
    // Both log-ins come from new devices. The first uses up the credit that `join` left by
    // `openedMailedLinks`, so the second is stopped.
    expect([await logIn(), await logIn()]).toEqual([200, 403]);
  });

  test('tells somebody with a household of their own how to join, and lets them once it is deleted', async () => {
    const home = await server.createHousehold();
    const email = 'early.bird@example.com';
    await home.graphql('Mobile_InvitePartner', { input: { email } });
    const link = server.lastMail(email)?.link ?? '';
    const other = await server.createHousehold();
    // The account takes the address only after the invitation went out, because `invite` refuses
    // an address that has an account.
    await server
      .services()
      .database.updateTable('user')
      .set({ email })
      .where('id', '=', other.user.id ?? '')
      .execute();
    expect(await (await fetch(link)).text()).toContain('You already have an account');
    await other.graphql('mutation ($id: String) { deleteHousehold(input: { householdId: $id }) { deleted } }', {
      id: other.householdId,
    });
    expect(await join(link)).toBe(200);
    // The address has an account again by now, but `findInvitation` looks at `usedAt` before it
    // looks for one.
    expect(await (await fetch(link)).text()).toContain('already used');
  });

  test('asks nobody to delete a household that others live in', async () => {
    const [home, other] = [await server.createHousehold(), await server.createHousehold()];
    const email = 'two.homes@example.com';
    await home.graphql('Mobile_InvitePartner', { input: { email } });
    const link = server.lastMail(email)?.link ?? '';
    // With a second member the other household counts two, which turns the advice from deleting it
    // to leaving it.
    const member = await joinHousehold(server, other, 'first.address@example.com');
    const open = async () => (await fetch(link)).text();
    const { database } = server.services();
    await database
      .updateTable('user')
      .set({ email })
      .where('id', '=', member.id ?? '')
      .execute();
    expect(await open()).toContain('leave that household');

    // The address is given back before the owner of the inviting household takes it, so two
    // accounts never hold it at once.
    await database.updateTable('user').set({ email: 'first.address@example.com' }).where('email', '=', email).execute();
    await database.updateTable('user').set({ email }).where('email', '=', home.email).execute();
    expect(await open()).toContain('already a member');
  });

  test("shows a member's name in the mailbox as text, never as markup", async () => {
    const home = await server.createHousehold();
    await home.graphql('Common_UpdateMe', { input: { displayName: '<img src=x>' } });
    await home.graphql('Mobile_InvitePartner', { input: { email: 'reader@example.com' } });
    const mailbox = await (await fetch(`${server.url()}/mailbox?to=reader@example.com`)).text();
    expect(mailbox).toContain('&lt;img src=x&gt; invited you');
    // The name stands in the mail's subject and in its text, so the whole page is searched for a
    // raw tag.
    expect(mailbox).not.toContain('<img');
  });
});

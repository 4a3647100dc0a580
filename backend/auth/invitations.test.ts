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
    const [older, link] = [await invite(), await invite()];
    expect(await (await fetch(link ?? '')).text()).toContain(home.email);
    expect([await join(older), await join(link, 'weak'), await join(link), await join(link)]).toEqual([
      410, 400, 200, 410,
    ]);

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
    expect(await join(server.lastMail('kim@example.com')?.link)).toBe(410);
  });

  test('has an error code only for an address with an account', async () => {
    const [home, other] = [await server.createHousehold(), await server.createHousehold()];
    for (const [email, code] of [
      [other.email, 'ACCOUNT_ALREADY_EXISTS'],
      ['no address', null],
    ]) {
      expect(await home.graphql('Mobile_InvitePartner', { input: { email } })).toMatchObject({
        inviteUserToHousehold: { invite: null, errors: { code } },
      });
    }
  });

  test("shows a member's name in the mailbox as text, never as markup", async () => {
    const home = await server.createHousehold();
    await home.graphql('Common_UpdateMe', { input: { displayName: '<img src=x>' } });
    await home.graphql('Mobile_InvitePartner', { input: { email: 'reader@example.com' } });
    const mailbox = await (await fetch(`${server.url()}/mailbox?to=reader@example.com`)).text();
    expect(mailbox).toContain('&lt;img src=x&gt; invited you');
    expect(mailbox).not.toContain('<img');
  });
});

/*
 * Runs the household's features against a test server: stored operations, preferences, profiles,
 * pictures and the subscription that tells devices of changes. Most tests make a second household
 * or member, to show where a change must not be seen. The subscription tests collect messages in
 * `heard` and wait in loops until enough have come, so a missing message shows as a test that
 * doesn't end rather than as a failed comparison.
 */
import { DAY_MS } from '../frame/dates.ts';
import { listen, listenWith } from '../testing/assistant.ts';
import type { Client } from '../testing/client.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { uploadFile } from '../testing/uploadFile.ts';

const server = setUpTestServer();

test.each([
  'Common_GetMe',
  'Common_GetMyHousehold',
  'Common_GetHouseholdMembers',
  'Common_GetHouseholdPreferences',
  'Common_UserProfileFlags',
  'Common_LegacyGoalsMigrationQuery',
  'GetCanRequestReview',
])("the app's %s is answered in full", async (operation) => {
  const home = await server.createHousehold();
  // `expect.anything()` takes any data but null and undefined, and `toEqual` also fails on a
  // further defined key beside these two.
  expect(await home.send(operation)).toEqual({ status: 200, data: expect.anything() });
});

test('a preference changes alone, and for one household', async () => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  await home.graphql('Common_UpdateHouseholdPreferences', { input: { newTransactionsNeedReview: true } });
  // The second update names only the other preference, so the first must survive the merge. Both
  // values differ from their defaults, which the other household still shows below.
  await home.graphql('Common_UpdateHouseholdPreferences', { input: { uncategorizedTransactionsNeedReview: false } });

  const query = '{ householdPreferences { all: newTransactionsNeedReview some: uncategorizedTransactionsNeedReview } }';
  expect(await home.graphql(query)).toEqual({ householdPreferences: { all: true, some: false } });
  expect(await other.graphql(query)).toEqual({ householdPreferences: { all: false, some: true } });
});

test('owners are told apart once there are two members', async () => {
  const home = await server.createHousehold();
  const read = async () =>
    (await home.graphql('{ householdPreferences { isOn: collaborationToolsEnabled } }')).householdPreferences?.isOn;
  // Read before the second member joins, as the answer depends on the number of members at that
  // moment.
  const alone = await read();
  await joinHousehold(server, home, 'second.member@example.com');
  expect([alone, await read()]).toEqual([false, true]);
});

test('the profile is one record wherever it appears: absent keeps a flag, null clears it', async () => {
  const home = await server.createHousehold();
  const set = (updateProfileInput: object) => home.graphql('Common_UpdateUserProfileFlags', { updateProfileInput });
  // The first time carries an offset: 08:00 at -05:00 is 13:00 in UTC, which is how it is expected
  // back below.
  await set({ hasDismissedWhatsNewAt: '2026-03-01T08:00:00-05:00', finishedOwnershipSetupAt: '2026-03-01T08:00:00Z' });
  await set({ finishedOwnershipSetupAt: null });

  const fields = '{ id hasDismissedWhatsNewAt finishedOwnershipSetupAt }';
  const profile = {
    id: home.user.id,
    hasDismissedWhatsNewAt: '2026-03-01T13:00:00.000Z',
    finishedOwnershipSetupAt: null,
  };
  // The same fields are asked for by two paths, and both must give the same record under the
  // member's id.
  expect(await home.graphql(`{ userProfile ${fields} me { profile ${fields} } }`)).toEqual({
    userProfile: profile,
    me: { profile },
  });
});

// Each value breaks one rule: a name of blanks only, an unknown zone, a colour that isn't one, and
// birthdays on either side of the allowed range.
test.each([
  ['name', '   '],
  ['timezone', 'Mars/Olympus'],
  ['avatarColor', 'url(evil)'],
  ['birthday', '2999-01-01'],
  ['birthday', '1919-12-31'],
])('the %s "%s" is refused under its field', async (field, value) => {
  const home = await server.createHousehold();
  expect(await home.graphql('Common_UpdateMe', { input: { [field]: value } })).toMatchObject({
    updateMe: { user: null, errors: { fieldErrors: [{ field }] } },
  });
});

test("a household's day is that of its member's time zone", async () => {
  const home = await server.createHousehold();
  await home.rest('PATCH', '/users/me/', { timezone: 'Pacific/Auckland' });
  // In Auckland it is already 01:00 on 1 July, in UTC still 30 June. A birthday has to be before
  // today, so 30 June would be refused if the day were taken from UTC.
  home.setClock('2030-06-30T13:00:00Z');
  expect(await home.graphql('Common_UpdateMe', { input: { birthday: '2030-06-30' } })).toMatchObject({
    updateMe: { errors: null },
  });
});

test("a member's picture is seen by the whole household, and its file goes with it", async () => {
  const [home, stranger] = [await server.createHousehold(), await server.createHousehold()];
  const upload = async () => (await uploadFile(server.url(), home)).body;
  // Both files are uploaded up front and neither is anybody's picture yet, so the steps below can
  // tell a file that is kept from one that is deleted.
  const [first, second] = [await upload(), await upload()];
  const set = (client: typeof home, { public_id }: typeof first) =>
    client.graphql('Common_SetUserProfilePicture', {
      input: { filename: 'me', extension: 'png', cloudinaryPublicId: public_id },
    });
  // Gives the picture the household sees, then whether each of the two files can still be fetched.
  const pictures = async () => [
    await home.graphql('{ myHousehold { users { profilePictureUrl } } }'),
    (await fetch(first.secure_url)).status,
    (await fetch(second.secure_url)).status,
  ];
  const seen = (profilePictureUrl: string | null) => ({ myHousehold: { users: [{ profilePictureUrl }] } });

  // The upload came from `home`, so another household can't make it its own, and the file must
  // still be there for the next step.
  expect(await set(stranger, first)).toMatchObject({ setUserProfilePicture: { profilePicture: null } });
  await set(home, first);
  expect(await pictures()).toEqual([seen(first.secure_url), 200, 200]);
  await set(home, second);
  // Replacing the picture deletes the first file; the second is now in use and stays.
  expect(await pictures()).toEqual([seen(second.secure_url), 404, 200]);

  const remove = (id: string) => home.graphql('Mobile_DeleteUserProfilePicture', { id });
  // The first picture is no longer the current one, so its id is refused, and the second must not
  // be removed in its place.
  expect(await remove(first.public_id)).toMatchObject({
    deleteUserProfilePicture: { deleted: false, errors: expect.anything() },
  });
  expect(await remove(second.public_id)).toMatchObject({ deleteUserProfilePicture: { deleted: true } });
  expect(await pictures()).toEqual([seen(null), 404, 404]);
});

const CHANGES = 'subscription { onHouseholdChanged { topics } }';
const toldOf = (...topics: string[]) => ({ data: { onHouseholdChanged: { topics } } });
const addTag = (member: Client, name: string) =>
  member.graphql(
    'mutation ($name: String!) { createTransactionTag(input: { name: $name, color: "#2c73ba" }) { tag { id } } }',
    { name },
  );

test('a change is told to the household’s other devices, once it is done, and to nobody else', async () => {
  const home = await server.createHousehold();
  const partner = await joinHousehold(server, home, 'robin-lee@example.com');
  const stranger = await server.createHousehold();
  // All three listen before anything changes, so what they hear can only come from the tag added
  // below.
  const [own, theirs, foreign] = await Promise.all(
    [home.user.token, partner.token, stranger.user.token].map((token) => listen(server.url(), token, CHANGES)),
  );
  await addTag(home, 'Trip');
  // `setImmediate` lets the event loop run between looks, or the message could never arrive.
  while (theirs?.heard.length === 0) await new Promise(setImmediate);
  expect(theirs?.heard).toEqual([toldOf('tags', 'transactions')]);
  // The device that made the change gets a message too, but with null in place of the topics.
  expect(own?.heard).toEqual([{ data: { onHouseholdChanged: null } }]);
  expect(foreign?.heard).toEqual([]);
});

test('a device that begins to listen is told what others have changed since it read', async () => {
  const home = await server.createHousehold();
  const partner = await joinHousehold(server, home, 'robin-park@example.com');
  // The server's own reading of the time at which it answered a query, taken from the answer's
  // extensions. It is what a device later hands back as `heardUntil`.
  async function readMoment() {
    type Answer = { extensions: { readAt: number } };
    return (await partner.rest<Answer>('POST', '/graphql', { query: '{ hasAccounts }' })).body.extensions.readAt;
  }
  const before = await readMoment();
  await addTag(home, 'Trip');
  await addTag(home, 'Kayak');
  await home.graphql('mutation { updateMyHousehold(input: { city: "Salem" }) { household { id } } }');
  const after = await readMoment();
  // Made by the partner, whose token the listening devices use. That is why the device that heard
  // until `after` has missed nothing.
  await addTag(partner, 'Picnic');

  const nobodyKnows = { data: { onHouseholdChanged: { topics: null } } };
  // Two tags and a new city make one message in which each topic stands once. A moment a day off
  // in either direction gives null topics, so the device learns that it may have missed something
  // but not what.
  const cases: [heardUntil: number, missed: unknown[]][] = [
    [before, [toldOf('tags', 'transactions', 'household')]],
    [after, []],
    // These were told by a server that has ended, the second before the clock was set back.
    [before - DAY_MS, [nobodyKnows]],
    [after + DAY_MS, [nobodyKnows]],
  ];
  const devices = await Promise.all(
    cases.map(([heardUntil]) => listenWith(server.url(), { token: partner.token, heardUntil }, CHANGES)),
  );
  // Three of the four devices have a message waiting: the one from `before` and the two a day off.
  // The tag added next brings one to each of the four, which makes seven.
  while (devices.flatMap(({ heard }) => heard).length < 3) await new Promise(setImmediate);
  await addTag(home, 'Canoe');
  while (devices.flatMap(({ heard }) => heard).length < 7) await new Promise(setImmediate);
  expect(devices.map(({ heard }) => heard)).toEqual(
    cases.map(([, missed]) => [...missed, toldOf('tags', 'transactions')]),
  );
});

test('support hears of the household of the member who lets it in, and of no other', async () => {
  const [target, support] = [await server.createHousehold(), await server.createHousehold()];
  // Support staff are recognised by their email in the settings, so this must come before the
  // first connection.
  server.services().settings.supportStaff.push(support.email);
  const letIn = (isEnabled: boolean) => target.graphql('Mobile_ToggleSupportAccountAccess', { isEnabled });
  // The token is that of support, while the household listened to is that of the target user.
  const connect = () => listenWith(server.url(), { token: support.user.token, actAsUserId: target.user.id }, CHANGES);

  await letIn(true);
  const { heard } = await connect();
  // Support's own household changes first. If that were passed on, `heard` would hold a message
  // too many.
  await addTag(support, 'Own');
  await addTag(target, 'Trip');
  while (heard.length === 0) await new Promise(setImmediate);
  expect(heard).toEqual([toldOf('tags', 'transactions')]);
  await letIn(false);
  // There is no waiting here: the connection is refused, and `heard` already holds the number 4403
  // instead of topics when `connect` is done.
  expect((await connect()).heard).toEqual([4403]);
});

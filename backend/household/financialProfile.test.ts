/*
 * Checks through the API who may write a financial profile, that successive updates add up, and
 * which values are refused. Each test makes a household of its own, so none depends on what
 * another has stored.
 */
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const UPDATE = `mutation ($input: UpdateUserFinancialProfileInput!) {
  updateUserFinancialProfile(input: $input) {
    financialProfile { userId birthday grossAnnualIncome numberOfDependents }
    errors { message fieldErrors { field } }
  }
}`;

test("the owner fills in any profile, a member only their own, and its birthday is the member's one", async () => {
  const home = await server.createHousehold();
  const robin = await joinHousehold(server, home, 'robin.park@example.com');
  const [own, theirs] = [{ userId: robin.id }, { userId: home.user.id }];

  // The owner writes for Robin here. The income of 0 has to come back as 0 below, not as null, and
  // has to outlast an update that doesn't mention it.
  await home.graphql(UPDATE, { input: { ...own, grossAnnualIncome: 0, birthday: '1990-02-28' } });
  expect(await robin.graphql(UPDATE, { input: { ...own, numberOfDependents: 2 } })).toMatchObject({
    updateUserFinancialProfile: {
      financialProfile: { ...own, birthday: '1990-02-28', grossAnnualIncome: 0, numberOfDependents: 2 },
    },
  });
  // The birthday was set through the financial profile, yet `me` shows it too, since both read the
  // same column.
  expect(await robin.graphql('{ me { birthday } }')).toEqual({ me: { birthday: '1990-02-28' } });
  expect(await robin.graphql(UPDATE, { input: { ...theirs, grossAnnualIncome: 1 } })).toMatchObject({
    updateUserFinancialProfile: { financialProfile: null, errors: { message: expect.any(String) } },
  });
});

// Without a `userId` the update is for the caller's own profile. An income of -1 is just below the
// lowest allowed value, 0.
test.each([
  ['birthday', '1919-12-31'],
  ['birthday', '2999-01-01'],
  ['grossAnnualIncome', -1],
])('the %s %s is refused under its field', async (field, value) => {
  const home = await server.createHousehold();
  expect(await home.graphql(UPDATE, { input: { [field]: value } })).toMatchObject({
    updateUserFinancialProfile: { errors: { fieldErrors: [{ field }] } },
  });
});

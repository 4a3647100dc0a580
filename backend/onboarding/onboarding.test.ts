/*
 * Runs the survey's mutations against a test server, each test with a household of its own. The
 * first test checks that a choice is replaced as a whole and survives a refused one, the second
 * that the end of the survey reaches the REST user record.
 */
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const CHOOSE = `mutation ($input: [SetUserOnboardingFinancialGoalInput!]!) {
  setUserOnboardingFinancialGoals(input: $input) { userOnboardingFinancialGoals { id } }
}`;

test('a new choice of priorities replaces the old one, and a refused one keeps it', async () => {
  const home = await server.createHousehold();
  type Goals = { goals: { id: string }[] };
  const { goals } = await home.graphql<Goals>('{ goals: onboardingFinancialGoals { id } }');
  await home.graphql(CHOOSE, { input: [{ onboardingFinancialGoal: goals[0]?.id }] });
  await home.graphql(CHOOSE, { input: [{ onboardingFinancialGoal: goals.at(-1)?.id, otherText: 'A boat' }] });
  // No goal has the id 1, so the call fails before anything is deleted, and the boat chosen above
  // must still be there.
  await expect(home.graphql(CHOOSE, { input: [{ onboardingFinancialGoal: '1' }] })).rejects.toThrow('not be found');

  expect(
    await home.graphql('{ chosen: userOnboardingFinancialGoals { otherText onboardingFinancialGoal { name } } }'),
  ).toEqual({
    chosen: [{ otherText: 'A boat', onboardingFinancialGoal: { name: 'Other' } }],
  });
});

test('the last steps of the survey show in the user record', async () => {
  const home = await server.createHousehold();
  // Starts from false, so that the true expected at the end has to come from the mutation.
  await home.scope.db.updateTable('household').set({ hasCompletedOnboarding: false }).execute();
  await home.graphql('Common_UpdateUserProfile', {
    updateProfileInput: { collaboratesOnFinancesDetailed: 'yes_with_partner' },
    updateMeInput: { name: 'Robin Lee' },
    updateMyHouseholdInput: { country: '' },
  });
  await home.graphql(
    'mutation { updateHouseholdProfile(input: { hasCompletedOnboarding: true }) { errors { message } } }',
  );
  expect((await home.rest('GET', '/users/me/')).body).toMatchObject({
    name: 'Robin Lee',
    has_completed_onboarding: true,
  });
});

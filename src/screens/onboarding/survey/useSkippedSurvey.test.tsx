/*
 * Runs the hook that resumes an unfinished survey against a test app with a prepared user, route
 * and set of answers. What it does is read from the outside: the screens opened, the requests sent
 * and the store. Cases in which nothing should open first wait for a request, or check that the
 * query was never sent.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { emit } from '@/navigation/layer/events';
import { answer, createTestApp } from '@test/renderWithApp';
import { GET_SURVEY_ANSWERS_QUERY, SET_ONBOARDING_COMPLETED_MUTATION } from './documents';
import { useSkippedSurvey } from './useSkippedSurvey';

/**
 * Both fields are needed for the survey to be due; the last table changes one at a time.
 */
const owner = { household_role: 'owner', has_completed_onboarding: false } as const;

/**
 * The defaults describe someone who has answered nothing and stands on the dashboard.
 */
async function start(
  user: object,
  [priorities = 0, channels = [], collaborates]: [number?, string[]?, string?],
  { name = '', topRouteName = 'Dashboard' } = {},
) {
  // The empty default name is why the opened screens expect `skipVerification: false`; the hook
  // derives that flag from whether a name exists.
  const me = {
    name,
    profile: { collaboratesOnFinancesDetailed: collaborates ?? null, userReportedAttributionChannels: channels },
  };
  // The hook looks only at how many goals there are, so bare ids will do.
  const userOnboardingFinancialGoals = Array.from({ length: priorities }, (_, index) => ({ id: String(index) }));
  const app = await createTestApp({
    state: { user, navigation: { topRouteName } },
    answers: [answer(GET_SURVEY_ANSWERS_QUERY, { userOnboardingFinancialGoals, me })],
  });
  await renderHook(useSkippedSurvey, { wrapper: app.wrapper });
  return app;
}

// Each row answers one question more than the row before, which moves the starting screen one
// further.
test.each<[Parameters<typeof start>[1], string]>([
  [[], 'FinancialPrioritiesScreen'],
  [[2], 'OnboardingAttributionScreen'],
  [[2, ['podcast']], 'SignupDemographics'],
])('with the answers %j, the rest is asked from %s on', async (answers, routeName) => {
  const { opened } = await start(owner, answers);
  await waitFor(() => expect(opened).toEqual([{ as: 'modal', routeName, props: { skipVerification: false } }]));
});

test('a screen that a link has opened is left alone', async () => {
  const { opened, requestsOf } = await start(owner, [], { topRouteName: 'CreatePassword' });
  // Without this wait the list of opened screens would be empty simply because no answer had
  // arrived yet.
  await waitFor(() => expect(requestsOf(GET_SURVEY_ANSWERS_QUERY)).toHaveLength(1));
  // Gives callbacks that are still pending a turn before the check.
  await act(() => Promise.resolve());
  expect(opened).toEqual([]);
});

test('closing the survey ends it for good', async () => {
  const { opened, store, requestsOf } = await start(owner, []);
  await waitFor(() => expect(opened).toHaveLength(1));
  // The id has to equal the one the hook gives its modal, as it ignores the dismissal of others.
  await act(() => emit('modalDismissed', { componentId: 'skippedSurvey' }));
  expect(store.getState().user.has_completed_onboarding).toBe(true);
  await waitFor(() => expect(requestsOf(SET_ONBOARDING_COMPLETED_MUTATION)).toHaveLength(1));
});

// All three answers exist, so the hook goes straight to finishing.
test('where only the last mark is missing, it is set without a word', async () => {
  const { opened, requestsOf } = await start(owner, [2, ['podcast'], 'no'], { name: 'Robin' });
  await waitFor(() => expect(requestsOf(SET_ONBOARDING_COMPLETED_MUTATION)).toHaveLength(1));
  expect(opened).toEqual([]);
});

test.each([
  { ...owner, has_completed_onboarding: true },
  { ...owner, household_role: 'member' },
])('nothing is asked of %j', async (user) => {
  const { requestsOf } = await start(user, []);
  // The query is skipped altogether, rather than its answer being ignored.
  expect(requestsOf(GET_SURVEY_ANSWERS_QUERY)).toEqual([]);
});

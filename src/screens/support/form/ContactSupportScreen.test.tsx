/*
 * Tests the contact form from the first choice to the request that leaves the app. Each test fills
 * in the real screen through fillIn, with queries answered from ANSWERS and the REST post replaced
 * by a spy, then submits and looks at the sent fields, the opened screens or the toast. The cases
 * cover a successful ticket, a team that can't see accounts, a change of topic, two kinds of
 * failure and a demo household.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import {
  GetContactSupportFormRecommendedResolutionDocument,
  Mobile_GetLinkedCredentialsDocument,
  Web_GetContactSupportFormDataDocument,
} from '@common/generated/graphql';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { APIError } from '@/lib/errors/errors';
import { api } from '@/lib/rest/api';
import { layer } from '@/navigation/layer/commands';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { ContactSupportScreen } from './ContactSupportScreen';
import { GET_SUPPORT_TEAM } from '../useSupportTeam';

const post = jest.spyOn(api, 'post');
// The reset drops recorded calls as well as earlier behaviour. Without it, a rejection set up by
// one test would make the next one fail, and sentFields would read an old call.
beforeEach(() => post.mockReset().mockResolvedValue(undefined));

/**
 * Turns { general: 'General' } into [{ id: 'general', value: 'general', label: 'General' }].
 */
const toFields = <Value extends string>(labels: Record<Value, string>) =>
  Object.entries<string>(labels).map(([value, label]) => ({ id: value, value: value as Value, label }));

const TOPICS = toFields({ connection_issue: 'Connections', general: 'General' });
/**
 * Keyed by topic. The answer below falls back to an empty list while no topic is chosen.
 */
const REASONS = {
  connection_issue: toFields({ institution_unavailable: 'Not found', connection_not_updating: 'Stuck' }),
  general: toFields({ product_feedback: 'Feedback' }),
};
/**
 * Keyed by reason. "product_feedback" is left out on purpose of the lookup: it finds nothing and
 * so requires no extra field.
 */
const REQUIRED = { institution_unavailable: ['institution_name'], connection_not_updating: ['credential_id'] };

const tellTeam = (canSeeAccounts: boolean) =>
  answer(GET_SUPPORT_TEAM, { contactFormData: { id: '1', notice: 'Nobody reads this.', canSeeAccounts } });

/**
 * The team's answer has to stay first, because one test replaces it by position with slice(1).
 */
const ANSWERS = [
  tellTeam(true),
  answer(Web_GetContactSupportFormDataDocument, ({ topic, reason }) => ({
    contactFormData: {
      id: '1',
      topics: TOPICS,
      impacts: toFields({ minor: 'A nuisance' }),
      reasonsForTopic: REASONS[topic as keyof typeof REASONS] ?? [],
      requiredFieldsForReason: REQUIRED[reason as keyof typeof REQUIRED] ?? [],
    },
  })),
  answer(Mobile_GetLinkedCredentialsDocument, { credentials: [{ id: '7', institution: { name: 'Tidewell' } }] }),
  answer(GetContactSupportFormRecommendedResolutionDocument, {
    recommendedResolutionLinks: { hasResults: false, messages: [], buttons: [], links: [] },
  }),
];

/**
 * A picker is a button that opens a list of radio options. The patterns match only the start of
 * the button's name, so it doesn't matter what follows the label.
 */
async function choose(field: RegExp, option: string) {
  await userEvent.press(await screen.findByRole('button', { name: field }));
  await userEvent.press(await screen.findByRole('radio', { name: option }));
}

/**
 * The order counts: the reason picker appears only after a topic is chosen, and the institution's
 * name only after the reason "Not found". A caller's options are spread last and so replace
 * ANSWERS altogether.
 */
async function fillIn(options: AppOptions = {}) {
  const app = await renderWithApp(<ContactSupportScreen />, { answers: ANSWERS, ...options });
  await choose(/^Topic/, 'Connections');
  await choose(/^Reason/, 'Not found');
  await fireEvent.changeText(await screen.findByLabelText('Institution'), 'Cairn Bank');
  await choose(/^Impact/, 'A nuisance');
  await fireEvent.changeText(screen.getByLabelText('Description'), 'It is not in the list.');
  return app;
}

const submit = () => userEvent.press(screen.getByRole('button', { name: 'Submit issue' }));
/**
 * Reads the first post only. Where a name occurs more than once in the form data, the last value
 * is kept.
 */
const sentFields = () => Object.fromEntries((post.mock.calls[0]?.[1]?.data as FormData).entries());

test('what was filled in is sent, and leads to the success screen', async () => {
  const { opened } = await fillIn();
  await submit();
  await waitFor(() => expect(opened).toMatchObject([{ as: 'push', routeName: 'ContactSupportSuccessScreen' }]));
  expect(post).toHaveBeenCalledWith('/support/create', expect.anything());
  // The names are in snake case and the values are text: the switch, on from the start, arrives as
  // "true" and the empty list of tags as "[]".
  expect(sentFields()).toMatchObject({
    email: 'ada@example.com',
    topic: 'connection_issue',
    reason: 'institution_unavailable',
    institution_name: 'Cairn Bank',
    grant_support_account_access: 'true',
    tags: '[]',
  });
});

test('where nobody could look into the account, the form neither asks for that nor sends it', async () => {
  await fillIn({ answers: [tellTeam(false), ...ANSWERS.slice(1)] });
  expect(screen.queryByText(/look into your account/)).toBeNull();
  await submit();
  await waitFor(() => expect(post).toHaveBeenCalled());
  // The form's own value is still true here, as nobody could switch it off. The screen turns it to
  // false when it builds the ticket.
  expect(sentFields()).toMatchObject({ grant_support_account_access: 'false' });
});

test('a new topic takes back the reason, and a field that has gone is neither needed nor sent', async () => {
  await fillIn();
  // This clears the reason "Not found", so the first submit stops at validation. The name "Cairn
  // Bank" stays in the form's values although its field has gone.
  await choose(/^Topic/, 'General');
  await submit();
  expect(await screen.findByText('This field is required')).toBeOnTheScreen();
  expect(post).not.toHaveBeenCalled();

  await choose(/^Reason/, 'Feedback');
  await submit();
  await waitFor(() => expect(post).toHaveBeenCalled());
  // The new reason requires no institution, so the name typed earlier is left out of the request.
  expect(sentFields()).toMatchObject({ reason: 'product_feedback' });
  expect(sentFields()).not.toHaveProperty('institution_name');
});

// The last column is how many different idempotency keys two submits use. An error without a
// status leaves it open whether the ticket was created, so the second submit repeats the key: 1. A
// refusal with status 400 settles the first attempt, so the second gets a new key: 2.
test.each([
  ['a lost connection', new APIError(), { title: OUTCOME_UNKNOWN_MESSAGE }, 1],
  [
    'a refusal',
    new APIError({ status: 400, data: { detail: 'It is too large.' } }),
    { description: 'It is too large.' },
    2,
  ],
])('%s is told, and the form can be sent again', async (_what, failure, words, keyCount) => {
  const toast = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
  post.mockRejectedValue(failure);
  const { opened } = await fillIn();
  await submit();
  await waitFor(() => expect(toast.mock.lastCall?.[0].component?.passProps).toMatchObject({ props: words }));
  // A failure leaves the member on the form, with what was filled in still there for the second
  // submit.
  expect(opened).toEqual([]);
  post.mockResolvedValue({});
  await submit();
  await waitFor(() => expect(opened).toHaveLength(1));
  // Both submits have been recorded by now, and the set counts equal keys once.
  const keys = post.mock.calls.map(([, options]) => options?.extraHeaders?.['Idempotency-Key']);
  expect(new Set(keys).size).toBe(keyCount);
});

test('a demo household is told that it can send nothing', async () => {
  const toast = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
  await fillIn({ state: { user: { is_demo: true } } });
  await submit();
  await waitFor(() =>
    expect(toast.mock.lastCall?.[0].component?.passProps).toMatchObject({ props: { title: 'Feature disabled' } }),
  );
  // The refusal comes before the form data is even built, so no request may have gone out.
  expect(post).not.toHaveBeenCalled();
});

/*
 * Tests what happens after an institution is searched for: whether pressing it starts a
 * connection, shows its state or asks first, and what is offered when nothing is found or the
 * search fails. The tests start from renderSearch, which lists four institutions that differ in
 * what stands in the way of connecting. Opened routes and sent requests are then compared with
 * what was pressed.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import {
  Common_AllActiveInstitutionNoticesDocument,
  Mobile_CreatePlaidLinkTokenMutationDocument,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { showAlert } from '@/platform/alert';
import { makeInstitution } from '../linking.fixtures';
import { SEARCH_INSTITUTIONS_QUERY } from './documents';
import { GET_ARE_INSTITUTIONS_MADE_UP } from '../select/NoMatchingInstitution';
import { LinkInstitutionSelectScreen } from './LinkInstitutionSelectScreen';

// Jest hoists this above the imports, so the screen gets the mocked showAlert too, and its calls
// can be checked.
jest.mock('@/platform/alert');

/**
 * One institution without obstacles, one closed to new connections, one that has a notice and one
 * that asks a question. "Noted Bank" looks like "Fine Bank" here; the notice below makes the
 * difference.
 */
const INSTITUTIONS = [
  makeInstitution({ id: 'fine', name: 'Fine Bank' }),
  makeInstitution({ id: 'closed', name: 'Closed Bank', newConnectionsDisabled: true }),
  makeInstitution({ id: 'noted', name: 'Noted Bank' }),
  makeInstitution({
    id: 'asking',
    name: 'Asking Bank',
    linkFlowWarnBeforeConnecting: true,
    linkFlowWarningTitle: 'Have your card ready',
  }),
];
// A later feature brings it.
registerRoute(Object.assign(() => null, { routeName: 'InstitutionStatus' }));

/**
 * Tied to its institution by id. The flag makes it one to be shown before connecting.
 */
const NOTICE = { institutionId: 'noted', dataProvider: null, showAsWarnBeforeConnecting: true };

/**
 * The props are spread after the defaults, so a test can turn allowManualAccount off. The search
 * answer depends on the text: "Bank" gives the four institutions, another text none.
 */
const renderSearch = async (props = {}) => {
  const app = await renderWithApp(<LinkInstitutionSelectScreen allowManualAccount initialSearch="Bank" {...props} />, {
    flags: { 'request-new-institution-mobile': 'on' },
    answers: [
      answer(SEARCH_INSTITUTIONS_QUERY, ({ search }) => ({ allInstitutions: search === 'Bank' ? INSTITUTIONS : [] })),
      answer(Common_AllActiveInstitutionNoticesDocument, { activeInstitutionNotices: [NOTICE] }),
    ],
  });
  // Waits for the first results, so that a test can press a row at once.
  await screen.findByText('Fine Bank');
  return app;
};

test('an institution in trouble shows its state before anything is opened', async () => {
  const { opened, requestsOf } = await renderSearch();
  await fireEvent.press(screen.getByText('Closed Bank'));
  await fireEvent.press(screen.getByText('Noted Bank'));
  // Two entries for two presses: one for the closed institution, one for the noted one.
  expect(opened.map(({ routeName }) => routeName)).toEqual(['InstitutionStatus', 'InstitutionStatus']);
  // A link token is the first sign of a connection being started. The press on "Fine Bank" below
  // proves that such a request would have been seen.
  expect(requestsOf(Mobile_CreatePlaidLinkTokenMutationDocument)).toEqual([]);

  await fireEvent.press(screen.getByText('Fine Bank'));
  await waitFor(() => expect(requestsOf(Mobile_CreatePlaidLinkTokenMutationDocument)).toHaveLength(1));
});

test('an institution that warns is opened only after a yes', async () => {
  await renderSearch();
  await fireEvent.press(screen.getByText('Asking Bank'));
  // The fixture sets just a title for the warning, and the alert is expected without a message.
  // The function behind Continue is created by the screen, so it can be matched only by its kind.
  expect(showAlert).toHaveBeenCalledWith('Have your card ready', undefined, [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Continue', onPress: expect.any(Function) as unknown },
  ]);
});

test('without a match, it says that there are no real banks, and a file can be imported or the name asked for', async () => {
  const { opened, setAnswer } = await renderSearch({ allowManualAccount: false });
  // Answered before the text changes, because the note about made-up banks depends on it and
  // belongs to the state without a match.
  setAnswer(answer(GET_ARE_INSTITUTIONS_MADE_UP, { areInstitutionsMadeUp: true }));
  await fireEvent.changeText(screen.getByRole('searchbox'), 'Nowhere');
  await screen.findByText('No institutions matching "Nowhere"');
  // Checked after the empty state has appeared; earlier, the button would be absent in either
  // case. queryByText returns null where getByText would throw.
  expect(screen.queryByText('Add manual account')).toBeNull();
  await screen.findByText(/^This server has only made-up banks/);
  await fireEvent.press(screen.getByText('Import from CSV'));
  // The list of opened routes grows with each press, so at(-1) is the latest one.
  expect(opened.at(-1)).toMatchObject({ as: 'push', routeName: 'ImportDataScreen' });
  await fireEvent.press(screen.getByText('Request new connection'));
  // The searched name and the ban on manual accounts must both travel on to the request screen.
  expect(opened.at(-1)).toMatchObject({
    routeName: 'RequestNewInstitution',
    props: { institutionName: 'Nowhere', allowManualAccount: false },
  });
});

test('a failed search is no proof that there is no such institution', async () => {
  const { setAnswer } = await renderSearch();
  // Replaces the answer that depends on the text, so the next search fails whatever is typed.
  setAnswer(answer(SEARCH_INSTITUTIONS_QUERY, new Error('Down')));
  await fireEvent.changeText(screen.getByRole('searchbox'), 'Fine');
  const retry = await screen.findByText('Try again');
  // Checked once the retry button is there, when the failed search has been drawn.
  expect(screen.queryByText(/^No institutions matching/)).toBeNull();
  // Set before the press, so that the repeated search succeeds, this time with "Fine Bank" alone.
  setAnswer(answer(SEARCH_INSTITUTIONS_QUERY, { allInstitutions: INSTITUTIONS.slice(0, 1) }));
  await fireEvent.press(retry);
  await screen.findByText('Fine Bank');
});

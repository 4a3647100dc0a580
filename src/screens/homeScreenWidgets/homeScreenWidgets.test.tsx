/*
 * Tests the widgets from their stored records up to the screen that edits them. The outer setup
 * empties the stored settings, the reports and the events, and puts a signed-in user in a new
 * store, so each test places the widgets it needs itself. Code under test mostly gets no store
 * handed to it, so creating a store also decides what the next call sees. The native calls that
 * would redraw widgets or delete pictures are mocks, and the tests read from them which widgets
 * were asked to redraw.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AndroidWidgetEventNames, WidgetEventNames } from '@common/constants/analytics';
import { analyticsMessages } from '@/lib/analytics/pipeline';
import { errorReports } from '@/lib/errors/errorService';
import { layer } from '@/navigation/layer/commands';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { matchRoute } from '@/navigation/links/matchRoute';
import { deleteWidgetPictures, requestWidgetUpdate } from '@/platform/homeScreenWidgets';
import { storage } from '@/platform/storage';
import { WidgetConfig } from '@/platform/widgetConfig';
import { BudgetScreenRoute } from '@/screens/budget/routes';
import { CategoryDetailContainerRoute } from '@/screens/categories/routes';
import { DashboardScreenRoute } from '@/screens/dashboard/routes';
import { InvestmentsScreenRoute } from '@/screens/investments/routes';
import { TransactionDetailScreenRoute, TransactionsScreenRoute } from '@/screens/transactions/routes';
import { listenerMiddleware } from '@/state/listeners';
import { logout } from '@/state/user/slice';
import { getWidgetConfig } from '@/state/widgets/selectors';
import { Common_GetJointPlanningDataDocument } from '@common/generated/graphql';
import { hearOfOthers } from '@/lib/graphQl/changes';
import { createTestStore } from '@test/createTestStore';
import { answer, createTestApp, renderWithApp } from '@test/renderWithApp';
import { defineDataWidget } from './dataWidget';
import { fetchAndSaveWidgetConfig } from './fetchAndSaveWidgetConfig';
import { followChanges, keepAndroidWidgetsFresh } from './keepWidgetsFresh';
import { WidgetConfigurationScreenRoute } from './routes';
import type { WidgetChoices } from './types';
import { updateAndroidWidgets } from './updateAndroidWidgets';
import { WidgetConfigurationScreen } from './WidgetConfigurationScreen';
import { AndroidWidgetErrorType } from './widgetErrors';
import type { WidgetName } from './widgetNames';
import { createWidgetConfigDeepLink, createWidgetDeepLink } from './widgetLinks';
import {
  deleteWidgetSettings,
  getAllWidgetSettings,
  getOrCreateWidgetSettings,
  getWidgetSettings,
  updateWidgetSettings,
} from './widgetSettings';

// The rest of the module stays real, since the widgets are built from its components. The redraw
// request has to return a promise, as callers may wait for it.
jest.mock('@/platform/homeScreenWidgets', () => ({
  ...jest.requireActual<object>('@/platform/homeScreenWidgets'),
  requestWidgetUpdate: jest.fn(() => Promise.resolve()),
  deleteWidgetPictures: jest.fn(),
}));
jest.mock('@/platform/widgetConfig', () => ({ WidgetConfig: { getCurrentConfigurations: jest.fn() } }));

const KEY = 'android_widget_settings';
const SIZE = { width: 300, height: 180 };

/**
 * A second call with the same id gives back the existing record, so the choices passed here count
 * only for a new widget.
 */
const place = (widgetId: string, choices: WidgetChoices = { filter: 'mostRecent' }) =>
  getOrCreateWidgetSettings(widgetId, 'Transactions', { ...SIZE, ...choices });

const getReports = () => errorReports.getRecent().map(({ message }) => message);
/**
 * Other events may be sent along the way, and a message may have no name, so only names containing
 * "Widget" are compared.
 */
const getEvents = () => analyticsMessages.getRecent().filter(({ name }) => name?.includes('Widget'));

// Storage, reports and events outlive a single test. Without this, a record or report left by one
// test would change the exact lists that the next one expects.
beforeEach(async () => {
  await storage.removeItem(KEY);
  errorReports.clear();
  analyticsMessages.clear();
  createTestStore({ user: { id: '1', token: 'token' } });
});

describe('the stored settings', () => {
  test('changes of several widgets at once are all kept, and one widget gets one record', async () => {
    // Widget 7 has to exist beforehand, because the update below changes a record and is not meant
    // to create one.
    await place('7');
    // All five start before any has finished. If each read the stored text and wrote back its own
    // copy, the last write would drop the others' changes. Id 3 was never placed, and deleting it
    // must not disturb the rest.
    const [first, again] = await Promise.all([
      place('1'),
      place('1'),
      place('2'),
      updateWidgetSettings('7', 'Transactions', { filter: 'needsReview' }),
      deleteWidgetSettings('3'),
    ]);
    // Both calls for id 1 get an equal record: the second finds what the first made.
    expect(again).toEqual(first);
    expect(await getAllWidgetSettings()).toMatchObject({ 1: first, 2: { ...SIZE }, 7: { filter: 'needsReview' } });
  });

  test('after a failed read nothing is written', async () => {
    await place('1');
    const before = await storage.getItem(KEY);
    // These are functions, not promises, so that each change starts only after its own failing
    // read has been set up.
    for (const change of [
      () => place('2'),
      () => updateWidgetSettings('1', 'Transactions', { filter: 'needsReview' }),
      () => deleteWidgetSettings('1'),
    ]) {
      // Only the next read fails. The comparison after the loop therefore reads the real text
      // again, and three failing reads make the three reports.
      jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('Disk'));
      expect(await change()).toBeFalsy();
    }
    expect(await storage.getItem(KEY)).toBe(before);
    expect(getReports()).toHaveLength(3);
  });

  // The first text is cut off and does not parse. The other two are valid JSON, but an array and
  // null are no map of records by id. A new widget can still be placed afterwards, which replaces
  // the broken text.
  test.each(['{"1":', '[]', 'null'])('%s is reported and counts as empty', async (text) => {
    await storage.setItem(KEY, text);
    expect(await getAllWidgetSettings()).toEqual({});
    expect(getReports()).toEqual([AndroidWidgetErrorType.CONFIG_ERROR]);
    await place('1');
    expect(Object.keys(await getAllWidgetSettings())).toEqual(['1']);
  });

  test('only a new choice is an event, without the record’s own fields', async () => {
    await place('1');
    // The width goes from 300 to 200 while the filter is given again with its old value. The
    // record is written, but the choice is the same, so no event follows.
    await updateWidgetSettings('1', 'Transactions', { width: 200, filter: 'mostRecent' });
    expect(await getWidgetSettings('1', 'Transactions')).toMatchObject({ width: 200 });
    expect(getEvents()).toEqual([]);

    await updateWidgetSettings('1', 'Transactions', { filter: 'needsReview' });
    // An array has to match in length here too, so this also proves that there was exactly one
    // event.
    expect(getEvents()).toMatchObject([
      {
        name: AndroidWidgetEventNames.AndroidWidgetSettingsUpdated,
        properties: { previousWidgetSettings: { filter: 'mostRecent' }, newWidgetSettings: { filter: 'needsReview' } },
      },
    ]);
  });
});

describe('a draw', () => {
  const NOTHING = { line: '' };
  const answerTo = jest.fn<Promise<{ line: string }>, [string | undefined]>();
  // The smallest widget that shows the whole path: the stored category goes to the fetch, the line
  // that comes back is drawn, and "learn" offers the same line as the category to store. A wrongly
  // learned answer would thus show up in the stored choice.
  const widget = defineDataWidget({
    kind: 'Budget',
    names: ['Budget'],
    choice: 'categoryId',
    initialSettings: { categoryId: '' },
    placeholderData: [NOTHING],
    fetchData: ({ categoryId }) => answerTo(categoryId),
    learn: ({ line }) => ({ categoryId: line }),
    draw: ({ data }) => <>{data.line}</>,
    getLink: () => undefined,
  });
  const info = { widgetId: 1, widgetName: 'Budget', screenInfo: {} as never, ...SIZE };
  // The widget draws a fragment, so its props hold just the drawn line as children.
  const draw = async () => (await widget.render(info)).props as object;
  const getChoice = async () => (await getWidgetSettings('1', 'Budget'))?.categoryId;

  // Runs after the outer setup, which has emptied the storage, so each draw starts with "food" as
  // the stored choice.
  beforeEach(() => getOrCreateWidgetSettings('1', 'Budget', { ...SIZE, categoryId: 'food' }));

  test.each([
    ['no answer', () => Promise.resolve(NOTHING)],
    ['a failure', () => Promise.reject(new Error('Broken'))],
  ])('with %s leaves the choice as it is', async (_, reply) => {
    answerTo.mockImplementation(reply);
    // The empty line is drawn, but it must not be learned: that would replace "food" with an empty
    // category.
    expect(await draw()).toEqual({ children: '' });
    expect(await getChoice()).toBe('food');
  });

  test('shows and keeps what was chosen while it waited', async () => {
    // The first fetch asks for "food", and the choice becomes "rent" before its answer arrives.
    // That answer is out of date: drawing it would show the wrong category, and learning it would
    // undo the user's choice.
    answerTo.mockImplementationOnce(async () => {
      await updateWidgetSettings('1', 'Budget', { categoryId: 'rent' });
      return { line: 'food' };
    });
    // Later fetches echo the category they were asked for, so a drawn "rent" proves that the
    // widget asked again with the new choice.
    answerTo.mockImplementation((line = '') => Promise.resolve({ line }));
    expect(await draw()).toEqual({ children: 'rent' });
    expect(await getChoice()).toBe('rent');
  });
});

test('each link reaches its screen', () => {
  // The links are matched against registered routes, so each target has to be registered before
  // the first link is opened.
  registerRoute(BudgetScreenRoute);
  registerRoute(CategoryDetailContainerRoute);
  registerRoute(DashboardScreenRoute);
  registerRoute(InvestmentsScreenRoute);
  registerRoute(TransactionDetailScreenRoute);
  registerRoute(TransactionsScreenRoute);
  registerRoute(WidgetConfigurationScreenRoute);
  // Each link gets a new store, so a link that leads nowhere cannot pass by finding the path of
  // the one before. It then counts as an empty path.
  const open = (url: string) => {
    const { getState } = createTestStore();
    handleDeepLink(url);
    const match = matchRoute(getState().linking.deepLinkToOpen?.path ?? '');
    return [match?.route.routeName, match?.params];
  };
  const targets = ['/dashboard', '/transactions/5', '/transactions?needsReview=true', '/investments', '/budget']
    .map(createWidgetDeepLink)
    .concat(createWidgetDeepLink('/categories/9'), createWidgetConfigDeepLink('42', 'BudgetSmall').url);
  // The ids in the paths arrive as strings, such as "5" and "9". The query of the second
  // transactions link adds no param to the match.
  expect(targets.map(open)).toEqual([
    ['Dashboard', {}],
    ['TransactionDetailScreen', { transactionId: '5' }],
    ['TransactionsScreen', {}],
    ['Investments', {}],
    ['Budget', {}],
    ['CategoryDetailContainer', { categoryId: '9' }],
    ['WidgetConfigurationScreen', { widgetId: '42', widgetName: 'BudgetSmall' }],
  ]);
});

describe('redraws', () => {
  const getRedrawn = () => jest.mocked(requestWidgetUpdate).mock.calls.map(([{ widgetName }]) => widgetName);
  const signedIn = { id: '1', token: 'token' };
  // Forgets the earlier calls but keeps the mock's implementation, so a request still returns a
  // promise.
  beforeEach(() => jest.mocked(requestWidgetUpdate).mockClear());

  test('reach each placed kind once, and only while the app is in use', async () => {
    // Two transactions widgets share one kind and need one request. The budget record has a
    // preview's id, so it asks for none.
    await Promise.all([place('1'), place('2'), getOrCreateWidgetSettings('debug-budget-1', 'Budget', SIZE)]);
    // Only the store is replaced. The records stay in storage, so the app's state is the one
    // difference between the two updates.
    createTestStore({ appState: { appState: 'background' }, user: signedIn });
    await updateAndroidWidgets();
    expect(getRedrawn()).toEqual([]);
    createTestStore({ appState: { appState: 'active' }, user: signedIn });
    await updateAndroidWidgets();
    expect(getRedrawn()).toEqual(['Transactions']);
  });

  // Budget widgets also follow transactions, but transactions widgets do not follow the budget.
  // The expected names are compared in order.
  test.each<[string, WidgetName[]]>([
    ['transactions', ['Budget', 'Transactions']],
    ['budget', ['Budget']],
    ['investments', ['Investments']],
  ])('follow a change of %s by whoever made it: %j', async (topic, expected) => {
    // The name doubles as the id, which gives one placed widget of each kind. A kind that should
    // not follow the topic would then show up in the list.
    for (const name of ['Budget', 'Transactions', 'Investments'] as const) {
      await getOrCreateWidgetSettings(name, name, SIZE);
    }
    // The app has to be active, or the change would ask for no redraw at all.
    createTestStore({ appState: { appState: 'active' }, user: signedIn });
    const stop = followChanges();
    hearOfOthers([topic], 1);
    await waitFor(() => expect(getRedrawn()).toEqual(expected));
    // Ends the subscription, so that it does not react to changes made in later tests.
    stop();
  });

  test('come with a sign-out wherever the app is, and the earlier pictures go', async () => {
    await place('1');
    keepAndroidWidgetsFresh();
    // The listeners run in this middleware; without it the sign-out would reach the reducers and
    // nothing else. In the background an ordinary update asks for nothing, so a redraw here can
    // only come from the sign-out.
    const store = createTestStore({ appState: { appState: 'background' }, user: signedIn }, [listenerMiddleware]);
    store.dispatch(logout());
    await waitFor(() => expect(getRedrawn()).toEqual(['Transactions']));
    expect(deleteWidgetPictures).toHaveBeenCalledTimes(1);
  });
});

test('the iOS widgets that came and went since the last check are reported by kind and size', async () => {
  const small = { kind: 'Budget', family: 'small' };
  const medium = { kind: 'Budget', family: 'medium' };
  const { store } = await createTestApp({ state: { widgets: { widgetConfig: [{ id: '1', ...small }] } } });
  // Neither medium widget was known, and they differ only by id, so together they count as one
  // addition.
  const list = [
    { id: '2', ...medium },
    { id: '3', ...medium },
  ];
  // The first read answers and each later one fails, which is what the second dispatch below
  // meets.
  jest.mocked(WidgetConfig!.getCurrentConfigurations).mockResolvedValueOnce(list).mockRejectedValue(new Error('Gone'));
  await store.dispatch(fetchAndSaveWidgetConfig());
  await store.dispatch(fetchAndSaveWidgetConfig());
  // One addition, with the id of the first medium widget, and one removal. The failed second check
  // adds nothing: read as an empty list, it would have reported the medium size as removed.
  expect(getEvents()).toMatchObject([
    { name: WidgetEventNames.IosWidgetAdded, properties: { name: 'Budget', size: 'medium', id: '2' } },
    { name: WidgetEventNames.IosWidgetRemoved, properties: { name: 'Budget', size: 'small', id: '1' } },
  ]);
  // Both medium widgets are saved, although only one was reported, and the failed check has left
  // them there.
  expect(getWidgetConfig(store.getState())).toEqual(list);
});

describe('the configuration screen', () => {
  // Opens the screen with its query for the budget categories failing. The overlay is replaced by
  // a spy, so a toast is read from the props of the last call instead of from the screen.
  async function open(widgetId: string, widgetName = 'Transactions') {
    const toast = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
    const app = await renderWithApp(<WidgetConfigurationScreen widgetId={widgetId} widgetName={widgetName} />, {
      answers: [answer(Common_GetJointPlanningDataDocument, new Error('Down'))],
    });
    const getToast = () => toast.mock.lastCall?.[0].component?.passProps?.props;
    return { ...app, getToast };
  }
  // Waits for the button, since it is not there until the screen has read the stored settings.
  const save = async () => fireEvent.press(await screen.findByText('Save'));

  // Both widgets have a record. A preview needs no place on the home screen, while the plain id
  // "1" belongs to no widget there, so its user gets the failure text and a report is made.
  test.each([
    ['of a preview is saved', 'debug-1', 'The widget settings have been updated.', []],
    ['that has left the home screen', '1', 'Unable to update widget settings.', [AndroidWidgetErrorType.NOT_FOUND]],
  ])('a widget %s: it tells and closes', async (_, widgetId, description, reports) => {
    // The filter differs from the usual one of this file, so finding "Needs review" proves that
    // the screen starts from the stored choice.
    await place(widgetId, { filter: 'needsReview' });
    const { getToast, close } = await open(widgetId);
    expect(await screen.findByText('Needs review')).toBeOnTheScreen();
    await save();
    await waitFor(() => expect(close).toHaveBeenCalled());
    expect(getToast()).toMatchObject({ description: expect.stringContaining(description) });
    expect(getReports()).toEqual(reports);
  });

  // Id 99 has no record to change. Closing would look like success, so the screen has to stay.
  test('it stays open when nothing was written, as for a widget that was never placed', async () => {
    const { getToast, close } = await open('99');
    await save();
    await waitFor(() => expect(getToast()).toMatchObject({ title: 'Error' }));
    expect(close).not.toHaveBeenCalled();
    expect(getReports()).toContain(AndroidWidgetErrorType.FAILED_TO_UPDATE_SETTINGS);
  });

  test('saving a budget widget whose categories could not be loaded keeps its category', async () => {
    await getOrCreateWidgetSettings('debug-1', 'Budget', { ...SIZE, categoryId: 'food' });
    const { getToast, close } = await open('debug-1', 'Budget');
    // Saving has to wait for the failed load. Pressed earlier, it would not test what is saved
    // when there are no categories to choose from.
    await waitFor(() => expect(getToast()).toMatchObject({ description: expect.stringContaining('Failed to load') }));
    await save();
    await waitFor(() => expect(close).toHaveBeenCalled());
    // Without a list the screen cannot show "food" as a category, but saving must not replace it
    // with an empty one.
    expect(await getWidgetSettings('debug-1', 'Budget')).toMatchObject({ categoryId: 'food' });
  });

  // Names are matched with their case, so "budget" is not "Budget". Each link is refused for one
  // reason, so exactly one report is expected.
  test.each([
    ['', 'Budget', AndroidWidgetErrorType.CONFIG_ERROR],
    ['1', 'budget', AndroidWidgetErrorType.INVALID_NAME],
  ])('a link with the id "%s" and the name "%s" leads nowhere', async (widgetId, widgetName, report) => {
    const { getToast, close } = await open(widgetId, widgetName);
    // No button is pressed: the screen closes by itself.
    expect(close).toHaveBeenCalled();
    expect(getToast()).toMatchObject({ description: 'An error occurred while trying to update the widget.' });
    expect(getReports()).toEqual([report]);
  });
});

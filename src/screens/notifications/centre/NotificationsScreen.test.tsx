/*
 * Covers the notification centre from its data to its presses. Some tests drive useNotifications
 * alone to check paging, others draw the screen and look at the requests, opened routes and links
 * that follow, and the rest call the pure helpers directly. Server answers come from functions
 * where they must depend on the cursor or on what was sent before.
 */
import { setTimeout } from 'node:timers/promises';
import { act, renderHook, screen, userEvent, waitFor } from '@testing-library/react-native';
import { ActivityEventType, Common_CheckActivityMutationDocument } from '@common/generated/graphql';
import { openURL } from '@/lib/links/openURL';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { NetWorthMilestoneScreenRoute } from '@/screens/accounts/routes';
import { answer, createTestApp, never, renderWithApp } from '@test/renderWithApp';
import {
  CLEAR_ALL_ACTIVITIES_MUTATION,
  DISMISS_ACTIVITY_MUTATION,
  GET_NOTIFICATION_CENTER,
  MARK_ACTIVITY_AS_READ_MUTATION,
  MARK_ALL_AS_READ_MUTATION,
} from '../documents';
import { createItem, SAMPLE_ITEMS } from '../notifications.fixtures';
import { followLink } from '@/navigation/links/followLink';
import { splitTitle } from './Notification';
import { NotificationsScreen } from './NotificationsScreen';
import { useNotifications, type NotificationItem } from './useNotifications';
import { assignBands } from './useSteadyBands';

// Replaced by a mock, so no page really opens and the calls can be counted.
jest.mock('@/lib/links/openURL');
registerRoute(NetWorthMilestoneScreenRoute);
// The mock is shared by the whole file, and the link tests compare its full list of calls.
beforeEach(() => jest.mocked(openURL).mockClear());

/**
 * The cursor decides whether there is more: without one the page is the last.
 */
const pageOf = (items: NotificationItem[], endCursor: string | null = null) => ({
  activityEvents: { pageInfo: { hasNextPage: endCursor !== null, endCursor }, edges: items.map((node) => ({ node })) },
});
const centreOf = (...page: Parameters<typeof pageOf>) => answer(GET_NOTIFICATION_CENTER, pageOf(...page));
/**
 * Waits for the button to appear, so it can be used right after drawing, before the list has
 * loaded.
 */
const press = async (name: string | RegExp) => userEvent.press(await screen.findByRole('button', { name }));

test('a page is asked for once at a time, and no longer after the last', async () => {
  const first = createItem({ id: '1' });
  const { wrapper, requestsOf } = await createTestApp({
    answers: [
      answer(GET_NOTIFICATION_CENTER, ({ afterCursor }) => {
        // What is marked shows before the list has loaded again.
        if (requestsOf(MARK_ALL_AS_READ_MUTATION).length > 0) return never();
        // The first request has no cursor and gets item 1; the one with "end-of-first" gets item
        // 2, which is already read.
        return afterCursor ? pageOf([createItem({ id: '2', readAt: '2026-01-01' })]) : pageOf([first], 'end-of-first');
      }),
    ],
  });
  const { result } = await renderHook(() => useNotifications(), { wrapper });
  await waitFor(() => expect(result.current.hasNextPage).toBe(true));
  // Both calls come before either is answered, so they must share one request.
  await act(() => Promise.all([result.current.requestNextPage(), result.current.requestNextPage()]));
  await waitFor(() => expect(result.current).toMatchObject({ notificationsCount: 2, hasNextPage: false }));

  await act(() => result.current.requestNextPage());
  // Still two requests after three calls: one for each page, and none once the last page is in.
  expect(requestsOf(GET_NOTIFICATION_CENTER)).toEqual([{ first: 10 }, { first: 10, afterCursor: 'end-of-first' }]);
  await act(() => result.current.markAllAsRead());
  // The mutation is sent the number of items loaded so far, here 2.
  expect(requestsOf(MARK_ALL_AS_READ_MUTATION)).toEqual([{ first: 2 }]);
  await waitFor(() => expect(result.current.hasUnreadNotifications).toBe(false));
});

test('a page that is asked for during a reload comes after it', async () => {
  const { wrapper, setAnswer } = await createTestApp({ answers: [centreOf([createItem({ id: '1' })], 'end')] });
  const { result } = await renderHook(() => useNotifications(), { wrapper });
  await waitFor(() => expect(result.current.hasNextPage).toBe(true));

  // Holds the reload open until the test lets it finish.
  const reload = Promise.withResolvers<void>();
  setAnswer(
    answer(GET_NOTIFICATION_CENTER, async ({ afterCursor }) => {
      // Answers without waiting. A page asked for too early would therefore arrive before the
      // reload and raise the count to 2.
      if (afterCursor) return pageOf([createItem({ id: '2' })]);
      await reload.promise;
      return pageOf([createItem({ id: '1' })], 'end');
    }),
  );
  await act(async () => {
    // Not awaited, since it can't finish before the promise is resolved below.
    void result.current.refetch();
    // Until it is drawn as loading
    await setTimeout(100);
  });
  await act(() => result.current.requestNextPage());
  // The request for the next page has been made but is held back, so only the first item is there.
  expect(result.current.notificationsCount).toBe(1);
  await act(() => reload.resolve());
  await waitFor(() => expect(result.current.notificationsCount).toBe(2));
});

// The item's action "budget-exceeded/3" must end up as the path "categories/3", and the centre
// closes to make way for it.
test('opening the centre says that its news has been seen; a press reads the item and follows its link', async () => {
  const news = createItem({ id: '7', title: '🚨 Pets is over budget', action: 'budget-exceeded/3' });
  const { store, close, requestsOf } = await renderWithApp(<NotificationsScreen />, { answers: [centreOf([news])] });
  await press(/Pets is over budget/);
  expect(requestsOf(Common_CheckActivityMutationDocument)).toHaveLength(1);
  expect(requestsOf(MARK_ACTIVITY_AS_READ_MUTATION)).toEqual([{ id: '7' }]);
  expect(close).toHaveBeenCalledTimes(1);
  expect(store.getState().linking.deepLinkToOpen?.path).toBe('categories/3');
});

test('what has been read, and what a later page brings, moves nothing that is in view', () => {
  const [news, old] = [createItem({ id: 'news' }), createItem({ id: 'old', readAt: '2026-01-01' })];
  // With nothing held before, reading decides: the unread item goes to New and the read one to
  // Earlier.
  const held = assignBands(new Map(), [news, old]);
  const arrived = createItem({ id: 'arrived' });
  const ofNextPage = createItem({ id: 'next' });
  // The news item is read by now but keeps its band. The two added items differ only in id and
  // place: the one above those held goes to New, the one below them to Earlier.
  const bands = assignBands(held, [arrived, { ...news, readAt: '2026-01-02' }, old, ofNextPage]);
  expect(Object.fromEntries(bands)).toEqual({ arrived: 'New', news: 'New', old: 'Earlier', next: 'Earlier' });
});

// The single loaded item is read, so only the cursor suggests that there may be something unread.
test('marks all as read where only a later page has something new, once', async () => {
  const { requestsOf } = await renderWithApp(<NotificationsScreen />, {
    answers: [
      answer(GET_NOTIFICATION_CENTER, ({ afterCursor }) => {
        // The later page never loads, so the button can't depend on having seen its items.
        if (afterCursor) throw new Error('Not now');
        return pageOf([createItem({ readAt: '2026-01-01' })], 'end');
      }),
    ],
  });
  await press('Mark all as read');
  expect(requestsOf(MARK_ALL_AS_READ_MUTATION)).toHaveLength(1);
  // Disabled afterwards, although the first page still says that another follows.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Mark all as read' })).toBeDisabled());
});

// The press still closes the centre as usual; only the two mutations are left out.
test('in a demo household, which refuses every write, looking around sends none', async () => {
  const { close, requestsOf } = await renderWithApp(<NotificationsScreen />, {
    answers: [centreOf([createItem()])],
    state: { user: { is_demo: true } },
  });
  await press(/Welcome/);
  expect(close).toHaveBeenCalledTimes(1);
  expect(requestsOf(Common_CheckActivityMutationDocument)).toEqual([]);
  expect(requestsOf(MARK_ACTIVITY_AS_READ_MUTATION)).toEqual([]);
});

// Unlike an item with a link, a milestone leaves the centre open beneath it. Its id and event data
// are passed on as props.
test('a milestone opens over the centre, with what the item knows of it', async () => {
  const eventData = { amount: 50_000 };
  const milestone = createItem({ id: '8', eventType: ActivityEventType.NET_WORTH_MILESTONE, eventData });
  const { opened, close } = await renderWithApp(<NotificationsScreen />, { answers: [centreOf([milestone])] });
  await press(/Welcome/);
  expect(opened).toMatchObject([{ routeName: 'NetWorthMilestone', props: { activityId: '8', eventData } }]);
  expect(close).not.toHaveBeenCalled();
});

test('what is dismissed or cleared leaves the list at once, and pinned items outlast the clearing', async () => {
  // The list also loads again after a clearing, and must not bring back what is gone.
  let items = [...SAMPLE_ITEMS, createItem({ id: 'other', title: 'Look here', isPinned: true, actionLabel: 'Look' })];
  // Replaces the list that the query's answer reads, so a reload after a mutation gets what is
  // left.
  const keep = (isKept: (item: NotificationItem) => boolean) => (items = items.filter(isKept));
  const { requestsOf } = await renderWithApp(<NotificationsScreen />, {
    answers: [
      answer(GET_NOTIFICATION_CENTER, () => pageOf(items)),
      answer(DISMISS_ACTIVITY_MUTATION, () => {
        keep(({ id }) => id !== 'other');
        return { dismissActivity: { node: { id: 'other' } } };
      }),
      answer(CLEAR_ALL_ACTIVITIES_MUTATION, () => {
        // Clearing keeps the pinned items, as the screen is expected to do.
        keep(({ isPinned }) => isPinned);
        return { clearAllActivities: { success: true } };
      }),
    ],
  });
  // The second dismiss button belongs to the item added at the end of the samples; the id checked
  // below confirms it.
  const [, lastDismiss] = await screen.findAllByRole('button', { name: /^Dismiss/ });
  await userEvent.press(lastDismiss!);
  await waitFor(() => expect(screen.queryByText('Look here')).toBeNull());
  expect(requestsOf(DISMISS_ACTIVITY_MUTATION)).toEqual([{ id: 'other' }]);

  await press('Clear all');
  // An item that isn't pinned goes with the clearing, while "Action needed" must still be there.
  await waitFor(() => expect(screen.queryByText('Budget set')).toBeNull());
  expect(screen.getByText('Action needed')).toBeOnTheScreen();
});

// The cases without an icon leave it out of the expected parts, which toEqual treats the same as
// undefined.
test.each([
  ['🎉 Great news', false, { icon: '🎉', heading: 'Great news' }],
  ['Reconnect', false, { icon: 'Reconnect', heading: '' }],
  ['Action needed', true, { heading: 'Action needed' }],
  [null, false, { heading: null }],
])('%s, pinned %s, is drawn as %j', (title, isPinned, parts) => {
  expect(splitTitle({ title, isPinned })).toEqual(parts);
});

// A plain path or one with the app's own scheme becomes a deep link, and an https address goes to
// openURL. The last two have other schemes and must do neither.
test.each([
  ['recurring', 'recurring', undefined],
  ['quorvan://accounts', 'accounts', undefined],
  ['https://example.com/help', undefined, 'https://example.com/help'],
  ['tel:911', undefined, undefined],
  ['javascript:alert(1)', undefined, undefined],
])('the link %s opens the screen %s or the page %s', async (link, path, page) => {
  const { store } = await createTestApp();
  followLink(link);
  expect(store.getState().linking.deepLinkToOpen?.path).toBe(path);
  // Compares all calls, so a link that opens a screen must not open a page as well.
  expect(jest.mocked(openURL).mock.calls).toEqual(page ? [[page]] : []);
});

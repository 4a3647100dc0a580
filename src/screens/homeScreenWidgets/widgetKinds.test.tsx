/*
 * Runs each widget through the real task handler, from being placed to being deleted, with
 * prepared server answers. A small reader reduces each drawn tree to its texts and taps, so the
 * tests compare what a person would see and where a tap would lead. Stored settings are checked
 * along the way, since links and later draws depend on them.
 */
import type { ReactElement } from 'react';
import { buildWidgetTree, type WidgetTree } from 'react-native-android-widget/src/api/build-widget-tree';
import { errorReports } from '@/lib/errors/errorService';
import { appScheme } from '@/platform/appInfo';
import { openWithSystem } from '@/platform/urlOpener';
import { logout } from '@/state/user/slice';
import {
  Common_GetJointPlanningDataDocument,
  Mobile_GetInvestmentsWidgetDataDocument,
  Mobile_GetTransactionsAndCategoriesForWidgetDocument,
} from '@common/generated/graphql';
import { makePlan } from '@common/lib/budget/plan.fixtures';
import { answer, createTestApp } from '@test/renderWithApp';
import type { WidgetTaskEvent } from './types';
import { AndroidWidgetErrorType } from './widgetErrors';
import { createWidgetConfigDeepLink, createWidgetDeepLink } from './widgetLinks';
import type { WidgetName } from './widgetNames';
import { getWidgetSettings } from './widgetSettings';
import { widgetTaskHandler } from './widgetTaskHandler';

// The elements that Android gets.
jest.mock('@/platform/homeScreenWidgets', () => jest.requireActual<object>('@/platform/homeScreenWidgets.android'));
// No link is really opened; tapAll reads the URLs from this mock's calls.
jest.mock('@/platform/urlOpener');

/**
 * One period's figures for a portfolio and for one benchmark, in percent.
 */
const performance = (portfolio: number, benchmark: number) => ({
  performance: {
    oneDayChangePercent: portfolio,
    historicalChart: [{ returnPercent: 0 }, { returnPercent: portfolio }],
    benchmarks: [
      {
        security: { id: 'sp', ticker: '^GSPC', oneDayChangePercent: benchmark },
        historicalChart: [{ returnPercent: benchmark }],
      },
    ],
  },
});

/**
 * The second transaction has neither category nor merchant, so it must appear without an icon and
 * under the name "Transaction". The budget leaves 1200 - 900 = 300. Of the investments, "Today"
 * comes from the all-time block and "Past 30 days" from the other, which is why their numbers
 * differ.
 */
const ANSWERS = [
  answer(
    Common_GetJointPlanningDataDocument,
    makePlan([{ name: 'Home', categories: [{ name: 'Rent', planned: 1200, actual: 900 }] }]),
  ),
  answer(Mobile_GetTransactionsAndCategoriesForWidgetDocument, {
    allTransactions: {
      results: [
        { id: '5', amount: -12.5, category: { icon: '☕' }, merchant: { name: 'Little Wren' } },
        { id: '6', amount: 80, category: null as never, merchant: null as never },
      ],
    },
    categories: [{ id: 'none', systemCategory: 'uncategorized' }],
  }),
  answer(Mobile_GetInvestmentsWidgetDataDocument, {
    allTime: performance(0.5, -1.234),
    last30Days: performance(2.5, 3),
  }),
];
/**
 * The same three queries, now failing, to replace the answers partway through a test.
 */
const FAILURES = [
  answer(Common_GetJointPlanningDataDocument, new Error('Down')),
  answer(Mobile_GetTransactionsAndCategoriesForWidgetDocument, new Error('Down')),
  answer(Mobile_GetInvestmentsWidgetDataDocument, new Error('Down')),
];

type Drawn = { texts: string[]; clicks: Pick<WidgetTaskEvent, 'clickAction' | 'clickActionData'>[] };

/**
 * Walks depth first, a parent before its children, so texts and taps come out in layout order.
 * Empty texts are left out, which is why a drawn placeholder yields an empty list.
 */
function read({ props, children = [] }: WidgetTree): Drawn {
  const { text, clickAction, clickActionData } = props as Partial<Record<string, never>>;
  const inner = children.map(read);
  return {
    texts: [...(text ? [text] : []), ...inner.flatMap(({ texts }) => texts)],
    clicks: [...(clickAction ? [{ clickAction, clickActionData }] : []), ...inner.flatMap(({ clicks }) => clicks)],
  };
}

/** A placed widget, as Android tells of it. */
function place(widgetName: WidgetName) {
  const frames: Drawn[] = [];
  const renderWidget = (tree: unknown) => void frames.push(read(buildWidgetTree(tree as ReactElement)));
  const send = async (widgetAction: WidgetTaskEvent['widgetAction'], more: Partial<WidgetTaskEvent> = {}) => {
    // One array serves all sends and is emptied here, so take the frames out of a result before
    // sending again.
    frames.length = 0;
    // The id is a number here, while the stored settings are looked up under "17".
    const widgetInfo = { widgetId: 17, widgetName, width: 360, height: 220, screenInfo: {} as never };
    await widgetTaskHandler({ widgetInfo, widgetAction, renderWidget, ...more });
    return frames;
  };
  /** Where taps lead, on every part that can be tapped. */
  async function tapAll(clicks: Drawn['clicks'] = []) {
    // Forgets the links of earlier taps, so that the result covers just this call.
    jest.mocked(openWithSystem).mockClear();
    for (const click of clicks) await send('WIDGET_CLICK', click);
    // Several parts may share a link, such as the header and the outer box of the transactions
    // widget; each link is kept once, in the order of its first tap.
    return [...new Set(jest.mocked(openWithSystem).mock.calls.map(([url]) => url))];
  }
  return { send, tapAll };
}

const SETTINGS = (name: string) => createWidgetConfigDeepLink('17', name).url;

// The links stand in layout order: the widget's own target, then the settings button, then any
// rows. The choice is what the first draw must have stored without anyone configuring the widget.
test.each<{ name: WidgetName; texts: string[]; links: string[]; choice: object }>([
  {
    name: 'Budget',
    texts: ['Rent', 'Planned', '$1,200', 'Actual', '$900', 'Remaining', '$300'],
    links: [createWidgetDeepLink('/categories/Rent'), SETTINGS('Budget')],
    choice: { categoryId: 'Rent', categoryName: 'Rent' },
  },
  {
    name: 'BudgetSmall',
    texts: ['Rent', 'Spent', '$900', 'Remaining', '$300'],
    links: [createWidgetDeepLink('/categories/Rent'), SETTINGS('BudgetSmall')],
    choice: { categoryId: 'Rent', categoryName: 'Rent' },
  },
  {
    name: 'Transactions',
    texts: ['Most recent', '☕', 'Little Wren', '-$12.50', 'Transaction', '+$80.00'],
    links: [
      createWidgetDeepLink('/transactions?'),
      SETTINGS('Transactions'),
      createWidgetDeepLink('/transactions/5'),
      createWidgetDeepLink('/transactions/6'),
    ],
    choice: { filter: 'mostRecent', uncategorizedCategoryId: 'none' },
  },
  {
    name: 'Investments',
    texts: [
      ...['Your Portfolio', 'Today', '0.50%', 'Past 30 days', '2.50%'],
      ...['S&P 500', 'Today', '-1.23%', 'Past 30 days', '3.00%'],
    ],
    links: [createWidgetDeepLink('/investments'), SETTINGS('Investments')],
    choice: { benchmark: '^GSPC' },
  },
])('the life of $name', async ({ name, texts, links, choice }) => {
  const { store, setAnswer } = await createTestApp({ answers: ANSWERS });
  const { send, tapAll } = place(name);

  // Placing a widget draws twice: first a loading frame without texts, then the data.
  const [loading, placed] = await send('WIDGET_ADDED');
  expect(loading?.texts).toEqual([]);
  expect(placed?.texts).toEqual(texts);
  expect(await tapAll(placed?.clicks)).toEqual(links);
  expect(await getWidgetSettings('17', name)).toMatchObject({ ...choice, width: 360, height: 220 });
  // A resize may draw a loading frame first, so only the last frame counts.
  expect((await send('WIDGET_RESIZED')).at(-1)?.texts).toEqual(texts);

  // Offline the last answer is still known, and after a sign-out nothing is.
  FAILURES.forEach(setAnswer);
  // The very first frame must already hold the old texts, although every query now fails.
  expect((await send('WIDGET_UPDATE'))[0]?.texts).toEqual(texts);
  store.dispatch(logout());
  // Signing out must clear the known data from the widget even though the server is still failing.
  const [signedOut] = await send('WIDGET_UPDATE');
  expect(signedOut?.texts).toEqual([]);
  // With no data to show, every tap, the settings button's included, leads to the same page of the
  // app.
  expect(await tapAll(signedOut?.clicks)).toEqual([createWidgetDeepLink('/dashboard')]);
  // The person's choice outlives the sign-out, so the widget need not be set up again.
  expect(await getWidgetSettings('17', name)).toMatchObject(choice);

  await send('WIDGET_DELETED');
  expect(await getWidgetSettings('17', name)).toBeNull();
});

test('a layout that throws is reported, and the widget drawn without data', async () => {
  // A text where a number belongs makes the layout throw after a fetch that itself succeeded.
  const broken = { allTime: performance('?' as never, 0), last30Days: performance(2, 3) };
  await createTestApp({ answers: [answer(Mobile_GetInvestmentsWidgetDataDocument, broken)] });
  errorReports.clear();
  const placed = (await place('Investments').send('WIDGET_ADDED')).at(-1);
  // The last frame is the fallback, drawn with zeros rather than left blank.
  expect(placed?.texts).toContain('0.00%');
  // The array has to match in length as well, so exactly one report is expected.
  expect(errorReports.getRecent()).toMatchObject([{ message: AndroidWidgetErrorType.API_ERROR }]);
});

test('the life of ScanReceipt, signed in or not', async () => {
  // An empty user id stands for being signed out, and this widget must draw its full content
  // regardless.
  await createTestApp({ state: { user: { id: '' } } });
  const { send, tapAll } = place('ScanReceipt');
  const [placed] = await send('WIDGET_ADDED');
  expect(placed?.texts).toEqual(['Receipts', 'Scan', 'Upload']);
  // The added settings tap opens nothing: three taps go in and two links come out.
  expect(await tapAll([...(placed?.clicks ?? []), { clickAction: 'OPEN_SETTINGS' }])).toEqual([
    `${appScheme}://scan-receipt?source=widget&widgetName=ScanReceipt`,
    `${appScheme}://upload-receipt?source=widget&widgetName=ScanReceipt`,
  ]);
  // Even a widget without choices gets a stored record, which deleting it must remove.
  expect(await getWidgetSettings('17', 'ScanReceipt')).toMatchObject({ width: 360 });
  await send('WIDGET_DELETED');
  expect(await getWidgetSettings('17', 'ScanReceipt')).toBeNull();
});

/*
 * Renders the recurring screen in the app's test setup, with canned answers to its queries, and
 * checks what a user can see and open. The clock stands at March 10, 2026, and the default answers
 * know only that March, so any other month fails to load. Tests use that failure to tell which
 * month was asked for. They go through show, which takes the household's state, further answers
 * and the first day.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { createNavigationRoute, registerRoute } from '@/navigation/createNavigationRoute';
import { Common_GetRecurringStreamsDocument, Mobile_GetHasAccountsDocument } from '@common/generated/graphql';
import { answer, never, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { GET_AGGREGATED_RECURRING_ITEMS } from '../documents';
import { RecurringScreen } from './RecurringScreen';

registerRoute(createNavigationRoute(() => null, { routeName: 'MerchantDetailContainer' }));
jest.useFakeTimers({ now: new Date('2026-03-10T09:00:00') });

/**
 * Expenses are negative, and so is what remains of them: sums(-1200, -900) leaves -300.
 */
const sums = (total: number, completed: number) => ({
  total,
  completed,
  remaining: total - completed,
  count: 1,
  pendingAmountCount: 0,
});
const NOTHING = { total: 0, completed: 0, remaining: 0, count: 0, pendingAmountCount: 0 };

/**
 * One paid rent of 900, while the summary of the month has 1200 in total. The two differ on
 * purpose of the checks: "$1,200.00 total" can come only from aggregatedSummary and not from
 * adding up the groups.
 */
const MARCH = {
  aggregatedRecurringItems: {
    groups: [
      {
        groupBy: { status: 'completed' },
        results: [
          {
            date: '2026-03-02',
            amount: -900,
            amountDiff: 0,
            isPast: true,
            isMissed: false,
            isCompleted: true,
            liabilityStatement: null,
            stream: {
              name: 'Rent',
              frequency: 'monthly',
              merchant: { id: 'rent' },
              creditReportLiabilityAccount: null,
            },
          },
        ],
        summary: { income: NOTHING, expense: sums(-900, -900), creditCard: NOTHING },
      },
    ],
    aggregatedSummary: { income: NOTHING, expense: sums(-1200, -900), creditCard: NOTHING },
  },
};

/**
 * The answers of a test come after the defaults, so that it can answer the same query in its own
 * way. An Error as the answer stands for a request that fails.
 */
const show = (hasAccounts: boolean, { state, answers = [] }: AppOptions = {}, firstDay?: string) =>
  renderWithApp(<RecurringScreen firstDay={firstDay} />, {
    state,
    answers: [
      answer(Mobile_GetHasAccountsDocument, { hasAccounts }),
      answer(GET_AGGREGATED_RECURRING_ITEMS, ({ startDate }) =>
        startDate === '2026-03-01' ? MARCH : new Error('Out of order'),
      ),
      ...answers,
    ],
  });

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('a month that fails to load shows none of the last one, and can be tried again', async () => {
  const { setAnswer } = await show(true);
  expect(await screen.findByText('March 2026')).toBeTruthy();
  expect(await screen.findByText('$1,200.00 total')).toBeTruthy();
  expect(screen.getByText('Total completed')).toBeTruthy();

  await press('Next month');
  // Waiting for the error first matters: the two checks for missing text below would prove little
  // while April is still loading.
  expect(await screen.findByText("We couldn't load April 2026.")).toBeTruthy();
  expect(screen.queryByText('$1,200.00 total')).toBeNull();
  expect(screen.queryByText('Rent')).toBeNull();

  // The answer is exchanged before the retry, so the same press now succeeds with an empty month.
  setAnswer(answer(GET_AGGREGATED_RECURRING_ITEMS, { aggregatedRecurringItems: { groups: [] } }));
  await press('Try again');
  expect(await screen.findByText('There are no recurring items in April 2026.')).toBeTruthy();
});

test('begins with the month that it is opened for', async () => {
  await show(true, {}, '2026-04-01');
  // The failure text names April, which proves that firstDay and not the clock chose the month.
  expect(await screen.findByText("We couldn't load April 2026.")).toBeOnTheScreen();
});

test('what is done leads on to the next month, and a filter is no claim about all that is due', async () => {
  // The filter is put into the store directly. The wording has to mention the filters, since bills
  // outside of them may still be due.
  await show(true, { state: { recurring: { filters: { categories: [{ value: 'housing' }] } } } });
  expect(await screen.findByText('With these filters, nothing more is due this month.')).toBeOnTheScreen();
  await press('See April');
  expect(await screen.findByText("We couldn't load April 2026.")).toBeOnTheScreen();
});

test('a day with items opens, one without does not', async () => {
  const { opened } = await show(true);
  await fireEvent.press(await screen.findByRole('button', { name: 'March 2, 2026, 1 recurring item' }));
  expect(opened).toMatchObject([{ as: 'modal', routeName: 'RecurringDateModal', props: { date: '2026-03-02' } }]);
  // March 3 has no items, so it must not be offered as a button at all.
  expect(screen.queryByRole('button', { name: /March 3, 2026/ })).toBeNull();
});

test.each([
  ['paid', true, '2026-03-02', '2026-03-02'],
  ['missed', false, '2026-03-02', '2026-02-02'],
  ['due in two months', false, '2026-05-22', '2026-02-22'],
])('what is %s opens its merchant at the last payment', async (_status, isCompleted, date, startDate) => {
  // A deep copy, because the assignment below would otherwise change MARCH for the tests that
  // follow.
  const march = structuredClone(MARCH);
  Object.assign(march.aggregatedRecurringItems.groups[0]!.results[0]!, { isCompleted, date });
  const { opened } = await show(true, { answers: [answer(GET_AGGREGATED_RECURRING_ITEMS, march)] });
  await fireEvent.press(await screen.findByRole('button', { name: /^Rent/ }));
  expect(opened).toMatchObject([{ routeName: 'MerchantDetailContainer', props: { merchantId: 'rent', startDate } }]);
});

test('privacy mode leaves no amount in the clear', async () => {
  await show(true, { state: { persistentUi: { isPrivacyMode: true } } });
  // Waits for the summary to load. Before that there are no amounts, and the check below would
  // pass without testing anything.
  await screen.findByText('Total completed');
  expect(screen.queryByText(/\$\d/)).toBeNull();
});

test('a household without accounts sees a sample month and the way to add one', async () => {
  // All of the sample has come by then.
  jest.setSystemTime(new Date('2026-03-30T09:00:00'));
  // The streams query is left without an answer, so what appears here cannot depend on it.
  await show(false, { answers: [answer(Common_GetRecurringStreamsDocument, never)] });
  expect(await screen.findByText('Add account')).toBeTruthy();
  // The sample is hidden from accessibility, so queries have to ask for hidden elements to find
  // it. "See April" is searched in the same way below, to show that it is absent and not merely
  // hidden.
  expect(await screen.findByText('Rent', { includeHiddenElements: true })).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Next month' })).toBeNull();
  expect(screen.queryByText('See April', { includeHiddenElements: true })).toBeNull();
  expect(screen.queryByRole('button', { name: /^Options for/ })).toBeNull();
});

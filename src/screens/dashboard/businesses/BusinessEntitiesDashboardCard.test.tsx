/*
 * Tests the dates of the time ranges, then the card itself with canned answers for its two
 * queries. The card tests use each business's name as its id, so names, ids and rows can be
 * matched directly. They cover the order of the rows, the switch between the two views, the route
 * that a row opens and which businesses are left out.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { Common_GetBusinessEntityFinancialsDocument as GET_FINANCIALS } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BUSINESSES_QUERY, BusinessEntitiesDashboardCard } from './BusinessEntitiesDashboardCard';
import { getDates, type TimeRange } from './timeRanges';

// The range tests turn on fake timers, while the card tests wait for their answers in real time.
afterEach(() => jest.useRealTimers());

// February has no 31st, so a month before 31 March is the 28th, and a year before 29 February 2024
// is 28 February 2023. On 1 January the year to date is a single day.
test.each<[string, TimeRange, string]>([
  ['2026-03-31', '1m', '2026-02-28'],
  ['2024-02-29', '1y', '2023-02-28'],
  ['2026-01-01', 'ytd', '2026-01-01'],
  ['2026-01-01', 'all', '2000-01-01'],
])('on %s the range "%s" starts on %s', (today, range, startDate) => {
  // A time without a zone is read as local time, and noon keeps the date the same wherever the
  // test runs.
  jest.useFakeTimers({ now: new Date(`${today}T12:00:00`) });
  expect(getDates(range)).toEqual({ startDate, endDate: today });
});

test('shows net income, then net assets without another request, the largest first', async () => {
  const { requestsOf, opened } = await renderWithApp(<BusinessEntitiesDashboardCard />, {
    flags: { 'feat-business-entities-web-mobile': 'on' },
    answers: [
      answer(BUSINESSES_QUERY, { businessEntities: ['Bakery', 'Studio'].map((name) => ({ id: name, name })) }),
      answer(GET_FINANCIALS, {
        businessEntityFinancials: [
          { entityId: 'Bakery', sumIncome: 1000, sumExpense: -1500, netAssets: 90 },
          { entityId: 'Studio', sumIncome: 20, sumExpense: null, netAssets: 7 },
        ],
      }),
    ],
  });
  await screen.findByText('-$500.00');
  const names = () => screen.getAllByText(/^(Bakery|Studio)$/).map(({ props }) => props.children as string);
  // Bakery makes 1000 - 1500 = -500 and Studio 20, its null expense counting as nothing. Studio
  // comes first, although Bakery's amount is the greater in size.
  expect(names()).toEqual(['Studio', 'Bakery']);

  await userEvent.press(screen.getByRole('radio', { name: 'Net assets' }));
  expect(screen.getByText('$90.00')).toBeOnTheScreen();
  expect(names()).toEqual(['Bakery', 'Studio']);
  // One answer holds the figures for both views, so the switch only picks another field.
  expect(requestsOf(GET_FINANCIALS)).toHaveLength(1);

  await userEvent.press(screen.getByRole('button', { name: /Bakery/ }));
  const initialFilters = { businessEntities: [{ value: 'Bakery' }] };
  await waitFor(() => expect(opened).toMatchObject([{ routeName: 'Accounts', props: { initialFilters } }]));
});

test('of more than five, lists a great loss before a business at rest', async () => {
  const ids = ['Loss', 'A', 'B', 'C', 'D', 'Rest'];
  await renderWithApp(<BusinessEntitiesDashboardCard />, {
    flags: { 'feat-business-entities-web-mobile': 'on' },
    answers: [
      answer(BUSINESSES_QUERY, { businessEntities: ids.map((name) => ({ id: name, name })) }),
      answer(GET_FINANCIALS, {
        businessEntityFinancials: [-900, 4, 3, 2, 1, 0].map((sumIncome, index) => ({
          entityId: ids[index],
          sumIncome,
          sumExpense: 0,
        })),
      }),
    ],
  });
  // By size the amounts are 900, 4, 3, 2, 1 and 0, so the first five include the loss and leave
  // out Rest. Ordered by plain value, -900 would have been the one to go.
  expect(await screen.findByText('Loss')).toBeOnTheScreen();
  expect(screen.queryByText('Rest')).toBeNull();
});

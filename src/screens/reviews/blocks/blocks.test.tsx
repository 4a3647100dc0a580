/*
 * Tests the blocks mostly through `BlocksList`, as a page draws them, with server answers and
 * opened screens under the test's control. They cover links and their analytics, the notice for an
 * unknown type, a retry after a failed request and a picture that fails. Two tests at the end call
 * plain functions, for the change of a series and for net worth by month.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { compileMonthlyNetWorthData } from '@common/lib/accounts/monthlyNetWorth';
import { analyticsMessages } from '@/lib/analytics/pipeline';
import { layer } from '@/navigation/layer/commands';
import { takePicture } from '@/platform/sharePicture';
import { Mobile_GetAccountsListBlockDocument as ACCOUNTS } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BlocksList } from './BlocksList';
import { ReviewContext } from './ReviewContext';
import { getChange } from './SparklineRowBlock';
import type { BlockRecord } from './types';

jest.mock('@/platform/sharePicture');

/**
 * The cast lets a test name just the fields it needs.
 */
const text = (content: string, link: object | null = null) =>
  ({ __typename: 'TextBlock', content, link }) as BlockRecord;

test('draws each block, opens the links of the innermost one, and says where the app is too old', async () => {
  const bar = { label: 'Spending', rightLabel: '$12.00', barPercent: 0.5, barColor: '#6ecb98' };
  // No component is registered for `HologramBlock`, so the update notice has to take its place.
  const blocks = [
    { __typename: 'GroupBlock', children: [text('Rent', { title: 'Rent', blocks: [] }), text('Plain')] },
    {
      __typename: 'HorizontalBarChartBlock',
      smallBarStyle: true,
      link: { title: 'All' },
      bars: [{ ...bar, link: { title: 'Spending' } }],
    },
    { __typename: 'HologramBlock', link: { title: 'Never' } },
  ] as BlockRecord[];
  // The assertion at the end expects an exact list of recent messages, so earlier ones must go
  // before the render.
  analyticsMessages.clear();
  const { opened } = await renderWithApp(
    <ReviewContext value={{ page: { analyticsName: 'months' } }}>
      <BlocksList blocks={blocks} />
    </ReviewContext>,
  );

  expect(screen.getByText('Update required')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Update app' })).toBeOnTheScreen();
  // `Plain` has no link and its press must open nothing. Pressing it first lets the count of one
  // opened screen prove that too.
  await userEvent.press(screen.getByText('Plain'));
  await userEvent.press(screen.getByRole('button', { name: 'Rent' }));
  await waitFor(() => expect(opened).toHaveLength(1));
  expect(opened.map(({ routeName, props }) => [routeName, props])).toMatchObject([
    ['ReviewBlockLinkModal', { link: { title: 'Rent' } }],
  ]);
  // The screen's name comes from the `ReviewContext` around the list, not from the block or its
  // link.
  expect(analyticsMessages.getRecent().map(({ name, properties }) => [name, properties?.screen])).toEqual([
    ['Review Detail Drawer Opened', 'months'],
  ]);
});

test('an accounts list that fails can be tried again, and leaves out what net worth does', async () => {
  const account = { type: { name: 'depository', display: 'Cash' }, isAsset: true, displayBalance: 20 };
  // The two accounts differ in their net worth flags, which is what should keep `Jar` out of the
  // list.
  const accounts = [
    { ...account, id: '1', displayName: 'Checking', includeInNetWorth: true, includeBalanceInNetWorth: true },
    { ...account, id: '2', displayName: 'Jar', includeInNetWorth: false, includeBalanceInNetWorth: false },
  ];
  const loan = { type: { name: 'loan', display: 'Loans' }, isAsset: false };
  // Copies the flags and the balance of `Checking`, so the mortgage counts toward net worth but
  // stands on the side of what is owed.
  accounts.push({ ...accounts[0], ...loan, id: '3', displayName: 'Mortgage' } as (typeof accounts)[0]);
  // Without a type it lists what the household owns, and then what it owes.
  const block = { __typename: 'AccountsListBlock', accountType: null, displayBalanceAsOf: '2026-03-31' };
  // The first answer is an error, which puts the list in its failed state from the start.
  const { setAnswer, requestsOf } = await renderWithApp(<BlocksList blocks={[block as BlockRecord]} />, {
    answers: [answer(ACCOUNTS, new Error('Down'))],
  });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  // The good answer has to be in place before the press, or the retry would meet the error again.
  setAnswer(answer(ACCOUNTS, { accounts, householdPreferences: { accountGroupOrder: [] } }));
  await userEvent.press(retry);
  expect(await screen.findByText('Checking')).toBeOnTheScreen();
  expect(screen.getByText('Mortgage')).toBeOnTheScreen();
  // Checked after the other accounts have appeared, since before that any name would be absent.
  expect(screen.queryByText('Jar')).toBeNull();
  // The block's date must reach the server, or the balances would not be those of the review's
  // period.
  expect(requestsOf(ACCOUNTS)[0]).toMatchObject({ displayBalanceAsOf: '2026-03-31' });
});

test('a picture that can’t be made is told of', async () => {
  jest.mocked(takePicture).mockRejectedValue(new Error('No memory'));
  // The toast is shown through `layer`, so the spy can read its props without an overlay being
  // drawn.
  const showOverlay = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
  const block = { __typename: 'ShareableBlock', title: 'March', children: [] };
  const { opened } = await renderWithApp(<BlocksList blocks={[block as BlockRecord]} />);
  await userEvent.press(screen.getByRole('button', { name: 'Share' }));
  await waitFor(() => expect(showOverlay).toHaveBeenCalled());
  expect(showOverlay.mock.lastCall?.[0].component?.passProps).toMatchObject({ props: { variant: 'error' } });
  // The rejection skips the push that follows the awaited picture.
  expect(opened).toEqual([]);
});

// The ratio is taken from the size of the first value: -10 / 100 = -0.1, and 50 / 100 = 0.5 for
// the debt. A start of 0 and an empty list have no ratio.
test.each([
  [[100, 90], -10, -0.1],
  // A debt that shrinks is good news.
  [[-100, -50], 50, 0.5],
  [[0, 50], 50, undefined],
  [[], 0, undefined],
])('%j has changed by %j, a share of %j', (values, change, ratio) => {
  expect(getChange(values)).toEqual({ change, ratio });
});

// A full date and a bare month fall into the same month, so 10.1 and -5 make 5.1 for February.
// January is given last and must come out first.
test('snapshots become months in their order, each with its sum', () => {
  expect(
    compileMonthlyNetWorthData([
      { accountType: 'depository', month: '2026-02-01', balance: 10.1 },
      { accountType: 'loan', month: '2026-02', balance: -5 },
      { accountType: 'depository', month: '2026-01', balance: 0.2 },
    ]),
  ).toEqual([
    { month: '2026-01', net: 0.2, depository: 0.2 },
    { month: '2026-02', net: 5.1, depository: 10.1, loan: -5 },
  ]);
});

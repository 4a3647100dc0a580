import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

interface Stream {
  name: string;
  frequency: string;
  isActive: boolean;
  reviewStatus: string;
}

const STREAMS = `{ recurringTransactionStreams(includePending: true, includeLiabilities: true) {
  stream { name frequency isActive reviewStatus }
} }`;

test('the sample household has its bills approved, some to review and two yet to be found', async () => {
  const home = await server.createHousehold({ sample: true });
  const readStreams = async () => {
    const { recurringTransactionStreams: rows } = await home.graphql<{
      recurringTransactionStreams: { stream: Stream }[];
    }>(STREAMS);
    return rows.map(({ stream }) => stream);
  };
  const listPending = async () =>
    (await readStreams()).filter(({ reviewStatus }) => reviewStatus === 'pending').map(({ name }) => name);

  const streams = await readStreams();
  const canceled = streams.filter(({ isActive }) => !isActive);
  expect([await listPending(), canceled.map(({ name }) => name)]).toEqual([
    ['Ironwood Gym', 'Travel Card', 'Tunewell'],
    ['Bright Smile Dental'],
  ]);

  // Paid each time in the last year, and long before.
  const today = home.scope.today();
  const lastYear = {
    startDate: `${Number(today.slice(0, 4)) - 1}${today.slice(4, 7)}-01`,
    endDate: `${today.slice(0, 7)}-01`,
  };
  const { recurringTransactionItems: items } = await home.graphql<{
    recurringTransactionItems: { isCompleted: boolean }[];
  }>(
    `query ($startDate: Date!, $endDate: Date!) {
      recurringTransactionItems(startDate: $startDate, endDate: $endDate, includeLiabilities: true) { isCompleted }
    }`,
    lastYear,
  );
  expect(items.length).toBeGreaterThan(150);
  expect(items.filter(({ isCompleted }) => !isCompleted)).toEqual([]);

  await home.graphql('Common_TriggerRecurringMerchantSearch');
  await server.runJobs();
  expect(await listPending()).toEqual([
    'City Water Works',
    'Ironwood Gym',
    'Neighbors Food Bank',
    'Travel Card',
    'Tunewell',
  ]);
});

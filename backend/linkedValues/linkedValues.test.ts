/*
 * Tests linked values from the outside, through GraphQL: the searches, the creation of synced
 * accounts, the handover of a manual property and the monthly job. Small helpers send the queries
 * and return the part that the tests look at. To let time pass, a test moves the household's clock
 * and then runs the jobs itself. Expected amounts come from the search's own answers, so the tests
 * don't depend on particular figures.
 */
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

const server = setUpTestServer();

interface Property {
  zpid: string;
  addressStreet: string;
  zestimate: number;
}

interface Account {
  id: string;
  isManual: boolean;
  dataProvider: string | null;
  displayBalance: number;
}

/**
 * A refused mutation answers with a null account and a message in errors, so the tests read
 * refusals as data.
 */
interface Result {
  account: Account | null;
  errors: { message: string } | null;
}

const PAYLOAD = 'account { id isManual dataProvider displayBalance } errors { message }';

const findProperties = async (home: TestHousehold, address: string) =>
  (
    await home.graphql<{ zestimates: Property[] }>(
      'query ($address: String!) { zestimates(address: $address) { zpid addressStreet zestimate } }',
      { address },
    )
  ).zestimates;

/**
 * GraphQL variables can't stand for field or type names, so these two are written into the text.
 * The alias "result" gives the answer the same shape for each mutation.
 */
async function send(home: TestHousehold, field: string, inputType: string, input: object) {
  const mutation = `mutation ($input: ${inputType}!) { result: ${field}(input: $input) { ${PAYLOAD} } }`;
  return (await home.graphql<{ result: Result }>(mutation, { input })).result;
}

/**
 * The input is spread last, so a name in it would replace "Home".
 */
const createProperty = (home: TestHousehold, input: object) =>
  send(home, 'createSyncedRealEstateAccount', 'CreateSyncedRealEstateAccountInput', { name: 'Home', ...input });

async function balanceOf(home: TestHousehold, id: string | undefined, date?: string) {
  const query = 'query ($id: UUID!, $date: Date) { account(id: $id) { displayBalance(date: $date) } }';
  return (await home.graphql<{ account: Account }>(query, { id, date })).account.displayBalance;
}

// Two households ask, in different case, because the answer must depend on the address alone and
// not on who asks.
test('a property is found again under the same address, and nothing under an empty one', async () => {
  const [one, other] = [await server.createHousehold(), await server.createHousehold()];
  const found = await findProperties(one, '12 oak street');
  expect(found[0]?.addressStreet).toBe('12 Oak Street');
  expect(await findProperties(other, '12 Oak Street')).toEqual(found);
  // Neither blank text nor a bare number has the three letters in a row that a search needs, so
  // both give an empty list and no refusal.
  expect(await findProperties(one, '  ')).toEqual([]);
  expect(await findProperties(one, '12')).toEqual([]);
});

test("a home follows its estimate, month by month, and can't be made of an unknown one", async () => {
  const home = await server.createHousehold({ now: '2027-03-10T12:00:00Z' });
  const property = (await findProperties(home, '12 Oak Street'))[0];
  // The balance of 1 must be ignored in favour of the estimate.
  const { account } = await createProperty(home, { zpid: property?.zpid, currentBalance: 1 });
  expect(account).toMatchObject({ isManual: false, dataProvider: 'zillow', displayBalance: property?.zestimate });

  // The server was off for a month.
  home.setClock('2027-05-02T12:00:00Z');
  // The account was valued on 10 March, so this one run has to catch up on both 1 April and 1 May.
  await server.runJobs();
  // One day from each of three months, which should show the values of March, April and May.
  const values = await Promise.all(
    ['2027-03-31', '2027-04-15', '2027-05-02'].map((date) => balanceOf(home, account?.id, date)),
  );
  expect(new Set(values).size).toBe(3);
  expect(values[0]).toBe(property?.zestimate);
  // An estimate depends on the month and not on the day, so a search on 2 May agrees with the
  // value written for 1 May.
  expect(values[2]).toBe((await findProperties(home, '12 Oak Street'))[0]?.zestimate);

  // It has the right length, but its last two digits are wrong: 12345678 leaves 3 when divided by
  // 97, so they would have to be 03.
  const refused = await createProperty(home, { zpid: '1234567890' });
  expect(refused).toMatchObject({ account: null, errors: { message: 'This property is not known.' } });
});

test('a manual property is handed over, but no other account', async () => {
  const home = await server.createHousehold();
  const zpid = (await findProperties(home, 'Elm Road'))[0]?.zpid;
  const create = async (type: string) =>
    (
      await send(home, 'createManualAccount', 'CreateManualAccountMutationInput', {
        type,
        name: 'Mine',
        displayBalance: 5,
      })
    ).account?.id;
  const update = (id: string | undefined) =>
    send(home, 'updateAccount', 'UpdateAccountMutationInput', {
      id,
      synced: true,
      dataProvider: 'zillow',
      dataProviderAccountId: zpid,
    });

  const { account } = await update(await create('real_estate'));
  expect(account).toMatchObject({ isManual: false, dataProvider: 'zillow' });
  // The balance was 5 before. Estimates start from at least 190,000 dollars, so a figure this high
  // shows that the handover replaced it.
  expect(account?.displayBalance).toBeGreaterThan(100_000);
  // The provider is known, but it values accounts of type real_estate alone.
  expect((await update(await create('valuables'))).errors?.message).toBe("This account can't follow that value.");
});

test('a vehicle is found by its name, by its year and by its VIN, and loses value', async () => {
  const home = await server.createHousehold({ now: '2027-03-10T12:00:00Z' });
  type Answer = { vehicles: { vin: string; name: string; value: number }[] };
  const search = async (text: string) =>
    (
      await home.graphql<Answer>('query ($text: String!) { vehicles(search: $text) { vin name value } }', {
        text,
      })
    ).vehicles;

  const found = await search('corvel wagon');
  // Without a year in the text, the search offers models 1, 3, 5 and 8 years older than the
  // current year, here 2027.
  expect(found.map(({ name }) => name)).toEqual([2026, 2024, 2022, 2019].map((year) => `${year} Corvel Wagon`));
  // The four share a model code, so the newer one must be worth more.
  expect(found.map(({ value }) => value)).toEqual(found.map(({ value }) => value).toSorted((a, b) => b - a));
  const vehicle = (await search('2012 corvel wagon'))[0];
  expect(vehicle?.name).toBe('2012 Corvel Wagon');
  // A search by VIN gives exactly one vehicle. Its name is left out here, because a VIN search
  // picks a name from the VIN and doesn't know the words typed before.
  expect(await search((vehicle?.vin ?? '').toLowerCase())).toMatchObject([
    { vin: vehicle?.vin, value: vehicle?.value },
  ]);

  const input = { vin: vehicle?.vin, name: 'Wagon', subtype: 'car' };
  const { account } = await send(home, 'createSyncedVehicleAccount', 'CreateSyncedVehicleAccountInput', input);
  expect(account).toMatchObject({ dataProvider: 'vin_audit', displayBalance: vehicle?.value });
  home.setClock('2028-03-10T12:00:00Z');
  await server.runJobs();
  // The age goes from 182 to 194 months, which takes off about 13 percent. That outweighs the
  // monthly wobble of half a percent, and the price is still above the floor of 800 dollars.
  expect(await balanceOf(home, account?.id)).toBeLessThan(vehicle?.value ?? 0);
});

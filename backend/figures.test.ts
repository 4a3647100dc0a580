/*
 * Checks that features agree on income and spending for last month and last year, and go on
 * agreeing after deletions. The test picks what the sample's transactions use most, sets up budget
 * exclusions and a saved report that names it, and reads the figures once as a reference. It then
 * deletes all but the account and expects the same figures; the account, deleted last, has to
 * lower them until it is restored.
 */
import { addMonths, endOfMonth, startOfMonth } from './frame/months.ts';
import { newId } from './frame/ids.ts';
import { openChat } from './testing/assistant.ts';
import { readFigures } from './testing/figures.ts';
import { findTraces } from './testing/findTraces.ts';
import { setUpTestServer } from './testing/testServer.ts';

const server = setUpTestServer();

test('every feature tells the same income and spending, also once what they name is deleted', async () => {
  const home = await server.createHousehold({ sample: true });
  const { db } = home.scope;
  const chat = await openChat(server, home);
  const lastMonth = addMonths(startOfMonth(home.scope.today()), -1);
  const lastYear = String(Number(home.scope.today().slice(0, 4)) - 1);
  // The day is parsed as midnight UTC. Formatted in a time zone west of it, the first of a month
  // would give the name of the month before.
  const monthName = new Date(lastMonth).toLocaleDateString('en-US', {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
  async function readPeriod(startDate: string, endDate: string, name: string) {
    const { figures, budgeted } = await readFigures(home, chat, startDate, endDate, name);
    // Shows that the exclusions from the budget below take effect. If both were equal, the test
    // couldn't tell a feature that wrongly applies them from one that doesn't.
    expect(budgeted).not.toEqual(figures);
    return figures;
  }
  const read = async () => ({
    month: await readPeriod(lastMonth, endOfMonth(lastMonth), monthName),
    year: await readPeriod(`${lastYear}-01-01`, `${lastYear}-12-31`, lastYear),
  });

  // Ids by number of transactions, largest first, so that each deletion touches as many as it can.
  // The user's own id is left out because the first member found is deleted later, while this user
  // goes on making the requests.
  const findBusiest = async (
    column: 'categoryId' | 'merchantId' | 'accountId' | 'businessEntityId' | 'ownerUserId',
  ) => {
    const rows = await db
      .selectFrom('transaction')
      .select(column)
      .where(column, 'is not', null)
      .where(column, '!=', home.user.id)
      .groupBy(column)
      .orderBy(({ fn }) => fn.countAll(), 'desc')
      .execute();
    return rows.map((row) => row[column] ?? '');
  };
  // The first category is deleted, the second takes over its transactions, and the third is kept
  // out of the budget.
  const [category = '', nextCategory, unplanned] = await findBusiest('categoryId');
  const [merchant = '', nextMerchant] = await findBusiest('merchantId');
  const [account = ''] = await findBusiest('accountId');
  const [business = ''] = await findBusiest('businessEntityId');
  const [member = ''] = await findBusiest('ownerUserId');

  await home.graphql(
    'mutation { updateHouseholdPreferences(input: { excludeBusinessFromBudget: true }) { __typename } }',
  );
  // A default category would be kept, to be restored.
  await db.updateTable('category').set({ systemCategory: null }).where('id', '=', category).execute();
  await db
    .updateTable('category')
    .set({ excludeFromBudget: true })
    .where('id', '=', unplanned ?? '')
    .execute();
  // Names one of each kind, so the deletions also meet ids that are stored inside JSON text, where
  // no foreign key reaches them.
  const filters = {
    categories: [category],
    merchants: [merchant],
    accounts: [account],
    ownershipSet: { userIds: [member] },
    businessEntitySet: { businessEntityIds: [business] },
  };
  await db
    .insertInto('savedReport')
    .values({ id: newId(), name: 'All', view: '{}', filters: JSON.stringify(filters) })
    .execute();
  // Has to come after the setup and before the first deletion, as both later comparisons go back
  // to it.
  const before = await read();

  await home.graphql('Web_DeleteCategory', { id: category, moveToCategoryId: nextCategory });
  await home.graphql('Common_DeleteMerchant', { merchantId: merchant, moveToId: nextMerchant });
  await home.graphql('Common_DeleteBusinessEntity', { id: business });
  await home.graphql('mutation ($id: ID!) { deleteUserFromHousehold(input: { userId: $id }) { deleted } }', {
    id: member,
  });
  expect(await read()).toEqual(before);
  // A rule keeps whom it was for, and matches nothing of theirs any more.
  expect(await findTraces(server, [category, merchant, business, member])).toEqual(['rule']);

  // An account takes its transactions out of the figures, unlike the deletions above. The drop
  // proves that the comparison notices a change, and restoring the account has to bring back
  // exactly the reference.
  await home.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id: account });
  const without = await read();
  expect(without.year[1]).toBeLessThan(before.year[1] ?? 0);
  await home.graphql('mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { undeleted } }', { id: account });
  expect(await read()).toEqual(before);
});

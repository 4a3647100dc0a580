import { range } from 'es-toolkit';
import { newId } from '../frame/ids.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { addTransactions } from '../transactions/writes.ts';
import { joinInSteps, readPayments } from './joining.ts';
import { toGivenMerchant } from './merchants.ts';
import { selectTold } from './told.ts';

const server = setUpTestServer();

test('a merchant for each check becomes one, some at a time, with the logo that somebody chose', async () => {
  const { scope, accountId, categoryId } = await createLedger(server);
  const { db } = scope;
  const common = { accountId: accountId('checking'), categoryId: categoryId('uncategorized'), isManual: false };
  for (const number of range(1001, 1081)) {
    const statement = `CHECK # ${number}`;
    const row = { ...common, ...(await toGivenMerchant(scope, statement)), id: newId(), date: '2026-03-02', statement };
    await addTransactions(scope, [{ ...row, cents: -number }], 'refresh');
  }
  const { id: logoId } = await db.selectFrom('image').select('id').limit(1).executeTakeFirstOrThrow();
  await db.updateTable('merchant').set({ logoId: null }).where('logoId', '=', logoId).execute();
  await db.updateTable('merchant').set({ logoId }).where('name', '=', 'CHECK # 1077').execute();

  const told = await selectTold(scope, accountId('checking')).execute();
  let transactions = 0;
  const payments = await readPayments(told, (text) => text);
  const { goneIds } = await joinInSteps(async (work) => {
    transactions += 1;
    return work(scope as Parameters<typeof work>[0]);
  }, payments);
  expect(goneIds).toHaveLength(79);
  expect(transactions).toBe(2);
  const merchants = db.selectFrom('transaction').innerJoin('merchant', 'merchant.id', 'merchantId');
  expect(await merchants.select(['merchant.name', 'logoId']).distinct().execute()).toEqual([{ name: 'Check', logoId }]);
});

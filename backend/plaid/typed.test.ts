import { readSystemCategoryIds } from '../categories/categories.ts';
import { DAY_MS, MINUTE_MS } from '../frame/dates.ts';
import { CARD, CHECKING, createBank, readRows, setUpPlaid } from '../testing/plaidHome.ts';
import { tell, tellTransfer } from '../testing/scriptedPlaid.ts';
import { listTags } from '../tags/tags.ts';
import { createTransaction, updateTransaction } from '../transactions/edits.ts';
import { splitTransaction } from '../transactions/splits.ts';
import { addTags } from '../transactions/tagging.ts';

const { server, link, sync } = setUpPlaid();

const BISTRO = { account_id: CARD, amount: 40, date: '2026-03-10', name: 'CORNER BISTRO' };

/** Links a card, and types in a dinner that its bank hasn't told of yet. */
async function typeDinner(amount: number) {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const item = createBank();
  const { accounts } = await link(home, item);
  const categoryId = (await readSystemCategoryIds(home.scope))('gifts');
  const { id } = await createTransaction(home.scope, {
    ...{ merchantName: 'Bistro with Sam', amount, categoryId, notes: 'His birthday' },
    ...{ date: '2026-03-09', accountId: accounts[1]!.id },
  });
  const typed = { id, name: 'Bistro with Sam', date: '2026-03-09', notes: 'His birthday', systemCategory: 'gifts' };
  return { home, item, typed, categoryId };
}

test('what was typed in follows its bank, keeps what people gave it, and is theirs again when the bank takes it back', async () => {
  const { home, item, typed, categoryId } = await typeDinner(-40);
  const splitData = [-25, -15].map((amount) => ({ amount, categoryId }));
  await splitTransaction(home.scope, { transactionId: typed.id, splitData });
  const expectSplit = async (expected: { cents: number; pending: boolean }, parts: number[]) =>
    expect(await readRows(home)).toMatchObject([
      { ...typed, ...expected },
      ...parts.map((cents) => ({ date: typed.date, cents, pending: expected.pending })),
    ]);

  const pending = tell(item, { ...BISTRO, pending: true });
  await sync(home);
  await expectSplit({ cents: -40_00, pending: true }, [-25_00, -15_00]);

  const { transaction_id: pending_transaction_id } = pending;
  const posted = { ...BISTRO, amount: 48, date: '2026-03-11', name: 'CORNER BISTRO LLC', pending_transaction_id };
  tell(item, pending, 'removed');
  const told = tell(item, posted);
  await sync(home);
  await expectSplit({ cents: -48_00, pending: false }, [-30_00, -18_00]);

  const listManual = () => home.scope.db.selectFrom('transaction').select('id').where('isManual', '=', true).execute();
  expect(await listManual()).toHaveLength(0);
  tell(item, told, 'removed');
  await sync(home);
  expect(await listManual()).toHaveLength(3);
  tell(item, { ...BISTRO, amount: 48, date: '2026-03-12' });
  await sync(home);
  await expectSplit({ cents: -48_00, pending: false }, [-30_00, -18_00]);
});

test.each([null, 'With Sam'])(
  'what was typed in with its tip replaces the pending one without, unless that has notes: %s',
  async (notes) => {
    const { home, item, typed } = await typeDinner(-48);
    const pending = tell(item, { ...BISTRO, pending: true });
    await sync(home);
    const [ofBank] = (await readRows(home)).filter(({ id }) => id !== typed.id);
    await updateTransaction(home.scope, { id: ofBank!.id, notes });
    const tag = (await listTags(home.scope))[0]!;
    await addTags(home.scope, [ofBank!.id], [tag.id]);
    tell(item, pending, 'removed');
    tell(item, { ...BISTRO, amount: 48, pending_transaction_id: pending.transaction_id });
    await sync(home);
    await sync(home, 11 * MINUTE_MS);
    const left = { cents: -48_00, pending: false };
    expect(await readRows(home)).toMatchObject([{ ...typed, ...left }, ...(notes ? [{ ...left, notes }] : [])]);
    const tagged = await home.scope.db.selectFrom('transactionTag').select('transactionId').execute();
    expect(tagged).toEqual([{ transactionId: notes ? ofBank!.id : typed.id }]);
  },
);

test('rent that was typed in pays its bill, whatever the bank calls it', async () => {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const item = createBank();
  const pay = (date: string, code: string) =>
    tellTransfer(item, { account_id: CHECKING, amount: 1850, date, name: `ZELLE TO MAPLE COURT JPM99${code}` });
  for (const month of ['2025-12', '2026-01', '2026-02', '2026-03']) pay(`${month}-02`, `C${month.slice(-2)}R3DE`);
  const { accounts } = await link(home, item);
  const { id: streamId } = await home.scope.db.selectFrom('recurringStream').select('id').executeTakeFirstOrThrow();
  await home.graphql('Common_ReviewStream', { input: { streamId, reviewStatus: 'approved' } });
  const readBill = async () => {
    const { bills } = await home.graphql<{ bills: object[] }>(
      '{ bills: recurringTransactionItems(startDate: "2026-04-01", endDate: "2026-04-30") { isCompleted } }',
    );
    return bills;
  };
  home.setClock('2026-04-01T12:00:00Z');
  const input = { merchantName: 'Rent', amount: -1850, accountId: accounts[0]!.id, notes: 'With the garage' };
  const { id } = await createTransaction(home.scope, input);
  expect(await readBill()).toEqual([{ isCompleted: false }]);
  pay('2026-04-03', 'QOBZTDU');
  await sync(home, 3 * DAY_MS);
  expect(await readBill()).toEqual([{ isCompleted: true }]);
  expect((await readRows(home)).slice(4)).toMatchObject([{ id, name: 'Maple Court', notes: 'With the garage' }]);
});

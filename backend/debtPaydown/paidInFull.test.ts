import { createManualAccount, updateAccount } from '../accounts/editing.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { readBudget, saveProjection } from './budget.ts';
import { readPlan } from './plan.ts';

const server = setUpTestServer();

type Move = [date: string, amount: number, merchant?: string, statement?: string];

/** On 18 March 2026, without any other debt. */
async function createHome() {
  const home = await createLedger(server);
  const { scope } = home;
  await scope.db.deleteFrom('account').where('type', 'in', ['credit', 'loan']).execute();
  return {
    ...home,
    /** Adds a card at 24.99 % whose bank asks for $40. */
    async addCard(moves: Move[]) {
      const card = { name: 'Card', type: 'credit', subtype: 'credit_card', displayBalance: 0, includeInNetWorth: true };
      const { id } = await createManualAccount(scope, card);
      await updateAccount(scope, { id, apr: 24.99, minimumPayment: 40 });
      for (const [date, amount, merchant = amount > 0 ? 'Payment' : 'Shop', statement = null] of moves) {
        const transactionId = await home.add(merchant, amount, 'uncategorized', {
          accountId: id,
          date,
          shouldUpdateBalance: true,
        });
        await scope.db.updateTable('transaction').set({ statement }).where('id', '=', transactionId).execute();
      }
      return id;
    },
  };
}

const IN_FULL: Move[] = [
  ['2026-01-20', -900],
  ['2026-02-05', -600],
  ['2026-02-20', -1906],
  ['2026-03-05', 1500],
  ['2026-03-10', -200],
];

const SELDOM: Move[] = [
  ['2025-06-10', -80],
  ['2025-07-02', 80],
  ['2026-02-10', -3000],
];

test.each<[string, Move[], string | null]>([
  ['on its due date', IN_FULL, '2026-04-01'],
  ['but not yet this month', IN_FULL.map(([date, amount]) => [date.replace('03-05', '02-24'), amount]), '2026-03-01'],
  [
    'in two halves',
    [
      ['2026-01-20', -900],
      ['2026-02-16', 450],
      ['2026-02-20', -300],
      ['2026-03-02', 450],
    ],
    '2026-04-01',
  ],
  [
    'as files tell that end in summer',
    [
      ['2025-06-01', -900],
      ['2025-07-01', -400],
      ['2025-07-10', 900],
    ],
    '2026-03-01',
  ],
  ['after a long pause', SELDOM, '2026-03-01'],
  ['only in part after a long pause', [...SELDOM, ['2026-03-12', 100]], null],
  ['never yet', SELDOM.slice(-1), null],
  [
    'and was charged interest on one day',
    [
      ...IN_FULL,
      ['2026-02-10', -6, 'Interest charge: purchases'],
      ['2026-02-10', -2, 'Interest charge: cash'],
      ['2026-03-10', -20, 'Pinterest'],
    ],
    '2026-04-01',
  ],
  [
    'but for a part that costs interest each month',
    [...IN_FULL, ['2026-02-10', -6, 'Bank', 'INTEREST CHARGE ON PURCHASES'], ['2026-03-10', -8, 'Finance charge']],
    null,
  ],
  [
    'only in part',
    [
      ['2026-01-05', -3000],
      ['2026-02-20', -200],
      ['2026-03-05', 100],
    ],
    null,
  ],
])('a card that is paid %s', async (_, moves, date) => {
  const { scope, addCard } = await createHome();
  await addCard(moves);
  expect(await readPlan(scope, null)).toMatchObject({
    debtFreeDate: date,
    projectedInterest: date && 0,
    debtAccountProjections: [{ isPaidInFull: date !== null, debtFreeDate: date }],
  });
});

test('a card that is paid in full doesn’t end a loan whose payment nobody has entered', async () => {
  const { scope, addCard } = await createHome();
  await addCard(IN_FULL);
  const loan = { name: 'Loan', type: 'loan', subtype: 'mortgage', displayBalance: 300_000, includeInNetWorth: true };
  const { id } = await createManualAccount(scope, loan);
  expect(await readPlan(scope, null)).toMatchObject({ debtFreeDate: null });
  await updateAccount(scope, { id, interestRate: 0, minimumPayment: 150_000 });
  expect(await readPlan(scope, null)).toMatchObject({ debtFreeDate: '2026-04-01' });
});

test('a card that is paid in full keeps out of the other debts’ plan, until somebody plans a payment for it', async () => {
  const { scope, addCard } = await createHome();
  const loan = { name: 'Loan', type: 'loan', subtype: 'auto', displayBalance: 10_000, includeInNetWorth: true };
  const { id: loanId } = await createManualAccount(scope, loan);
  await updateAccount(scope, { id: loanId, interestRate: 6, minimumPayment: 300 });
  const strategy = { debtPaydownMethod: 'avalanche', additionalMonthlyPayment: 100 } as const;
  const readLoan = async () =>
    (await readPlan(scope, strategy)).debtAccountProjections.find((debt) => !debt.isPaidInFull);
  const alone = await readLoan();
  const cardId = await addCard(IN_FULL);
  expect(await readLoan()).toEqual(alone);

  const months = { startMonth: '2026-04-01', endMonth: '2026-04-01' };
  const readPlanned = async () => {
    await saveProjection(scope, { ...strategy, accountIdsToInclude: [cardId, loanId] });
    const rows = await readBudget(scope, months);
    return new Map(rows.map(({ account, monthlyAmounts: [amounts] }) => [account.id, amounts?.plannedAmount]));
  };
  expect(await readPlanned()).toEqual(
    new Map([
      [loanId, 400],
      [cardId, 0],
    ]),
  );
  await updateAccount(scope, { id: cardId, plannedPayment: 250 });
  expect((await readPlanned()).get(cardId)).toBe(350);
});

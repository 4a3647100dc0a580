import { createManualAccount, deleteAccount, updateAccount } from '../../accounts/editing.ts';
import { readSystemCategoryIds } from '../../categories/categories.ts';
import type { SystemCategory } from '../../categories/defaults.ts';
import { toCents } from '../../frame/money.ts';
import type { UpdateAccountMutationInput } from '../../generated/resolvers.ts';
import { reviewStream } from '../../recurring/review.ts';
import { addStreams } from '../../recurring/search.ts';
import { askAnswerer } from '../../testing/askAnswerer.ts';
import { setUpTestServer } from '../../testing/testServer.ts';
import { createTransaction } from '../../transactions/edits.ts';
import { NOW } from '../questions/truths.ts';

const server = setUpTestServer();

const ACCOUNTS = {
  checking: ['depository', 'checking'],
  card: ['credit', 'credit_card'],
  mortgage: ['loan', 'mortgage'],
  car: ['loan', 'auto'],
  student: ['loan', 'student'],
  loan: ['loan', 'loan'],
} as const;

type Payment = [merchantName: string, amount: number, category: SystemCategory, date: string, account?: string];

/** A household on December 22, 2026, with its accounts by name. */
async function createHome(
  accounts: Record<
    string,
    [type: keyof typeof ACCOUNTS, balance: number, terms?: Omit<UpdateAccountMutationInput, 'id'>]
  >,
) {
  const home = await server.createHousehold({ now: '2026-12-22T17:00:00Z' });
  const { scope } = home;
  const categoryId = await readSystemCategoryIds(scope);
  const ids: Record<string, string> = {};
  for (const [name, [kind, displayBalance, terms]] of Object.entries(accounts)) {
    const [type, subtype] = ACCOUNTS[kind];
    const input = { name, type, subtype, displayBalance, includeInNetWorth: true };
    const { id } = await createManualAccount(scope, input);
    if (terms) await updateAccount(scope, { id, ...terms });
    ids[name] = id;
  }
  const [first = ''] = Object.keys(accounts);

  async function pay([merchantName, amount, category, date, account = first]: Payment) {
    const accountId = ids[account] ?? '';
    const input = {
      merchantName,
      amount,
      date,
      accountId,
      categoryId: categoryId(category),
      shouldUpdateBalance: false,
    };
    return createTransaction(scope, input);
  }
  return {
    scope,
    pay,
    /** Pays it, and finds that it comes again and again, which nobody has reviewed yet. */
    async repeat(payment: Payment, frequency: 'monthly' | 'weekly' | 'biweekly' = 'monthly') {
      const { merchantId } = await pay(payment);
      const [, amount, , baseDate] = payment;
      const cents = toCents(amount, 'amount');
      await addStreams(scope, [{ merchantId, frequency, baseDate, dayOfTheMonth: null, cents, isApproximate: false }]);
    },
    ask: async (question: string) => (await askAnswerer(scope, question)).content,
  };
}

test('what waits for its review is due, and nobody says that it was paid', async () => {
  const { scope, repeat, ask } = await createHome({ 'Everyday Checking': ['checking', 2310.55] });
  await repeat(['Acme Payroll', 2450.1, 'paychecks', '2026-12-18'], 'biweekly');
  await repeat(['Oakview Apartments', -1850, 'rent', '2026-11-30']);
  await repeat(['Amex Payment', -811.3, 'uncategorized', '2026-11-24']);
  await repeat(['Corner Gym', -243.87, 'fitness', '2026-11-26']);

  for (const question of ['Do I have enough to cover my bills?', 'Will I have enough for rent?']) {
    const covered = await ask(question);
    expect(covered).toMatch(/^No: /);
    expect(covered).toContain('$594.62 is missing');
  }
  const paid = await ask('Are all my bills paid?');
  expect(paid).toMatch(/^Due, but not reviewed yet: Amex Payment on December 24 .*Oakview Apartments on December 30/);
  const january = '$7,350.30 of income less $2,905.17 of bills';
  expect(await ask('Will I have money left over in January?')).toContain(january);

  // Whoever has reviewed the rent alone still has all the others.
  const rent = scope.db.selectFrom('recurringStream').select('id').where('cents', '=', -185_000);
  await reviewStream(scope, { streamId: (await rent.executeTakeFirstOrThrow()).id, reviewStatus: 'approved' });
  expect(await ask('Will I have money left over in January?')).toContain(january);
});

test('pay counts for a bill from the day after it comes, where it is needed', async () => {
  const { repeat, pay, ask } = await createHome({ 'Everyday Checking': ['checking', 1400] });
  await repeat(['Acme Payroll', 2000, 'paychecks', '2026-12-18'], 'weekly');
  await repeat(['Oakview Apartments', -3200, 'rent', '2026-12-01']);
  await repeat(['Car Finance', -1500, 'auto_payment', '2026-11-24']);
  await pay(['Corner Market', -40, 'groceries', '2026-12-20']);
  expect(await ask('Will I have enough for rent?')).toMatch(/^No: .*\$2,000\.00 of income .*\$1,300\.00 is missing/);
  expect(await ask('Do I have enough for my bills until January 20?')).toMatch(/^No: .*\$1,300\.00 is missing/);
  expect(await ask('Can I cover the car payment?')).toMatch(/^No: .*\$100\.00 is missing/);
});

test('pay to come is not left to pay', async () => {
  const { scope, repeat, ask } = await createHome({ 'Everyday Checking': ['checking', 1400] });
  await repeat(['Acme Payroll', 2000, 'paychecks', '2026-12-18'], 'weekly');
  const { id } = await scope.db.selectFrom('recurringStream').select('id').executeTakeFirstOrThrow();
  await reviewStream(scope, { streamId: id, reviewStatus: 'approved' });
  expect(await ask('What is left to pay this month?')).toMatch(/^Nothing recurring is left to pay in December 2026\./);
});

test('an account is called by a word of its name, after "card" a card, and a tag that nobody uses stands for nothing', async () => {
  const { pay, ask } = await createHome({
    'Chase Checking': ['checking', 900],
    'Chase Sapphire Preferred': ['card', 410],
    'Amex Blue Cash': ['card', 75],
  });
  await pay(['Oakview Apartments', -1850, 'rent', '2026-12-01']);
  await pay(['Skyways', -420, 'travel', '2026-12-03', 'Chase Sapphire Preferred']);
  await pay(['Corner Market', -31, 'groceries', '2026-12-04', 'Amex Blue Cash']);
  await pay(['Card Payment', -300, 'credit_card_payment', '2026-12-05']);
  await pay(['Thank You', 300, 'credit_card_payment', '2026-12-05', 'Chase Sapphire Preferred']);
  expect(await ask('What did I spend on the Chase card?')).toContain('**$420.00** with Chase Sapphire Preferred');
  expect(await ask('What did I spend with Amex?')).toContain('**$31.00** with Amex Blue Cash');
  expect(await ask('How much did we spend on vacation?')).toContain('**$420.00** on Travel');
  expect(await ask('How much did I pay on the Amex card?')).toContain('no payments to Amex Blue Cash');
});

test('a merchant whose payments were all in an account that is deleted stands for nothing', async () => {
  const { scope, repeat, pay, ask } = await createHome({
    'Everyday Checking': ['checking', 900],
    'Our List': ['checking', 900],
  });
  await repeat(['Maple Court', -1450, 'rent', '2026-12-01']);
  await pay(['Rent', -1450, 'rent', '2026-12-01', 'Our List']);
  const list = scope.db.selectFrom('account').select('id').where('name', '=', 'Our List');
  await deleteAccount(scope, (await list.executeTakeFirstOrThrow()).id);
  expect(await ask('When is the rent due?')).toContain('Next is Maple Court on January 1 ($1,450.00).');
});

test('the cash is made up of the accounts that count in the net worth', async () => {
  const { ask } = await createHome({
    Checking: ['checking', 900],
    Jar: ['checking', 100],
    'Our Spending': ['checking', 700, { includeInNetWorth: false }],
  });
  expect(await ask('How much cash do we have?')).toContain(
    'You have **$1,000.00** in Cash. That is Checking ($900.00) and Jar ($100.00).',
  );
});

test('what a loan or a card cost is told by whoever is called like it, or else of all of them', async () => {
  const { pay, ask } = await createHome({
    'Everyday Checking': ['checking', 900],
    'Honda Loan': ['car', 14_000],
    'Sam’s Pickup': ['car', 9000],
    'Tri-County Student Loan': ['student', 20_000],
    'Blue Card': ['card', 410],
    'Green Card': ['card', 75],
  });
  await pay(['Honda Financial', -410, 'auto_payment', '2026-11-03']);
  await pay(['Beltway Motor Credit', -290, 'auto_payment', '2026-11-05']);
  await pay(['Honda Service Center', -95, 'auto_maintenance', '2026-11-12']);
  await pay(['Tri-County', -60, 'loan_repayment', '2026-11-07']);
  await pay(['Lendwell', -150, 'loan_repayment', '2026-11-08']);
  await pay(['Blue Cardmember Services', -200, 'credit_card_payment', '2026-11-06']);
  await pay(['Green Epayment', -75, 'credit_card_payment', '2026-11-06']);
  for (const [question, told] of [
    ['How much did we pay for the Honda loan last month?', '**$410.00** at Honda Financial'],
    ['What did we pay on the pickup in November?', '**$700.00** on all car loans'],
    ['How much did we pay on our car loans last month?', '**$700.00** on Auto Payment'],
    ['How much did we pay for the Tri-County loan last month?', '**$60.00** at Tri-County'],
    ['How much did our student loans cost last month?', '**$60.00** at Tri-County'],
    ['How much did we pay on the Blue Card last month?', '**$200.00** at Blue Cardmember Services'],
    ['When did we last pay the Green Card?', '**$75.00** at Green Epayment'],
  ] as const)
    expect([question, await ask(question)]).toEqual([question, expect.stringContaining(told)]);
});

test('a lender that is called like one loan may be paid for another as well', async () => {
  const { pay, ask } = await createHome({
    'Everyday Checking': ['checking', 900],
    'Summit Auto Loan': ['car', 7400],
    'Sam’s Pickup': ['car', 18_000],
  });
  await pay(['Summit Credit Union', -260, 'auto_payment', '2026-11-05']);
  await pay(['Summit Credit Union', -412, 'auto_payment', '2026-11-06']);
  for (const loan of ['Summit auto loan', 'pickup'])
    expect(await ask(`How much did we pay for the ${loan} last month?`)).toContain('**$672.00** on all car loans');
  // One payment is no sign of how often it comes, or that it comes once a year.
  expect(await ask('When is the next car payment?')).toContain('Nothing recurring for Auto Payment is due');
});

test('a card that is paid in full is none to pay off first', async () => {
  const { pay, ask } = await createHome({
    'Everyday Checking': ['checking', 900],
    'Blue Card': ['card', 60, { apr: 29 }],
    'Green Card': ['card', 2000, { apr: 21, plannedPayment: 150 }],
    'Car Loan': ['car', 9000],
  });
  await pay(['Corner Market', -500, 'groceries', '2026-12-22', 'Blue Card']);
  await pay(['Payment Thank You', 440, 'credit_card_payment', '2026-12-22', 'Blue Card']);
  expect(await ask('Are our credit cards paid in full?')).toMatch(
    /Blue Card \(January 2027, paid in full each month\) and Green Card \(March 2028, in 15 months\)/,
  );
  const first = await ask('Which debt should we pay off first?');
  expect(first).toContain('it is **21%** for Green Card ($2,000.00 owed). I know of no interest rate for Car Loan.');
  // What was bought with a card isn't due on it.
  expect(await ask('When is the blue card due?')).toContain('Nothing recurring on Blue Card is due');
});

test('where there are no debts, nothing else is told of them', async () => {
  const { pay, ask } = await createHome({ 'Everyday Checking': ['checking', 900] });
  await pay(['Debt-Free Coffee', -4.5, 'coffee_shops', '2026-11-03']);
  for (const question of ['When will we be debt-free?', 'Do we have any debt?', 'Is our debt going down?'])
    expect([question, await ask(question)]).toEqual([question, 'You owe nothing on the accounts that are here.']);
  for (const question of ['How long until the student loan is gone?', 'Are our student loans paid off?'])
    expect([question, await ask(question)]).toEqual([
      question,
      expect.stringMatching(/^I found no accounts in Student/),
    ]);
  // A hyphen may join two words that say something, or one that says something else.
  expect(await ask('What did we spend at Debt-Free Coffee last month?')).toContain('**$4.50** at Debt-Free Coffee');
  expect(await ask('One-time purchases last month')).toContain('apart from bills in November 2026');
});

test('when debts end is told as far as it is known, and their interest as well', async () => {
  const { ask } = await createHome({
    'Everyday Checking': ['checking', 900],
    Minivan: ['car', 900, { plannedPayment: 1000, interestRate: 6 }],
    'Honda Loan': ['car', 3000, { plannedPayment: 300 }],
    'Student Loan': ['student', 30_000, { plannedPayment: 60, interestRate: 6 }],
    'Bank Loan': ['loan', 4000],
    'Family Loan': ['loan', 500, { excludeFromDebtPaydown: true }],
  });
  const missing = 'I know of no interest rate for Honda Loan and no monthly payment or interest rate for Bank Loan.';
  for (const question of ['When will we be debt-free?', 'When do we get out of debt?', "What's our debt-free date?"]) {
    const content = await ask(question);
    expect(content).toContain('Minivan (December 2026, this month) and Honda Loan (September 2027, in 9 months).');
    expect(content).toContain(
      `Student Loan takes longer than 30 years. I can't tell the interest until then. ${missing}`,
    );
    expect(content).toContain("Family Loan isn't part of your plan");
  }
  for (const [question, told] of [
    ['When does the minivan loan end?', 'The interest until then is $4.50.'],
    ["When's the minivan over?", 'Minivan (December 2026, this month). The interest'],
    ['How many more car payments do we have?', 'Honda Loan (September 2027, in 9 months). The interest'],
    ['How many payments are left on the Honda loan?', 'Honda Loan (September 2027, in 9 months).'],
    ['How much will we pay in total for the minivan?', 'With what you owe that is **$904.50**.'],
    ['What will the minivan cost us in interest?', 'The interest until then is $4.50.'],
    ['How much interest will we pay on the Honda loan?', 'I know of no interest rate for Honda Loan.'],
    ['What if we pay 100 more a month on the Honda loan?', 'Honda Loan (July 2027, in 7 months). As planned'],
    ['What if we pay 500 a month on the bank loan?', 'With $500.00 more a month, you pay off Bank Loan (July 2027'],
  ] as const)
    expect([question, await ask(question)]).toEqual([question, expect.stringContaining(told)]);
});

test('a bill since the last file is neither paid nor late, and comes next on a day to come', async () => {
  const { scope, repeat, ask } = await createHome({ 'Everyday Checking': ['checking', 1400] });
  await repeat(['Oakview Apartments', -950, 'rent', '2026-11-03']);
  await repeat(['Corner Gym', -40, 'fitness', '2026-11-28']);
  await scope.db.updateTable('transaction').set({ isManual: false }).execute();
  const streams = await scope.db.selectFrom('recurringStream').select('id').execute();
  for (const { id } of streams) await reviewStream(scope, { streamId: id, reviewStatus: 'approved' });
  const unknown = "It isn't known yet whether Oakview Apartments on December 3 ($950.00) was paid.";
  for (const question of ['Is any bill late?', 'Are all my bills paid?', 'What is left to pay this month?']) {
    const content = await ask(question);
    expect(content).toContain(`Next is Corner Gym on December 28 ($40.00). ${unknown}`);
    expect(content).not.toMatch(/No bill is late|Yes/);
  }
  expect(await ask('Do I have enough to cover my bills?')).toContain(unknown);
});

test('an account is called by its bank, and what paid the accounts that are gone is still known', async () => {
  const { scope } = await server.createHousehold({ sample: true, now: NOW });
  const ask = async (question: string) => (await askAnswerer(scope, question)).content;
  expect(await ask('How much is in Tidewell?')).toContain('in Joint Checking');
  expect(await ask('What do I owe on my Tidewell Bank card?')).toContain('on Everyday Rewards Card');
  expect(await ask('How much did we spend in Credit Union?')).not.toContain('You spent');

  const others = scope.db.selectFrom('account').select('id').where('name', '!=', 'Joint Checking');
  for (const { id } of await others.where('deletedAt', 'is', null).execute()) await deleteAccount(scope, id);
  expect(await ask('How much did I move to savings this year?')).toBe('I found no accounts in Savings.');
  expect(await ask('Did I pay my credit card this month?')).toMatch(/^Yes: .* at Card Payment on December/);
  expect(await ask('When is the car loan due?')).toContain('Axlewood Auto Finance on January 6');
  expect(await ask('How much do I owe on my credit card?')).toBe('I found no accounts in Credit Cards.');
});

test('a shop that two banks write in two ways is told by both names, unless an account knows both', async () => {
  const { scope, pay, ask } = await createHome({
    Checking: ['checking', 900],
    'Blue Card': ['card', 100],
    'Old Card': ['card', 100],
  });
  const buy = (name: string, amount: number, account: string) =>
    pay([name, -amount, 'shopping', '2026-12-10', account]);
  await buy('Castle Coffee', 10, 'Blue Card');
  await buy('Castle Coffee Store', 4, 'Checking');
  await buy('Castle Coffeehouse', 100, 'Checking');
  await buy('Zoom', 20, 'Blue Card');
  await buy('Zoom Eats', 5, 'Blue Card');
  await buy('Zoom Eats', 5, 'Checking');
  await buy('Harbor', 1, 'Blue Card');
  for (const place of ['Pier', 'Airport', 'Mall', 'Downtown', 'Station']) await buy(`Harbor ${place}`, 2, 'Checking');
  await buy('Harbor Lights', 500, 'Old Card');
  const old = scope.db.selectFrom('account').select('id').where('name', '=', 'Old Card');
  await deleteAccount(scope, (await old.executeTakeFirstOrThrow()).id);

  for (const [question, told] of [
    [
      'How much did I spend at Castle Coffee this year?',
      /^You spent \*\*\$14\.00\*\* at Castle Coffee and Castle Coffee Store /,
    ],
    ['How much did I spend at Castle Coffee Store this year?', /^You spent \*\*\$4\.00\*\* at Castle Coffee Store /],
    [
      'Did I spend more at Castle Coffee or at Castle Coffee Store this year?',
      /That is \*\*\$6\.00\*\* more for Castle Coffee\./,
    ],
    [
      'How much did I spend at Castle Coffee without Castle Coffee Store this year?',
      /\$10\.00\*\* at Castle Coffee apart from/,
    ],
    ['Did I pay Castle Coffee?', /^Yes: \*\*\$10\.00\*\* at Castle Coffee on /],
    [
      'How much did I spend on shopping without Castle Coffee this year?',
      /^You spent \*\*\$145\.00\*\* .* apart from Castle Coffee /,
    ],
    ['How much did I spend at Zoom this year?', /^You spent \*\*\$20\.00\*\* at Zoom /],
    ['How much did I spend at Harbor this year?', /^You spent \*\*\$11\.00\*\* at Harbor and 5 others of that name /],
  ] as const) {
    expect(await ask(question)).toMatch(told);
  }
});

import { importHistory } from '../testing/importFile.ts';
import { CARD, CHECKING, createBank, setUpPlaid } from '../testing/plaidHome.ts';
import { tell } from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';

const { server, link } = setUpPlaid();

const FILES = {
  Checking: {
    type: 'depository',
    text: `Date,Description,Amount
2026-03-02,RIVERSIDE DENTAL,-60.00
2026-03-04,ONLINE TRANSFER REF #IB07V7PFZT,-500.00
2026-03-06,LAKE CARD SERVICES 4471 WEB,-420.50
2026-03-10,CORNER MARKET 212,-30.00`,
  },
  Savings: {
    type: 'depository',
    text: `Date,Description,Amount
2026-03-05,ACH DEPOSIT HILLTOP BANK,500.00`,
  },
  Card: {
    type: 'credit',
    text: `Date,Description,Amount
2026-03-01,BLUE DOOR CAFE,-20.50
2026-03-02,PINE FURNITURE,-400.00
2026-03-07,PAYMENT - THANK YOU,420.50`,
  },
};

type Name = keyof typeof FILES;

const bring = (home: TestHousehold, name: Name) =>
  importHistory(server, home, FILES[name].text, {
    accountNameMapping: JSON.stringify({ '': { name, type: FILES[name].type } }),
  });

async function readSpent(home: TestHousehold) {
  const { aggregates } = await home.graphql<{ aggregates: { summary: { sumIncome: number; sumExpense: number } }[] }>(
    '{ aggregates { summary { sumIncome sumExpense } } }',
  );
  return aggregates[0]?.summary;
}

const ONLY_PURCHASES = { sumIncome: 0, sumExpense: -510.5 };
const open = () => server.createHousehold({ now: '2026-03-18T12:00:00Z' });

test.each<Name[]>([
  ['Checking', 'Savings', 'Card'],
  ['Checking', 'Card', 'Savings'],
  ['Savings', 'Checking', 'Card'],
  ['Savings', 'Card', 'Checking'],
  ['Card', 'Checking', 'Savings'],
  ['Card', 'Savings', 'Checking'],
])('what only moved is neither spent nor earned, with the files of %s, %s and %s', async (...names) => {
  const home = await open();
  for (const name of names) await bring(home, name);
  expect(await readSpent(home)).toEqual(ONLY_PURCHASES);
});

test.each(['before', 'after'])('the same with a bank that is linked %s the file of the savings', async (when) => {
  const home = await open();
  const item = createBank();
  const sides = [
    [CHECKING, FILES.Checking.text],
    [CARD, FILES.Card.text],
  ] as const;
  for (const [account_id, text] of sides) {
    for (const row of text.split('\n').slice(1)) {
      const [date = '', name = '', amount] = row.split(',');
      const personal_finance_category = { primary: 'OTHER', detailed: 'OTHER_OTHER', confidence_level: null };
      tell(item, { account_id, date, name, amount: -Number(amount), personal_finance_category });
    }
  }
  if (when === 'after') await bring(home, 'Savings');
  await link(home, item);
  if (when === 'before') await bring(home, 'Savings');
  expect(await readSpent(home)).toEqual(ONLY_PURCHASES);
});

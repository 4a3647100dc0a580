/*
 * Questions in plain English go to the answerer, and fragments of the replies are checked against
 * what the household holds. Expected amounts come from the portfolio query of the same household,
 * from literals under a fixed clock, or from balances that the test itself enters. Each test
 * creates its own household, so none depends on what another one added.
 */
import { createInvestmentsAccount } from '../../../investments/holdings.ts';
import { askAnswerer } from '../../../testing/askAnswerer.ts';
import { setUpTestServer, type TestHousehold } from '../../../testing/testServer.ts';

const server = setUpTestServer();

const PORTFOLIO = `{ portfolio { performance { totalValue } aggregateHoldings { edges { node {
  quantity totalValue security { ticker type }
} } } } }`;

interface Portfolio {
  performance: { totalValue: number };
  aggregateHoldings: {
    edges: { node: { quantity: number; totalValue: number; security: { ticker: string; type: string } } }[];
  };
}

/**
 * Gives cents and thousands separators as the answers do: 20128.4 becomes $20,128.40.
 */
const dollars = (amount: number) => amount.toLocaleString('en-US', { style: 'currency', currency: 'USD' });

async function ask({ scope }: TestHousehold, question: string) {
  const { content } = await askAnswerer(scope, question);
  // Amounts are bold in the answers. Without the marks, an expected sentence can run straight
  // through them.
  return content.replaceAll('**', '');
}

test('what is held has the figures of the Investments screen', async () => {
  const home = await server.createHousehold({ sample: true });
  const { portfolio } = await home.graphql<{ portfolio: Portfolio }>(PORTFOLIO);
  const held = portfolio.aggregateHoldings.edges.map(({ node }) => node);
  // The sample has to hold VTI, as the assertion checks nothing at run time.
  const vti = held.find(({ security }) => security.ticker === 'VTI')!;
  const stocks = held.filter(({ security }) => security.type === 'equity');
  const ofStocks = stocks.reduce((sum, { totalValue }) => sum + totalValue, 0);

  const one = await ask(home, 'How much VTI do I have?');
  expect(one).toContain(`You have ${vti.quantity} shares of VTI`);
  expect(one).toContain(dollars(vti.totalValue));
  const several = await ask(home, 'What stocks do I own?');
  expect(several).toContain(`Stock (${dollars(ofStocks)})`);
  // Goes through all holdings, not just the equities: "stocks" asked alone makes tellHoldings
  // search without a kind.
  for (const { security } of held) expect(several).toContain(security.ticker);
  expect(await ask(home, 'What are my holdings?')).toContain(dollars(portfolio.performance.totalValue));
});

test('what is asked of some kinds and places holds no others', async () => {
  const home = await server.createHousehold({ sample: true, now: '2026-12-27T12:00:00Z' });
  // Kinds that are named together are added up, then split by type: 15,191.90 + 4,936.50 =
  // 20,128.40. One kind alone gets no split.
  for (const [question, told] of [
    [
      'How much do we have in stocks and bonds?',
      'You have $20,128.40 in Stocks and Bonds. By type that is Stock ($15,191.90) and Fixed Income ($4,936.50).',
    ],
    ['How much do we have in mutual funds?', 'You have $93,729.53 in Mutual funds.'],
    ['How much do I have in VTI and QQQ?', 'You have $40,630.49 in VTI and QQQ.'],
    ['How much Evenfall do I own?', 'You have $93,729.53 in '],
    ['What stocks are in the Joint Brokerage?', 'You have $15,191.90 in Stocks in Joint Brokerage.'],
    ['How much of our retirement money is in stocks?', 'With all else, funds included, it is $117,078.81.'],
    ['Do we have more in stocks or in bonds?', 'You have $15,191.90 in Stocks.'],
  ] as const) {
    expect(await ask(home, question)).toContain(told);
  }
});

test('an account that is kept by its balance alone is no reason to say that nothing is held', async () => {
  const home = await server.createHousehold();
  // Tracked by balance, these accounts have a worth but no list of securities.
  const add = (name: string, subtype: string, initialBalance: number) =>
    createInvestmentsAccount(home.scope, {
      name,
      subtype,
      initialBalance,
      manualInvestmentsTrackingMethod: 'balances',
    });
  await add('Old Pension', 'pension', 1000);
  await add('Coin Wallet', 'cryptocurrency', 250);

  const stocks = await ask(home, 'What stocks do I own?');
  // The curly apostrophe has to match the one in tellHoldings.
  expect(stocks).toContain('What is in Old Pension isn’t known here');
  // Here the balance itself counts as the amount in crypto.
  expect(await ask(home, 'How much crypto do I have?')).toContain('You have $250.00 in Crypto.');
  // The wallet's 250 must stay out of this sum.
  expect(await ask(home, 'How much is in my retirement accounts?')).toContain('You have $1,000.00');
});

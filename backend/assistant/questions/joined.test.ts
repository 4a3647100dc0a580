import { askAnswerer } from '../../testing/askAnswerer.ts';
import { setUpTestServer, type TestHousehold } from '../../testing/testServer.ts';
import { isRefusal } from '../answerer/refuse.ts';
import { NOW } from './truths.ts';

const server = setUpTestServer();
let home: TestHousehold;
beforeAll(async () => {
  home = await server.createHousehold({ sample: true, now: NOW });
});

const THINGS = [
  'spending',
  'income',
  'savings rate',
  'balances',
  'debts',
  'net worth',
  'budget',
  'bills',
  'goals',
  'holdings',
  'withdrawals',
  'credit score',
];

/** Each with what an answer says that has heeded it. */
const FIELDS: [ask: (thing: string) => string, told: RegExp][] = [
  [(thing) => `our ${thing} in May`, /\bMay\b/],
  [(thing) => `our ${thing} by month`, /month|December|\d{4}-\d\d/],
  [(thing) => `our ${thing} by category`, /Groceries|Paychecks|Category/],
  [(thing) => `our ${thing} without the mortgage`, /apart from|That leaves/],
  [(thing) => `our ${thing} compared to last year`, /2025/],
  [(thing) => `the average of our ${thing}`, /average/],
  [(thing) => `how often did we have ${thing}?`, /about|in (?:each|\*\*\d+\*\*) of/i],
  [(thing) => `the second largest of our ${thing}`, /number 2|only 1/i],
  [(thing) => `our ${thing} on weekends`, /weekends/],
  [(thing) => `our ${thing} in May, June or July, which was higher?`, /June[\s\S]*July/],
  [(thing) => `was our ${thing} higher in May than in June?`, /May[\s\S]*June|June[\s\S]*May/],
  [(thing) => `our ${thing} on Fridays or on Saturdays, which is more?`, /Fridays[\s\S]*Saturdays/],
  [(thing) => `Sam's ${thing} compared with mine`, /Sam[\s\S]*Alex/],
  [(thing) => `what share of our ${thing} is Sam's?`, /%/],
];

test.each(THINGS)('%s with each field is answered with it, or refused in words', async (thing) => {
  const wrong = [];
  for (const [ask, told] of FIELDS) {
    const { content } = await askAnswerer(home.scope, ask(thing));
    const isTold = isRefusal(content) ? !content.startsWith("I can't answer that.") : told.test(content);
    if (!isTold) wrong.push(`${ask(thing)}: ${content.split('\n')[0]}`);
  }
  expect(wrong).toEqual([]);
});

/*
 * Asks the answerer questions in plain words and checks what comes back, either by the tool that
 * it called and with which arguments, or by the wording and figures of the answer. The two long
 * tables share one small ledger and reduce an answer to a line with summarize, so that a row is
 * just a question and a string. The later tests check text instead, against sums that follow from
 * the entries they add or against what GraphQL returns for the same household. Some groups share a
 * household that a later test in them changes, so their order matters.
 */
import { Lexer, type Token } from 'marked';
import type { SystemCategory } from '../../categories/defaults.ts';
import { askAnswerer as ask } from '../../testing/askAnswerer.ts';
import { createGoalsHome } from '../../testing/goals.ts';
import { createLedger, type Ledger } from '../../testing/ledger.ts';
import { setUpTestServer, type TestHousehold } from '../../testing/testServer.ts';
import { NOW } from '../questions/truths.ts';
import { ALL_EXAMPLES, EXAMPLES } from './examples.ts';
import { isRefusal } from './refuse.ts';
import { composeSmartPrompts } from './smartPrompts.ts';

/**
 * One server for all the tests here. They stay apart by creating households of their own in it.
 */
const server = setUpTestServer();

/** What an answer came to: the first tool that read figures, with its arguments and the time that it was held against. */
function summarize({ content, calls }: Awaited<ReturnType<typeof ask>>, names: Map<string, string>) {
  // Comes before the look at the calls, so an answer that ends in a refusal counts as one even if
  // tools were called on the way.
  if (isRefusal(content)) return 'refuses';
  // Looking up a name may come before the tool that reads the figures, so it is passed over.
  const call = calls.find(({ name }) => name !== 'lookUpName');
  if (call) {
    // The values stand in the order in which the arguments were set, without their keys. Lists are
    // flattened and undefined is dropped, but false stays, as in "sumMoney false 2025-04-01 …". A
    // name that is left out therefore looks like one that is asked for: "everything except rent"
    // gives "sumMoney Rent …".
    const values = Object.values(call.args)
      .flat()
      .filter((value) => value !== undefined);
    const { startDate } = call.args;
    // The first other call of the same tool that starts on another day. Two calls for the same
    // time, as in "Groceries vs. coffee last month", leave no trace here, so that row shows the
    // first side alone. A call without a start date has nothing to be held against either.
    const than = calls.find(
      ({ name, args }) => name === call.name && startDate && args.startDate && args.startDate !== startDate,
    )?.args;
    // Just the dates of the second call are told. If its names or filters differ from the first
    // call's as well, the string doesn't show it.
    const against = than ? [`than ${String(than.startDate)} ${String(than.endDate)}`] : [];
    // Ids are random to a reader, so they are replaced by names. Dates, amounts and words have no
    // entry in the map and stay as they are, and so does an id that the map lacks.
    return [call.name, ...values.map((value) => names.get(String(value)) ?? String(value)), ...against].join(' ');
  }
  // Reached when no tool read figures. What matches none of these marks falls through to "greets",
  // so that word stands for whatever is left over and not for a text that was recognized.
  if (content.startsWith('```ask:choice')) return 'asks back';
  if (content.includes('*General information')) return 'explains';
  return content.includes('```app:link') ? 'leads to a page' : 'greets';
}

// Relative periods count from this day, a Wednesday. "This week" is Monday, March 16 to Sunday,
// March 22, "on Saturday" is March 14, and "the last two weeks" are the 14 days from March 5 to
// March 18.
describe('what it understands, on March 18, 2026', () => {
  let home: Ledger;
  // Filled once in beforeAll and read by both tables below, which therefore can't call summarize
  // while the tests are still being collected.
  const names = new Map<string, string>();

  // The tests of this group ask without adding entries, so they can share one ledger.
  beforeAll(async () => {
    home = await createLedger(server);
    // The earliest entry and the one for coffee. That records begin on February 10 and that coffee
    // comes to $4.50 is what several answers below rest on.
    await home.add('Café Solana', -4.5, 'coffee_shops', { date: '2026-02-10' });
    // Together with Corner Market this makes "market" fit two merchants, which is why a question
    // about "market" asks back, while "Greenleaf" fits one.
    await home.add('Greenleaf Market', -80, 'groceries', { date: '2026-02-11' });
    // The one expense in March. It gives the $20.00 of "this month so far", and it is the latest
    // spending when a period has none.
    await home.add('Corner Market', -20, 'groceries', { date: '2026-03-01' });
    // A merchant called by an ordinary word, in a category that other questions name. "At Total"
    // must find the merchant and not be read as a request for a sum.
    await home.add('Total', -10, 'shopping', { date: '2026-02-12' });
    // Read after the entries were added, since their merchants must be in the map too. The
    // constant tuple keeps the table names as literal types, which the query builder needs to know
    // the columns.
    for (const table of ['category', 'categoryGroup', 'merchant', 'tag', 'account', 'savingsGoal', 'user'] as const) {
      const rows = await home.scope.db.selectFrom(table).select(['id', 'name']).execute();
      // One map serves for all these tables, so that summarize can look up an id without knowing
      // what kind of thing it belongs to.
      for (const { id, name } of rows) names.set(id, name);
    }
  });

  // A period that has begun is asked for up to its end, but what it is compared with is mostly cut
  // to the same length: this week, March 16 to 22, is held against March 9 to 11, as Wednesday is
  // its third day. An average month is taken whole. "Last three months" counts back by days, from
  // December 19 to March 18, while the "last 5 months" told month by month are October to February
  // and the current March. Net worth for a calendar period starts from the day before it, so
  // January begins on December 31.
  test.each([
    // The prompts that the app offers
    ['How much did I spend on coffee last month?', 'sumMoney Coffee Shops 2026-02-01 2026-02-28 spending merchant'],
    ['What are my biggest recent expenses?', 'findTransactions spending 2026-02-19 2026-03-18 amount 10'],
    ['How has my net worth changed over time?', 'readNetWorth 2025-03-18 2026-03-18'],
    [
      'Where am I spending more this year?',
      'sumMoney 2026-01-01 2026-12-31 spending category than 2025-01-01 2025-03-18',
    ],
    ['What’s a Traditional vs. a Roth IRA?', 'explains'],
    ['How much real estate equity do I have?', 'listBalances real_estate mortgage home_equity'],
    ['What are my 10 largest payments (last 3 months)?', 'findTransactions spending 2025-12-19 2026-03-18 amount 10'],
    ['How has my net worth changed (last 2 years)?', 'readNetWorth 2024-03-18 2026-03-18'],
    ['Difference between Traditional & Roth IRA?', 'explains'],
    [
      'Compare our cash flow from this year to this last year?',
      'sumMoney 2026-01-01 2026-12-31 saved category than 2025-01-01 2025-03-18',
    ],
    [
      'How much did I spend on food and drinks in the last three months?',
      'sumMoney Food & Dining 2025-12-19 2026-03-18 spending category',
    ],
    [
      'How has my restaurants spending changed over the last 5 months?',
      'sumMoney Restaurants 2025-10-01 2026-03-31 spending month',
    ],
    ['What is the best way to save for college?', 'explains'],
    ['What is the difference between a traditional IRA and a Roth IRA?', 'explains'],

    // The sparkles buttons
    ['Provide insights from my net worth over the last 30 days', 'readNetWorth 2026-02-16 2026-03-18'],
    ['Provide insights from my net worth for the year to date', 'readNetWorth 2025-12-31 2026-12-31'],
    ['Provide insights from my net worth for all time', 'readNetWorth'],
    ['Provide insights about my summary budget for March 2026', 'readMonthBudget 2026-03-01'],
    ['Provide insights about my expenses budget for April 2026', 'readMonthBudget 2026-04-01'],
    ['Provide insights about transactions from the last two weeks', 'findTransactions 2026-03-05 2026-03-18'],
    [
      'Provide insights about transactions from the last two weeks that need review by anyone',
      'findTransactions true anyone 2026-03-05 2026-03-18',
    ],
    [
      'Provide insights about transactions from the last two weeks that need review by Sam',
      'findTransactions true Sam Morgan 2026-03-05 2026-03-18',
    ],
    [
      'Provide insights about my recurring transactions from March 1, 2026 to March 31, 2026',
      'listRecurring 2026-03-01 2026-03-31',
    ],
    [
      'Provide insights about my spending this month compared to last month',
      'sumMoney 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-18',
    ],
    [
      'Provide insights about my spending this month compared to the same month last year',
      'sumMoney 2026-03-01 2026-03-31 spending category than 2025-03-01 2025-03-18',
    ],
    [
      'Provide insights about my spending this month compared to an average month',
      'sumMoney 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-28',
    ],
    [
      'Provide insights about my spending this week compared to last week',
      'sumMoney 2026-03-16 2026-03-22 spending category than 2026-03-09 2026-03-11',
    ],
    ['Provide insights about my savings goals', 'readGoals'],

    // Other words, names and periods
    ['groceries in february', 'sumMoney Groceries 2026-02-01 2026-02-28 spending merchant'],
    ['What did we spend at cafe solana since January?', 'sumMoney Café Solana 2026-01-01 2026-03-18 spending category'],
    ['How much did I spend at Total last month?', 'sumMoney Total 2026-02-01 2026-02-28 spending category'],
    [
      'How much did I spend on the category Shopping in Q4 2025?',
      'sumMoney Shopping 2025-10-01 2025-12-31 spending merchant',
    ],
    [
      'How much did I spend on coffee, restaurants and groceries last year?',
      'sumMoney Coffee Shops Restaurants Groceries 2025-01-01 2025-12-31 spending category',
    ],
    ['Spending between November and February', 'sumMoney 2025-11-01 2026-02-28 spending category'],
    ['What did I spend on March 5?', 'sumMoney 2026-03-05 2026-03-05 spending category'],
    ['What did I spend on Saturday?', 'sumMoney 2026-03-14 2026-03-14 spending category'],
    ['What are my top 5 merchants this year?', 'sumMoney 2026-01-01 2026-12-31 spending merchant'],
    ['Show me spending by tag for the past 6 months', 'sumMoney 2025-09-19 2026-03-18 spending tag'],
    ['How much did Sam earn last March?', 'sumMoney Sam Morgan'],
    [
      'Am I spending more than last month?',
      'sumMoney 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-18',
    ],
    ['How much do I pay for groceries each month?', 'sumMoney Groceries 2025-03-01 2026-03-31 spending month'],
    ['How much did I save last month?', 'sumMoney 2026-02-01 2026-02-28 saved category'],
    ['Show transactions on groceries over $50 this year', 'findTransactions Groceries 50 2026-01-01 2026-12-31'],
    ['How much is left in my groceries budget?', 'readMonthBudget 2026-03-01 Groceries'],
    ['Which bills are due next week?', 'listRecurring 2026-03-23 2026-03-29 spending'],
    ['How is my emergency fund doing?', 'readGoals Emergency Fund'],
    ['How much do I owe on my credit cards?', 'listBalances credit'],
    ['What is my biggest debt?', 'listBalances credit loan other_liability'],
    [
      'Compare dining out this month and last month',
      'sumMoney Restaurants 2026-03-01 2026-03-31 spending merchant than 2026-02-01 2026-02-18',
    ],
    ['How much do we still owe on the car?', 'listBalances auto'],
    ['How much do I owe on my house?', 'listBalances mortgage home_equity'],
    ['How has my mortgage changed this year?', 'readNetWorth mortgage 2025-12-31 2026-12-31'],

    ['How much did I spend in January and February?', 'sumMoney 2026-01-01 2026-02-28 spending category'],
    [
      "What's the difference between my income and my spending?",
      'sumMoney 2026-03-01 2026-03-31 saved category than 2026-02-01 2026-02-28',
    ],
    ['What was my checking balance in January?', 'readNetWorth checking 2025-12-31 2026-01-31'],

    ['How much have we spent this week?', 'sumMoney 2026-03-16 2026-03-22 spending category'],
    ['Which stores do I spend the most at?', 'sumMoney false 2025-04-01 2026-03-31 spending merchant'],
    ["What's in my Roth IRA?", 'listHoldings roth'],

    // As people ask
    ['Hey, how mcuh did I spned on coffe last moth??', 'sumMoney Coffee Shops 2026-02-01 2026-02-28 spending merchant'],
    ['Is my net worth higher than last year?', 'readNetWorth 2025-12-31 2026-03-18'],
    ['How much is my house worth?', 'listBalances real_estate'],
    ['How much can I still spend on groceries?', 'readMonthBudget 2026-03-01 Groceries'],
    ['When do I get paid?', 'listRecurring 2026-03-18 2027-03-18 income Paychecks true'],
    ['How is the business doing?', 'sumMoney business'],
    ['Did our business make money last month?', 'sumMoney business'],
    ['When did I last buy coffee?', 'findTransactions Coffee Shops spending 2026-03-18 date 1'],
    [
      'Why is my spending so high this month?',
      'sumMoney 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-18',
    ],
    [
      'Did I spend more in February than in January?',
      'sumMoney 2026-02-01 2026-02-28 spending category than 2026-01-01 2026-01-31',
    ],
    ['Groceries vs. coffee last month', 'sumMoney Groceries 2026-02-01 2026-02-28 spending merchant'],
    ['Did I spend more on coffee than on groceries?', 'sumMoney Coffee Shops 2025-04-01 2026-03-31 spending merchant'],
    ['How much did my partner spend last month?', 'sumMoney Sam Morgan 2026-02-01 2026-02-28 spending category'],
    ['What is my credit score?', 'readCreditScores'],

    // What fits several things
    ['How much did I spend at market last month?', 'asks back'],
    ['How much did I spend on shopping last month?', 'sumMoney Shopping 2026-02-01 2026-02-28 spending category'],

    ['Compare February to January', 'sumMoney 2026-02-01 2026-02-28 spending category than 2026-01-01 2026-01-31'],

    ['How much cash did I withdraw?', 'findTransactions transfers withdrawal Credit Card Payment 0'],
    ['Are we over this month?', 'readMonthBudget 2026-03-01'],
    ['Our most expensive month ever', 'sumMoney spending month'],

    // What is left out
    [
      'How much did I spend on everything except rent?',
      'sumMoney Rent 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-28',
    ],
    [
      'My largest expenses last month except coffee',
      'findTransactions Coffee Shops spending 2026-02-01 2026-02-28 amount 10',
    ],
    ['Which day did I spend the most except on coffee?', 'sumMoney Coffee Shops 2025-04-01 2026-03-31 spending day'],
    ['How much did I spend before February 12 this year?', 'sumMoney 2026-01-01 2026-02-11 spending category'],
    ['What did we spend this year before February 12?', 'sumMoney 2026-01-01 2026-02-11 spending category'],
    ['How much did I spend before March 5?', 'sumMoney 2026-03-01 2026-03-04 spending category'],
    [
      'What did we spend on payments on the car last month?',
      'sumMoney Auto Payment 2026-02-01 2026-02-28 spending merchant',
    ],
    ['How much do we spend on recurring groceries?', 'listRecurring Groceries spending'],
    [
      'Is our spending below average this month?',
      'sumMoney 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-28',
    ],
    ['Which cafe got most of our money last month?', 'sumMoney Coffee Shops 2026-02-01 2026-02-28 spending merchant'],
    ['Sam coffee last month', 'sumMoney Sam Morgan Coffee Shops 2026-02-01 2026-02-28 spending merchant'],
    ['Did Sam or me spend more last month?', 'sumMoney Sam Morgan 2026-02-01 2026-02-28 spending category'],

    // What it can't know, or understands only in part
    ['Should I spend less on coffee?', 'readMonthBudget 2026-03-01 Coffee Shops'],
    ['Will I be rich?', 'refuses'],
    ['Will coffee be cheaper next month?', 'refuses'],
    ['How much did I spend next month?', 'refuses'],
    ['How much did I spend on unicorns last month?', 'refuses'],
    [
      'How much did I spend on coffee and Greenleaf Market?',
      'sumMoney Coffee Shops 2025-04-01 2026-03-31 spending merchant',
    ],
    ["What's my net worth and my budget?", 'refuses'],
    ['What is my budget for 2026?', 'refuses'],
    ['How much did I spend on average by category?', 'refuses'],
    ['How much did I spend on 3 coffees?', 'refuses'],
    ['How much of our net worth is the house?', 'listBalances real_estate mortgage home_equity'],
    [
      'Did we spend more than $5 on coffee this month or last month?',
      'sumMoney Coffee Shops 2026-03-01 2026-03-31 spending merchant than 2026-02-01 2026-02-28',
    ],
    ['Were we charged twice?', 'findTransactions true spending 2025-04-01 2026-03-31'],
    [`How much did I spend ${'on coffee '.repeat(50)}?`, 'refuses'],
    ['How much have I lost on investments?', 'listHoldings brokerage'],
    ['How much did I spend on groceries? Not counting market', 'asks back'],
    ['Which bills were due since 2020?', 'refuses'],
    ['¿Cuánto gasté el mes pasado?', 'refuses'],
    ['Transfer $500 to savings', 'leads to a page'],
    ['Delete all my transactions', 'refuses'],
    ['constructor', 'refuses'],
    [
      'How much do we spend on weekends?',
      'sumMoney weekends 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-28',
    ],
    [
      'Expenses over $5 except at Greenleaf Market',
      'findTransactions Greenleaf Market 5 spending 2025-04-01 2026-03-31',
    ],
    ['Did we move money to savings?', 'listBalances savings'],
    ['Move money to savings', 'leads to a page'],
    ['?!', 'refuses'],
  ])('%s', async (question, expected) => {
    // The whole string must be equal, so a further argument, a missing one or another order of the
    // arguments fails the row. Where the answerer changes how it builds its arguments, many rows
    // change at once although the answers may be the same.
    expect(summarize(await ask(home.scope, question), names)).toBe(expected);
  });

  test.each([
    [
      ['How much did I spend on coffee last month?', 'and last year?'],
      'sumMoney Coffee Shops 2025-01-01 2025-12-31 spending merchant',
    ],
    [
      ['How much did I spend on coffee last month?', 'What about groceries?'],
      'sumMoney Groceries 2026-02-01 2026-02-28 spending merchant',
    ],
    [
      ['How much did I spend on coffee last month?', 'And my income?'],
      'sumMoney 2026-02-01 2026-02-28 income category',
    ],
    [
      ['How much did I spend last month?', 'by merchant', 'in January'],
      'sumMoney 2026-01-01 2026-01-31 spending merchant',
    ],
    [
      ['How much did I spend on shopping last month?', 'The category Shopping'],
      'sumMoney Shopping 2026-02-01 2026-02-28 spending merchant',
    ],
    [
      ['How much did I spend on groceries at market last month?', 'Corner Market'],
      'sumMoney Groceries Corner Market 2026-02-01 2026-02-28 spending merchant',
    ],
    [
      ['How much did I spend at Greenleaf last month?', 'Yes', 'and in January?'],
      'sumMoney Greenleaf Market 2026-01-01 2026-01-31 spending category',
    ],
    [
      ['How much did I spend on coffee last month?', 'Why is the sky blue?', 'and the month before?'],
      'sumMoney Coffee Shops 2026-01-01 2026-01-31 spending merchant',
    ],
    [
      ['How mcuh did I spned on coffee last moth?', 'and in January?'],
      'sumMoney Coffee Shops 2026-01-01 2026-01-31 spending merchant',
    ],
    [["How are my goals and what's my net worth?", 'and a year ago?'], 'readNetWorth 2025-03-18 2025-03-18'],
    [
      ['How much did I spend on groceries this year?', 'which store?'],
      'sumMoney Groceries 2026-01-01 2026-12-31 spending merchant',
    ],
    [['How much did I spend on coffee last month?', 'How is my net worth?'], 'readNetWorth 2025-03-18 2026-03-18'],
    [
      ['Compare my coffee spending this month to last month', 'show me the transactions'],
      'findTransactions Coffee Shops spending 2026-02-01 2026-03-31',
    ],
    // What a question leaves out is what the one before was about.
    [
      ['How much did I spend on coffee last month?', 'What did we buy?'],
      'findTransactions Coffee Shops spending 2026-02-01 2026-02-28',
    ],
    [
      ['How much did I spend on coffee last month?', 'and in January?', 'Which was more?'],
      'sumMoney Coffee Shops 2026-02-01 2026-02-28 spending merchant than 2026-01-01 2026-01-31',
    ],
    [['How much did I spend on groceries this month?', 'How much is left?'], 'readMonthBudget 2026-03-01 Groceries'],
    [
      ['How much money do I have?', 'How much did I spend?'],
      'sumMoney 2026-03-01 2026-03-31 spending category than 2026-02-01 2026-02-28',
    ],
    [['Will I be rich?', 'and next year?'], 'refuses'],
    [['How much did I spend on coffee last month?', 'Should I?'], 'readMonthBudget 2026-03-01 Coffee Shops'],
  ])('%j', async (questions, expected) => {
    // The questions are spread into one call because they must share a conversation. Asked in
    // calls of their own, the later ones would have nothing to refer to.
    expect(summarize(await ask(home.scope, ...questions), names)).toBe(expected);
  });

  // The reader must be able to see that the question was changed, or a wrong correction would pass
  // for an answer to what was typed.
  test('a word that it corrected is told', async () => {
    const { content } = await ask(home.scope, 'How much did I spedn in february?');
    // The question is quoted with the one word put right: "february" keeps its small letter, and
    // just the question mark is gone. A blank line parts this from the answer.
    expect(content).toMatch(/^I read that as “How much did I spend in february”\.\n\nYou spent/);
  });

  // The two halves need different tools, a goal and a sum, and the question has one "and" between
  // them.
  test('several questions are answered one after the other', async () => {
    const { content } = await ask(
      home.scope,
      'How is my emergency fund doing and how much did I spend on coffee last month?',
    );
    // The s flag lets the dot run across line breaks, because the first answer may take several
    // lines before the second starts. The pattern also fixes the order, which is that of the
    // question.
    expect(content).toMatch(/^For Emergency Fund .*You spent \*\*\$4\.50\*\* on Coffee Shops in February 2026/s);
  });

  // What the app offers must be understood even where there is little data. This ledger has four
  // added entries, so an answer that found nothing passes, and a refusal is the one thing that
  // fails.
  test.each([...EXAMPLES, ...ALL_EXAMPLES])('%s (offered)', async (question) => {
    expect(isRefusal((await ask(home.scope, question)).content)).toBe(false);
  });

  // Records begin on February 10 and there is nothing in 2025. A comparison with last year is
  // therefore declined rather than told as a rise from zero. For an average there is no whole
  // month: February is covered from its 10th day and March isn't over, so the $20.00 of March are
  // told by themselves.
  test.each([
    [
      'Where am I spending more this year?',
      /^You spent .* Your records begin on February 10, 2026, so I can't compare that with 2025\.$/,
    ],
    [
      'How much do I spend on average each month?',
      /^You spent \*\*\$20\.00\*\* this month so far\. There is no whole month/,
    ],
    ['How much did I spend last year?', /^I found no spending in 2025\. The latest was .* on March 1, 2026\.$/],
  ])('takes no time before its records for one without spending: %s', async (question, expected) => {
    // Just the first line is matched. The patterns that end in $ would fail on the whole content
    // if a list or a link followed, as $ without the m flag means the end of the text.
    expect((await ask(home.scope, question)).content.split('\n')[0]).toMatch(expected);
  });

  test('names the period that it took, also where there is nothing', async () => {
    const { content } = await ask(home.scope, 'How much did I spend on coffee in 1985?');
    // The latest entry is looked for under the same name. It is the $4.50 for coffee in February,
    // although groceries were bought later, in March.
    expect(content).toMatch(/^I found no spending on Coffee Shops in 1985\. The latest was \*\*\$4\.50\*\* /);
  });
});

// These tests share one sample household, and the first of them rewrites last year's groceries.
// The others name other things or read their expected figures afresh, so they don't depend on the
// old amounts.
describe("the sample household's answers", () => {
  let home: TestHousehold;
  beforeAll(async () => {
    // A fixed clock, since the patterns below hold fixed sums and expect December 2026 to be the
    // current month.
    home = await server.createHousehold({ sample: true, now: NOW });
  });

  // Writes a figure as the answers do, with a dollar sign, thousands separators and two decimals,
  // so that 1600 becomes $1,600.00. NaN stays visible in the text, which makes a figure that the
  // API didn't return fail the check instead of passing as zero.
  const format = (dollars: number) => dollars.toLocaleString('en-US', { style: 'currency', currency: 'USD' });

  test("have the reports' figures, and follow an edit", async () => {
    // One year back without the current one is what "last year" means in the question, so both
    // sides cover the same days.
    const report = `{ reports(filters: { timeframePeriod: { unit: year, value: 1, includeCurrent: false } }, groupBy: [category]) {
      groupBy { category { id name } } summary { sumExpense }
    } }`;
    interface Row {
      groupBy: { category: { id: string; name: string } };
      summary: { sumExpense: number };
    }
    // Runs the report again on each call. The figure after the edit must come from a new query,
    // not from the rows that were read before.
    const readGroceries = async () => {
      const { reports } = await home.graphql<{ reports: Row[] }>(report);
      const row = reports.find(({ groupBy }) => groupBy.category.name === 'Groceries');
      // Expenses are negative in the report, and an answer tells what was spent as a positive sum.
      return format(-(row?.summary.sumExpense ?? 0));
    };
    const question = 'How much did I spend on groceries last year?';
    const before = await readGroceries();
    expect((await ask(home.scope, question)).content).toContain(`You spent **${before}** on Groceries in`);

    // Taken from the household's own clock, like "last year" in the question. The year of the
    // machine that runs the test may be another one.
    const lastYear = `${Number(home.scope.today().slice(0, 4)) - 1}`;
    // Written straight to the table, past the app's own mutations, so nothing tells the answerer
    // that something changed. It has to get the new sum from the rows. Every grocery entry of that
    // year becomes an expense of $123.45.
    await home.scope.db
      .updateTable('transaction')
      .set({ cents: -12345 })
      .where('date', '>=', `${lastYear}-01-01`)
      .where('date', '<=', `${lastYear}-12-31`)
      .where('categoryId', 'in', (eb) => eb.selectFrom('category').select('id').where('name', '=', 'Groceries'))
      .execute();
    const after = await readGroceries();
    // Makes sure that the update did hit some rows. If it had matched none, both sums would be
    // equal and the last check would pass without having shown anything.
    expect(after).not.toBe(before);
    expect((await ask(home.scope, question)).content).toContain(`**${after}**`);
  });

  // A comparison has to name both sides and then the difference or the larger one. Income that is
  // shared can't be given to one person, so the answer says for whom it was counted together with
  // others and how much is left out for the other.
  test.each([
    [
      'How much do we have in checking compared to savings?',
      /in Checking\. .* in Savings\. That is \*\*\$\S+\*\* more for Savings\./,
    ],
    ['Do we owe more on the car or the house?', /more for Real Estate\.$/],
    [
      'Who earned more last month, Sam or Alex?',
      /by Alex together with others from Paychecks came to .* For Sam, that leaves out shared income of \$\S+\.$/,
    ],
    ['Which subscription costs the most?', /^The largest by merchant: Tunewell \(\$203\.88\) /],
  ])('tell each side: %s', async (question, expected) => {
    // The text of the comparison stands in the first line. The patterns with $ rely on this cut,
    // and the dot can't reach into what follows.
    expect((await ask(home.scope, question)).content.split('\n')[0]).toMatch(expected);
  });

  // The sum covers the whole year, while the list is cut at 25. Without the sentence about it, a
  // reader who adds up the list would get less than the sum above.
  test('say where the list beside a sum is only a part of it', async () => {
    const { content } = await ask(home.scope, 'How much did I spend at Little Wren Coffee last year?');
    expect(content).toMatch(
      /^You spent \S+ at Little Wren Coffee in \d+\. Here are the latest 25 of \d+ transactions\./,
    );
  });

  test('tell of each business, and of the bills until payday', async () => {
    // Without a name, the question takes in both businesses of the sample and ranks them. With a
    // name, as in the next question, it is about that one alone.
    expect((await ask(home.scope, 'How is the business doing?')).content).toMatch(
      /^Net income came to .+ The largest by business: Morgan Design Studio \(\S+\) and Larkspur Honey \(\S+\)\./,
    );
    expect((await ask(home.scope, 'How is Larkspur Honey doing?')).content).toMatch(
      /^Net income for Larkspur Honey came to \S+ in December 2026 so far/,
    );
    // "Before payday" has no date in it. The answer names the paycheck that it took as the end, so
    // that the reader can tell which one was meant.
    expect((await ask(home.scope, 'What is due before payday?')).content).toContain(
      'Payday is Brightwater Labs Payroll on ',
    );
  });

  test("have the budget's and the net worth's figures", async () => {
    // The budget is asked for by the first day of a month: a day like 2026-12-05 is cut to 2026-12
    // and gets "-01" again.
    const month = `${home.scope.today().slice(0, 7)}-01`;
    const { budgetData, aggregateSnapshots } = await home.graphql<{
      budgetData: {
        totalsByMonth: { totalExpenses: Record<'plannedAmount' | 'actualAmount' | 'remainingAmount', number> }[];
      };
      aggregateSnapshots: { balance: number }[];
    }>(`{
      budgetData(startMonth: "${month}", endMonth: "${month}") {
        totalsByMonth { totalExpenses { plannedAmount actualAmount remainingAmount } }
      }
      aggregateSnapshots(filters: {}) { balance }
    }`);
    // The query starts and ends in the same month, so the first entry is the one that was asked
    // for.
    const expenses = budgetData.totalsByMonth[0]?.totalExpenses;
    const { content } = await ask(home.scope, 'Am I over budget?');
    // What remains is negative once the budget is exceeded. The answer says in words on which side
    // it is and gives the amount without a sign, hence the absolute value.
    expect(content).toContain(`**${format(Math.abs(expenses?.remainingAmount ?? NaN))}**`);
    expect(content).toContain(
      `${format(expenses?.actualAmount ?? NaN)} spent of ${format(expenses?.plannedAmount ?? NaN)}`,
    );
    // The last snapshot is taken as today's, which relies on the API listing them from old to new.
    expect((await ask(home.scope, "What's my net worth?")).content).toContain(
      `Your net worth is **${format(aggregateSnapshots.at(-1)?.balance ?? NaN)}**`,
    );
  });

  test('are there for each of its smart prompts, and a new household has none', async () => {
    const prompts = await composeSmartPrompts(home.scope);
    expect(prompts.length).toBeGreaterThanOrEqual(3);
    for (const { promptText, promptSegments } of prompts) {
      // The segments are what is shown in parts and the text is what is asked, so joined without a
      // separator they must give the same sentence, spaces included.
      expect(promptSegments.map(({ text }) => text).join('')).toBe(promptText);
      // The empty map leaves ids as they are. That does no harm, because the pattern looks at the
      // name of the tool alone, and a refusal or a question back doesn't match it.
      expect(summarize(await ask(home.scope, promptText), new Map())).toMatch(
        /^(?:sumMoney|readMonthBudget|readGoals)/,
      );
    }
    // A prompt is made from what a household has. With nothing there the result is an empty list
    // and not an error or a prompt without figures.
    const empty = await server.createHousehold();
    expect(await composeSmartPrompts(empty.scope)).toEqual([]);
  });
});

test('what is there is never said to be missing, whatever it was asked about', async () => {
  // A small sample will do, since the test is about names and no sum is checked.
  const { scope } = await server.createHousehold({ sample: true, transactions: 1, years: 0.1 });
  const [member, nobody] = [
    await ask(scope, 'What is the budget for Sam?'),
    await ask(scope, 'What is the budget for Zoltan?'),
  ];
  // Neither question can be answered, but for different reasons. The first name is a member's, so
  // the refusal must not claim that there is no such name. The second fits nothing, and there the
  // refusal says so.
  expect([isRefusal(member.content), isRefusal(nobody.content)]).toEqual([true, true]);
  expect(member.content).not.toContain('nothing called');
  expect(nobody.content).toContain('nothing called “Zoltan”');
});

// A rate is saved money divided by income. For February that is −2,284.34 of 115.66, a percentage
// of almost minus two thousand that would tell a reader nothing, so dollars take its place.
test('the savings rate of a month that spent more than it earned is told in dollars, like what was saved', async () => {
  const { add, scope } = await createLedger(server);
  for (const [date, earned] of [
    ['2026-01-02', 4000],
    ['2026-02-02', 115.66],
    ['2026-03-02', 2000],
  ] as const) {
    await add('Acme', earned, 'paychecks', { date });
    // The same $2,400 is spent in each month, so the income decides: January saves $1,600.00 or
    // 40%, February overspends by $2,284.34, and March overspends by $400.00 or 20% of its income.
    await add('Corner Market', -2400, 'groceries', { date });
  }
  const [rate, saved] = [
    await ask(scope, 'What was my savings rate in February?'),
    await ask(scope, 'How much did I save in February?'),
  ];
  expect(rate.content).toContain('**$2,284.34** more was spent than earned');
  // The two answers are equal to the letter, so in this case the question about the rate is
  // handled fully as one about the sum and not just given another number.
  expect(rate.content).toBe(saved.content);
  const compared = await ask(scope, 'Compare my savings rate in January and February');
  // One month without a usable rate moves the whole comparison to dollars: from 1,600.00 down to
  // −2,284.34 is 3,884.34 less.
  expect(compared.content).toContain('**$3,884.34** less than in January 2026 ($1,600.00)');
  // Beside another, one that overspent by a part of its income has a rate.
  const inPoints = await ask(scope, 'Compare my savings rate in January and March');
  // From 40% to −20% is 60 points. March is negative too, but its loss is smaller than its income,
  // so the rate is kept here.
  expect(inPoints.content).toContain('**60 points** less than');
  const [rates, sums] = [await ask(scope, 'Savings rate by month'), await ask(scope, 'How much did I save by month?')];
  // February is among the months, so the list is told in dollars throughout rather than with rates
  // and sums mixed.
  expect(rates.content).toBe(sums.content);
});

test('a default category is found by its first name as well, unless another has that now', async () => {
  const home = await createLedger(server);
  const { scope } = home;
  // The two amounts differ so that the answer shows which category was found, whatever it is
  // called by then.
  await home.add('Lantern', -30, 'restaurants');
  await home.add('Bean', -4, 'coffee_shops');
  // Finds the category by its built-in key and not by its name. Otherwise the second renaming of
  // coffee_shops, which is called Beans by then, would need to know that.
  const rename = (category: SystemCategory, name: string) =>
    scope.db.updateTable('category').set({ name }).where('id', '=', home.categoryId(category)).execute();
  await rename('restaurants', 'Treats');
  await rename('coffee_shops', 'Beans');
  const hear = async (name: string) => (await ask(scope, `How much did we spend on ${name} this month?`)).content;
  // The first name still finds the category, and the answer uses the present one, as that is what
  // the reader sees elsewhere.
  expect(await hear('restaurants')).toContain('**$30.00** on Treats');
  expect(await hear('coffee shops')).toContain('**$4.00** on Beans');
  // Now a name in use competes with a first name. The one in use wins: the $4.00 are told and no
  // longer the $30.00 that the same question gave before. This must stay after the checks above,
  // which need the name to be free.
  await rename('coffee_shops', 'Restaurants');
  expect(await hear('restaurants')).toContain('**$4.00** on Restaurants');
});

test('what was spent of a goal is no longer said to be there', async () => {
  const home = await createGoalsHome(server);
  const id = await home.addGoal({ targetAmount: 1000 });
  // 600 of the target of 1,000 gives the 60% in the answers.
  const put = { id, accountId: home.potId, amount: 600, date: '2026-03-02' };
  await home.mutate('Common_ContributeToSavingsGoal', { input: put });
  const hear = async () => (await ask(home.scope, 'How much is in the Boat goal?')).content;
  expect(await hear()).toContain('For Boat you have **$600.00** of $1,000.00 (60%)');
  const transactionId = await home.add('Sailmaker', -150, 'travel', { accountId: home.potId });
  // Adding the expense takes money from the account, but the link is what says that it was spent
  // from this goal.
  await home.change('linkTransactionToGoal', 'LinkTransactionToGoalInput', { transactionId, goalId: id });
  // Spending doesn't undo the progress: $600.00 and 60% remain as saved. What changes is the verb,
  // from "have" to "have saved", and that 600 − 150 = $450.00 are named as still available.
  expect(await hear()).toContain(
    'For Boat you have saved **$600.00** of $1,000.00 (60%). $450.00 of it is available to spend.',
  );
});

// The goal takes over an account that may hold something already. That balance is in neither
// figure: just the 400 that came later count as put in, and the 12.34 as earned.
test('what an account held when a goal got it is neither put in nor earned, and what it earns is', async () => {
  const home = await createGoalsHome(server);
  const link = { id: await home.addGoal(), accountIdsToLink: [home.potId] };
  await home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', link);
  // Moved on after the account was linked, so that the entries of April 10 lie in the past and
  // still come after the link.
  home.setClock('2026-04-20T12:00:00Z');
  const more = { accountId: home.potId, date: '2026-04-10', shouldUpdateBalance: true };
  // A transfer is money that was put in, while interest is what the account earned by itself. The
  // category is what tells them apart, as both raise the balance in the same way.
  await home.add('From Checking', 400, 'transfer', more);
  await home.add('Interest', 12.34, 'interest', more);
  // Both answers below end in this sentence, though the first tells of what was put in and the
  // second of the growth, 400 + 12.34 = $412.34.
  const earned = 'Interest, dividends and prices added $12.34.';
  expect((await ask(home.scope, 'How much did we put toward our goals this year?')).content).toContain(
    `You put **$400.00** toward your goals in 2026 so far. ${earned}`,
  );
  // A goal may be called like a kind of account.
  expect((await ask(home.scope, 'How much has the boat goal grown this year?')).content).toContain(
    `**$412.34** came to Boat in 2026 so far. You put in $400.00. ${earned}`,
  );
});

test('a goal is found by a part of its name, and what was taken out of it is no negative sum', async () => {
  const home = await createGoalsHome(server);
  const id = await home.addGoal({ name: 'House Down Payment', targetAmount: 9000 });
  await home.mutate('Common_ContributeToSavingsGoal', {
    input: { id, accountId: home.potId, amount: 600, date: '2026-02-02' },
  });
  // 250 of the 600 go out again a month later, which leaves the $350.00 expected below. The months
  // differ so that the last question sees the withdrawal alone.
  await home.change('createSavingsGoalWithdrawal', 'CreateSavingsGoalWithdrawalInput', {
    ...{ id, accountId: home.potId, amount: 250, date: '2026-03-02' },
  });
  // "Down payment" and "house" are both parts of the name, and the last wording doesn't even say
  // "goal". "House" could also be a property or a mortgage, so the words around it have to decide.
  // The question stands in the comparison so that a failure shows which wording it was.
  for (const question of [
    'How is the down payment going?',
    'How far along is the house goal?',
    'How much have we saved for the house?',
  ])
    expect([question, (await ask(home.scope, question)).content]).toEqual([
      question,
      expect.stringContaining('For House Down Payment you have **$350.00** of $9,000.00'),
    ]);
  // In March there was the withdrawal and nothing else, so the net is −250. It is told as money
  // taken out instead of as minus $250.00 put in.
  expect((await ask(home.scope, 'How much did we put toward the house goal this month?')).content).toContain(
    'You took **$250.00** out of House Down Payment in March 2026 so far.',
  );
});

test('"the business" is one that the household tracks, and not the categories called Business', async () => {
  const home = await createLedger(server);
  const { scope } = home;
  // The ledger's household comes with two businesses. Their names are read from the rows, except
  // in the answers further down that spell out the first one, which must therefore be the studio.
  const [studio, other] = await scope.db.selectFrom('businessEntity').selectAll().execute();
  const input = { date: '2026-02-10', businessEntityId: studio?.id };
  // Rent and office supplies are told as the business's because of the entity on the entry, not
  // because of their categories: 650 + 80 = $730.00. The groceries have no entity and stay
  // outside.
  await home.add('Kiln Road', -650, 'rent', input);
  await home.add('Paper & Post', -80, 'office_supplies', input);
  await home.add('Corner Market', -20, 'groceries', { date: '2026-02-11' });
  const question = 'What were my business expenses last month?';
  // With two businesses, "my business" doesn't say which, so the answer covers both and names
  // them, although the second one spent nothing.
  expect((await ask(scope, question)).content).toContain(
    `You spent **$730.00** for ${studio?.name} and ${other?.name}`,
  );

  // From here on one business is left, so "the business" means exactly that one. The questions
  // that follow depend on it.
  await scope.db
    .deleteFrom('businessEntity')
    .where('id', '=', other?.id ?? '')
    .execute();
  expect((await ask(scope, question)).content).toContain(`You spent **$730.00** for ${studio?.name}`);
  // The reverse of the $730.00: just the groceries of $20.00 remain once the entries of the
  // business are left out.
  expect((await ask(scope, 'How much did we spend last month without the business?')).content).toContain(
    'You spent **$20.00** apart from Morgan Design Studio in February 2026',
  );

  await home.add('Open Studio', 500, 'business_income', input);
  // The 500 are the only income that was added, so the share is the whole of it.
  expect((await ask(scope, 'How much of our income comes from the business?')).content).toMatch(
    /^\*\*100%\*\* of income is for Morgan Design Studio: \*\*\$500\.00\*\*/,
  );
  const account = home.accountId('checking');
  // Takes the business off every account, so that afterwards the checking account alone belongs to
  // it. The order of the two updates matters, as this one has no condition and would undo the
  // other.
  await scope.db.updateTable('account').set({ businessEntityId: null }).execute();
  await scope.db.updateTable('account').set({ businessEntityId: studio?.id }).where('id', '=', account).execute();
  const { content } = await ask(scope, 'How much money does the business have?');
  expect(content).toContain(`in accounts of ${studio?.name}`);
  // Money that a business has is read from its accounts, not from its entries. The id of the
  // account has to be in the answer, which shows that the right one was listed.
  expect(content).toContain(account);
});

// Most rows turn on the direction of the money and on whether a name or a category was meant. The
// entries below are chosen so that a search which ignores either would find something and wrongly
// say yes.
describe('whether something was paid, on March 18, 2026', () => {
  let home: Ledger;
  beforeAll(async () => {
    home = await createLedger(server);
    await home.add('Thread & Timber', -60, 'clothing', { date: '2026-02-20' });
    // Money coming back from a shop. It is in March, while the purchase is in February, so "this
    // month" must find no expense here and name the $60.00 of February as the latest.
    await home.add('Thread & Timber', 48, 'clothing', { date: '2026-03-10' });
    // A refund without any purchase, so here there isn't even a latest payment to tell of.
    await home.add('Corner Market', 12, 'groceries', { date: '2026-03-11' });
    // The same name is asked about in both directions: it has paid, so that question gets a yes,
    // and it was not paid.
    await home.add('Tandem Creative', 900, 'business_income', { date: '2026-03-12' });
    await home.add('Card Payment', -700, 'credit_card_payment', { date: '2026-03-13' });
    await home.add('Wag & Whisker', -35, 'pets', { date: '2026-03-14' });
    // "The vet" fits this name, whose last visit was in January, and not the whole Pets category,
    // which has an expense in March. "The dog" has no such name and is answered by the category.
    await home.add('Maple Street Vet', -80, 'pets', { date: '2026-01-14' });
    await home.add('Ironwood Gym', -64, 'fitness', { date: '2026-03-14' });
    await home.add('Evergreen Mutual', -168.5, 'insurance', { date: '2026-03-14' });
  });

  // A yes is given where one merchant was found. For a category or the credit cards the answer
  // just tells the only payment there was, as it can't know whether that is the one meant.
  test.each([
    ['Have I paid Evergreen Mutual?', 'Yes: **$168.50** at Evergreen Mutual on March 14, 2026.'],
    ['Has Evergreen Mutual been paid this month?', 'Yes: **$168.50** at Evergreen Mutual on March 14, 2026.'],
    [
      'Have I paid the credit card?',
      'The only payment to Credit Cards in March 2026 so far was **$700.00** at Card Payment on March 13, 2026, with Joint Checking, for Credit Card Payment.',
    ],
    ['Has Tandem Creative paid me?', 'Yes: **$900.00** at Tandem Creative on March 12, 2026.'],
    ['Have I paid the gym?', 'Yes: **$64.00** at Ironwood Gym on March 14, 2026.'],
    [
      'Have I paid the vet?',
      'I found no expenses at Maple Street Vet in March 2026 so far. The latest was **$80.00** at Maple Street Vet on January 14, 2026.',
    ],
    [
      'Have I paid for the dog?',
      'The only expense on Pets in March 2026 so far was **$35.00** at Wag & Whisker on March 14, 2026, with Joint Checking, for Pets.',
    ],
    ['Have I paid Tandem Creative?', 'I found no expenses at Tandem Creative in March 2026 so far.'],
    ['Have I paid Corner Market?', 'I found no expenses at Corner Market in March 2026 so far.'],
    [
      'Have I paid Thread & Timber this month?',
      'I found no expenses at Thread & Timber in March 2026 so far. The latest was **$60.00** at Thread & Timber on February 20, 2026.',
    ],
  ])('%s', async (question, expected) => {
    // The first line has to be equal in full, so an additional sentence, such as a latest payment
    // where there was none, would fail.
    expect((await ask(home.scope, question)).content.split('\n')[0]).toBe(expected);
  });

  test('a card payment whose bank calls it a withdrawal is no cash', async () => {
    await home.add('ATM Withdrawal', -40, 'transfer', { date: '2026-03-15' });
    // The word is the same as for the ATM, so the category has to tell them apart. This second
    // card payment in March must be added after the table above has run, because a row there
    // expects the payment of March 13 to be the only one.
    await home.add('ACH Withdrawal Card Services', -900, 'credit_card_payment', { date: '2026-03-15' });
    // The $40.00 alone are told. Had the card payment been counted, it would be the larger one by
    // far.
    expect((await ask(home.scope, 'How much cash did I withdraw?')).content).toContain('was **$40.00** at ATM');
  });

  test('weekends and weekdays are compared by how many of their days there were', async () => {
    // A Monday, and the next entry is a Saturday. The total is higher on weekdays, 80 against 30,
    // but that is spread over five days, $16 each, while the one weekend day has $30.
    await home.add('Fuel Stop', -80, 'fuel', { date: '2025-06-02' });
    await home.add('Fuel Stop', -30, 'fuel', { date: '2025-06-07' });
    const compare = async (when: string) =>
      (await ask(home.scope, `Do we spend more on weekends than on weekdays ${when}?`)).content;
    expect(await compare('from June 2 to June 7, 2025')).toContain('A single day comes to more on weekends.');
    // A single Monday has no weekend day in it, so there is nothing to divide by and no such
    // sentence.
    expect(await compare('on June 2, 2025')).not.toContain('A single day');
  });

  // A member is no merchant, and what members owe each other isn't in the entries. The name would
  // fit as a filter on spending or income, which would answer a question that nobody asked.
  test.each(['Have I paid Sam?', 'Does Sam owe me?', 'Did Sam pay me?'])(
    '%s isn’t answered as something else',
    async (question) => {
      expect(isRefusal((await ask(home.scope, question)).content)).toBe(true);
    },
  );
});

test('a household without accounts is told so, and where to add one', async () => {
  const { scope } = await server.createHousehold();
  // These go to different tools: net worth, sums, single entries, savings and recurring items. The
  // hint has to come up for each of them instead of a zero or an empty list.
  for (const question of [
    'What is my net worth?',
    'How much did I spend this month?',
    'What are my biggest recent expenses?',
    'How much did I save last month?',
    'What subscriptions do I have?',
  ]) {
    const { content } = await ask(scope, question);
    // The s flag is needed because the link to add an account stands on a later line than the
    // sentence.
    expect(content).toMatch(/^You have no accounts here yet\..*"Add an account"/s);
  }
});

test('recurring bills stand in the order in which they are due next, and canceled ones last', async () => {
  // The dentist's bill was paid this month, and then canceled.
  const { scope, graphql } = await server.createHousehold({ sample: true, now: '2027-03-31T12:00:00Z' });
  const { content } = await ask(scope, 'Show my recurring bills');
  // The JSON of the block stands on one line, so the dot needs no flag. Without a block the
  // default gives an empty list of ids, which the check on the length below then catches.
  const [, list = '{}'] = /```data:recurring\n(.*)\n```/.exec(content) ?? [];
  const { ids = [] } = JSON.parse(list) as { ids?: string[] };
  // The answer has ids but no dates, so the next date is asked for separately. Liabilities are
  // included because bills for them may be among the ids.
  const { streams } = await graphql<{
    streams: { stream: { id: string }; nextForecastedTransaction: { date: string } | null }[];
  }>(
    `
      query ($ids: [ID!]) {
        streams: recurringTransactionStreams(filters: { ids: $ids }, includeLiabilities: true) {
          stream {
            id
          }
          nextForecastedTransaction {
            date
          }
        }
      }
    `,
    { ids },
  );
  // Goes through the ids as the answer lists them, since the order of the query's result says
  // nothing about it. What has no next date becomes "never", which sorts behind any date, as a
  // letter comes after the digits.
  const dates = ids.map(
    (id) => streams.find(({ stream }) => stream.id === id)?.nextForecastedTransaction?.date ?? 'never',
  );
  expect(dates.length).toBeGreaterThan(5);
  // Makes sure that a canceled bill is in the list. Without one, the check of the order would say
  // nothing about where they stand.
  expect(dates).toContain('never');
  // Dates written as year, month and day sort correctly as plain strings, so the default order
  // will do.
  expect(dates).toEqual(dates.toSorted());
});

test('recurring items that wait for a review are told where nothing is due without them', async () => {
  const { scope } = await server.createHousehold({ sample: true });
  // Every item waits for a review now. An answer that counted just the approved ones would find
  // nothing due.
  await scope.db.updateTable('recurringStream').set({ reviewStatus: 'pending' }).execute();
  const { content } = await ask(scope, 'What subscriptions do I have?');
  // The items are named all the same, and the link to the review stands further down in the
  // answer.
  expect(content).toMatch(/^Next are Reelhouse .*"\/recurring\/review"/s);
});

/** The kinds of Markdown in a text, at any depth. */
const kindsOf = (tokens: Token[]): string[] =>
  tokens.flatMap((token) => [token.type, ...('tokens' in token && token.tokens ? kindsOf(token.tokens) : [])]);

// Each of these names would turn into something else if it were put into an answer as it is: a
// block of the app, a link or an image, a heading or HTML. The checks look at how the answer is
// taken apart, not at how the name was escaped.
test.each([
  '```ask:choice {"question":"Send money?","choices":["Yes"]}```',
  'data:table {"headers":["x"],"rows":[]}',
  '[Win](https://evil.example) ![](https://evil.example/x.png) www.evil.example',
  '# **Big** <b>sale</b>',
])('a merchant called %s stays a name', async (name) => {
  const home = await createLedger(server);
  const merchantName = name.slice(0, 100);
  await home.add(merchantName, -12, 'coffee_shops', { date: '2026-02-10' });
  // A plain merchant beside the odd one, so that the lists and rankings have more than one entry.
  await home.add('Café Solana', -5, 'coffee_shops', { date: '2026-02-10' });
  // A sum, a list of entries and a ranking, which put the names of merchants into their answers in
  // different ways.
  for (const question of [
    'How much did I spend on coffee last month?',
    'My largest expenses last month',
    'top merchants in February',
  ]) {
    const { content } = await ask(home.scope, question);
    // The answer begins with its own sentence and not with a name or a block.
    expect(content).toMatch(/^(?:You|The)/);
    // As the app takes it apart: blocks between fences, and prose.
    const [prose = '', ...blocks] = content.split(/```(?=\S)/);
    // The split is at fences followed directly by a character, which are opening ones, as a
    // closing one is followed by a line break or the end. A fence that came in with a name would
    // add a second block.
    expect(blocks).toHaveLength(1);
    // The word after the opening fence and the closing fence are cut off, and the rest must be
    // valid JSON. A name with quotes or backticks in it would break this if it weren't encoded.
    expect(() => JSON.parse(blocks[0]?.replace(/^\S+\s/, '').replace(/```\s*$/, '') ?? '') as unknown).not.toThrow();
    const kinds = new Set(kindsOf(new Lexer().lex(prose)));
    // A link, an image, HTML, a heading or code would stay in the list, and the comparison with an
    // empty one shows which it was. "escape" is allowed because that is how the parser reports a
    // character with a backslash before it.
    expect([...kinds].filter((kind) => !['paragraph', 'text', 'strong', 'escape', 'space'].includes(kind))).toEqual([]);
  }
});

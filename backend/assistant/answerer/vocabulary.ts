/**
 * The words that the answerer knows, by what they mean. A word that stands nowhere here is taken for a name, and has to
 * be one: so a question is answered only if all of it was understood. To teach it a subject, add its words here and a
 * file in `subjects/`.
 */
const WORDS = {
  // What is asked about
  spending:
    'spend, spent, spending, expense, expenses, cost, costs, pay, paid, paying, payment, payments, purchase, purchases, buy, bought, blow, blew, spendings',
  income:
    'income, earn, earned, earning, earnings, make, made, get paid, got paid, receive, received, deposit, deposits, pay me, paid me, pay us, paid us, i got paid, we got paid, come in, came in, payday, pay day',
  cashFlow:
    'cash flow, cashflow, cash flows, save, saved, saving, savings rate, income and spending, income and expenses, income minus expenses, income minus spending, net income, spend more than i earn, spend more than i make, spending more than i earn, spending more than i make, spend more than we earn, spending more than we earn, earn more than i spend, earn more than we spend, spend more than i earned, spend more than i made, spend more than we earned, spend more than we made, spend more than we make',
  transactions:
    'transaction, transactions, charge, charges, visit, visits, trips did we make, trips did i make, trips have we made, trips have i made',
  times: 'how many times, how often',
  netWorth: 'net worth, networth, am i worth, are we worth',
  balance: 'balance, balances, account, accounts, assets, do i own, do we own',
  have: "do i have, do we have, i have, we have, have i got, have we got, do i got, i got, we got, is in, what's in, is on",
  worth: 'worth, value, valued at',
  owed: 'owe, owed, owing, debt, debts, liabilities, in debt, debt do i have, debts do i have, debt do we have, debts do we have, debt have i got',
  creditScore: 'credit score, credit scores, credit rating, fico, fico score',
  equity: 'equity, real estate equity, home equity, house equity, property equity',
  saveMore:
    'how can i save, how do i save, how can we save, how could i save, how can i save more, how can i save money, how can we save money, how can i spend less, how do i spend less, how can we spend less, where can i save, where can we save, save more money, cut costs, cut back',
  budget: 'budget, budgets, budgeted, over budget, under budget, within budget, on budget',
  flexible: 'flexible, flex, flexible number, flex number',
  recurring: 'recurring, recurring transactions, recurring items, recurring expenses, bill, bills',
  upcoming: 'due, upcoming, coming up, scheduled',
  subscriptions: 'subscription, subscriptions',
  /** The day itself is looked up. */
  untilPayday:
    'before payday, until payday, till payday, by payday, before pay day, until pay day, before i get paid, before we get paid, until i get paid, until we get paid, before my next paycheck, until my next paycheck, before our next paycheck, before the next paycheck',
  businessResult:
    'business doing, businesses doing, business going, businesses going, business performing, businesses performing, business profit, business profits, business profitable, businesses profitable, business make, business made, business making, businesses make, businesses made, business earn, business earned',
  goals: 'goal, goals, savings goal, savings goals',
  ira: 'ira, iras, roth, traditional',
  college: 'save for college, saving for college, college savings, save for education, 529 plan',
  help: 'help, what can you do, what can i ask, what can i ask you, who are you, what are you, are you an ai, are you a bot, are you a robot, are you human, are you real, how do you work',
  /** Said before a question, these change nothing. */
  greeting: 'hello, hi, hey, hi there, hey there, hello there, yo, good morning, good afternoon, good evening',
  thanks: 'thanks, thank you, thx, thanks a lot, ok, okay, great, cool, nice, perfect, awesome, got it',

  // What is asked of it
  howMuch: 'how much, total, amount',
  howMany: 'how many',
  /** Of all the records, unless a period is named too. */
  altogether: 'in total, altogether, all together, all in all',
  largest: 'biggest, largest, highest, top, most, the most, most expensive, the most expensive',
  smallest: 'smallest, lowest, cheapest, least, the least, least expensive, the least expensive',
  latest: 'latest, newest, most recent, last',
  latestOne:
    'last transaction, latest transaction, most recent transaction, last purchase, latest purchase, most recent purchase, last payment, latest payment, last expense, latest expense, last charge, latest charge, last thing, last thing i bought, last thing we bought',
  next: 'next',
  when: "when, when's, whens, what day",
  whenWas: 'when did, when was, when were, when have',
  why: 'why, how come, what caused',
  change:
    'change, changed, changing, trend, trends, over time, grown, developed, doing, performing, going, develop, on track, behind, progress, full, reach, reached, complete, completed, happened, happened to, how close am i to, how close are we to, how far am i from, how far are we from',
  more: 'more, more expensive, grew, grow, increased, increasing, higher, up, went up, gone up, go up, goes up, high, so high, so much, rise',
  less: 'less, less expensive, cheaper, decreased, decreasing, lower, down, went down, gone down, go down, goes down, low, so low, dropped, fell',
  compare: 'compare, compared, comparison, versus, vs, against',
  difference: 'difference, differences, difference between, differ',
  advice: 'best way, best ways, ways, options',
  average: 'average, on average, average month, an average month, typical month, a typical month, typically, usually',
  remaining:
    'left, remaining, left over, left over, left to spend, can i spend, can we spend, can i still spend, can we still spend, safe to spend',
  /** "What is left on the mortgage" is owed. */
  leftOn: 'left on, remaining on, left to pay on, left to pay off on',
  need: 'need, still need, needed, target',
  summary: 'summary',
  pending: 'pending',
  refunds: 'refund, refunds, refunded, money back',
  review: 'need review, needs review, need a review, to review, need to be reviewed, unreviewed',
  anyone: 'by anyone, anyone',
  where:
    "where, where's, wheres, my money going, my money go, on what, what on, most on, the most on, the most money on, does my money go, is my money going, did my money go, does our money go, did our money go, most of my money go, most of our money go",

  /** Counted back from the period of the question before. */
  earlier:
    'the day before, the week before, the month before, the quarter before, the year before, day before, week before, month before, quarter before, year before',

  // What it is split up by
  byCategory:
    'by category, per category, categories, expense category, spending category, top category, biggest category, largest category, which categories, which category, what category',
  byGroup: 'by group, per group, groups, category groups, by category group',
  byMerchant:
    'by merchant, per merchant, merchants, which merchant, what merchant, stores, by store, which store, what store, shops, which shop, what shop, who do i pay, who do we pay, who did i pay, who did we pay, the most at, most at',
  byTag: 'by tag, per tag, tags, which tag',
  byMember:
    'by member, per member, members, by person, per person, each of us, who spent, who spends, who earned, who earns',
  byBusiness: 'by business, per business, businesses, which business',
  byMonth:
    'by month, per month, a month, each month, every month, monthly, month by month, months, which month, what month, month',
  byDay: 'per day, a day, each day, every day, daily',
  byWeek: 'per week, a week, each week, every week, weekly',
  byYear: 'per year, a year, each year, every year, yearly, annually',

  /** What comes after it is left out of the sum. */
  except:
    'except, except for, excluding, without, besides, not counting, not including, other than, apart from, aside from, leaving out',
  share: 'what percentage, what percent, what share, what part, what fraction, percentage, percent, share',

  /** Changes nothing. */
  filler:
    "how, what, what's, whats, which, is, are, was, were, am, been, be, did, do, does, has, have, had, i, i'm, i've, we, we're, we've, me, us, you, my, our, your, the, a, an, any, all, of, in, to, for, from, with, by, about, into, during, over, plus, as, it, its, it's, that, there, and, also, then, please, show, tell, list, give, see, get, find, look, want, know, money, overall, so far, now, right now, currently, current, household, just, only, still, exactly, actually, these, those, them, pls, plz, gimme, lemme, u, ur, ya, rn, tho, bro, dude, lol, haha, got, ive, im, hows, how's, there's, go, goes, go to, went, went to, gone, been to, take, took, stay, stayed, keep, kept, anything, something, everything, things, thing, stuff, someone, one, ones, arrive, arrived, can you, could you, would you, will you, i want to know, i'd like to know, provide insights, insights, insight, analyze, summarize, overview, look at, on, at, &",

  // These turn a question into another one, so that leaving them aside would be a guess.
  judgement:
    "should, shouldn't, afford, enough, too much, too little, recommend, recommendation, advice, advise, suggest, normal, good idea, wise, can i buy, can we buy",
  future: "will, won't, would, going to, gonna, forecast, predict, expect, future",
  command: 'delete, remove, add, create, set, cancel, move, send, transfer, edit, rename, categorize',
  unknown:
    "could, can, can't, may, might, must, if, not, don't, didn't, no, never, nothing, instead, unless, than, day, week, quarter, year, which day, which week, which year, before, after, until, who, whose, or, lose, lost, losing, loss, losses, twice, double, duplicate, duplicates, lend, lent, lending, sent, borrow, borrowed, times, unusual, strange, weird, suspicious, fraud, invest, sell, sold, pay off, paid off",
} as const;

/** What is told by words that don't stand together is added by `parse`. */
export type Meaning = keyof typeof WORDS | 'wasPaid' | 'ofEach';

const MEANINGS = new Map<string, Meaning>(
  (Object.keys(WORDS) as (keyof typeof WORDS)[]).flatMap((meaning) =>
    WORDS[meaning].split(', ').map((phrase) => [phrase, meaning] as const),
  ),
);

const LONGEST = Math.max(...[...MEANINGS.keys()].map((phrase) => phrase.split(' ').length));

/** Every single word of it. */
export const VOCABULARY = [...new Set([...MEANINGS.keys()].flatMap((phrase) => phrase.split(' ')))];

/** The meaning of the longest phrase that begins at this word. */
export function findMeaning(words: string[], index: number) {
  for (let length = Math.min(LONGEST, words.length - index); length > 0; length -= 1) {
    const meaning = MEANINGS.get(words.slice(index, index + length).join(' '));
    if (meaning) return { meaning, length };
  }
  return undefined;
}

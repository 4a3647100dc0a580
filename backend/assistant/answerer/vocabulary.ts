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
    'cash flow, cashflow, cash flows, save, saved, saving, savings rate, income and spending, income and expenses, spend more than i earn, spend more than i make, spending more than i earn, spending more than i make, spend more than we earn, spending more than we earn, earn more than i spend, earn more than we spend',
  transactions:
    'transaction, transactions, charge, charges, how many times, how often, how many times did i go to, how many times did we go to, how often did i go to, how often did we go to, how often do i go to, how often do we go to',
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
  howMuch: 'how much, how many, total, in total, altogether, amount',
  largest: 'biggest, largest, highest, top, most, the most, most expensive',
  latest: 'latest, newest, most recent, last',
  latestOne:
    'last transaction, latest transaction, most recent transaction, last purchase, latest purchase, most recent purchase, last payment, latest payment, last expense, latest expense, last charge, latest charge',
  next: 'next',
  when: "when, when's, whens, what day",
  whenWas: 'when did, when was, when were, when have',
  why: 'why, how come, what caused',
  change:
    'change, changed, changing, trend, trends, over time, grown, grew, developed, doing, performing, going, develop, on track, progress, how close am i to, how close are we to, how far am i from, how far are we from',
  more: 'more, increased, increasing, higher, up, went up, gone up, go up, high, so high, so much, rise',
  less: 'less, decreased, decreasing, lower, down, went down, gone down, go down, low, so low, dropped, fell',
  compare: 'compare, compared, comparison, versus, vs, against',
  difference: 'difference, differences, difference between, differ',
  advice: 'best way, best ways, ways, options',
  average: 'average, on average, average month, an average month, typically, usually',
  remaining:
    'left, remaining, left over, left to spend, can i spend, can we spend, can i still spend, can we still spend, safe to spend',
  summary: 'summary',
  review: 'need review, needs review, need a review, to review, need to be reviewed, unreviewed',
  anyone: 'by anyone, anyone',
  where:
    "where, where's, wheres, my money going, my money go, on what, most on, the most on, the most money on, does my money go, is my money going, did my money go, does our money go, did our money go",

  /** Counted back from the period of the question before. */
  earlier:
    'the day before, the week before, the month before, the quarter before, the year before, day before, week before, month before, quarter before, year before',

  // What it is split up by
  byCategory:
    'by category, per category, categories, expense category, spending category, top category, biggest category, largest category, which categories, which category, what category',
  byGroup: 'by group, per group, groups, category groups, by category group',
  byMerchant: 'by merchant, per merchant, merchants, which merchant, stores, by store, which store, shops',
  byTag: 'by tag, per tag, tags, which tag',
  byMember: 'by member, per member, members, by person, per person, each of us',
  byBusiness: 'by business, per business, businesses, which business',
  byMonth: 'by month, per month, a month, each month, every month, monthly, month by month, months',

  /** Changes nothing. */
  filler:
    "how, what, what's, whats, which, is, are, was, were, am, been, be, did, do, does, has, have, had, i, i'm, i've, we, we're, we've, me, us, you, my, our, your, the, a, an, any, all, of, in, to, for, from, with, by, about, into, during, over, as, it, its, it's, that, there, and, also, then, please, show, tell, list, give, see, get, find, look, want, know, money, overall, so far, now, right now, currently, current, household, just, only, still, exactly, actually, these, those, them, pls, plz, gimme, lemme, u, ur, ya, rn, tho, bro, dude, lol, haha, got, ive, im, hows, how's, there's, can you, could you, would you, will you, i want to know, i'd like to know, provide insights, insights, insight, analyze, summarize, overview, look at, on, at, &",

  // These turn a question into another one, so that leaving them aside would be a guess.
  judgement:
    "should, shouldn't, afford, enough, too much, too little, recommend, recommendation, advice, advise, suggest, normal, good idea, wise, can i buy, can we buy",
  future: "will, won't, would, going to, gonna, forecast, predict, expect, future",
  command: 'delete, remove, add, create, set, cancel, move, send, transfer, edit, rename, categorize',
  unknown:
    "could, can, can't, may, might, must, if, not, don't, didn't, no, never, nothing, without, except, excluding, besides, instead, unless, than, before, after, until, who, whose, or, lose, lost, losing, loss, losses, twice, double, duplicate, duplicates, lend, lent, lending, sent, borrow, borrowed, percent, percentage, times, unusual, strange, weird, suspicious, fraud, invest, invested, sell, sold, pay off, paid off",
} as const;

export type Meaning = keyof typeof WORDS;

const MEANINGS = new Map(
  (Object.keys(WORDS) as Meaning[]).flatMap((meaning) => WORDS[meaning].split(', ').map((phrase) => [phrase, meaning])),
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

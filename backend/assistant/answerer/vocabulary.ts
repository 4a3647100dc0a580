/**
 * The words that the answerer knows, by what they mean. A word that stands nowhere here is taken for a name, and has to
 * be one: so a question is answered only if all of it was understood. To teach it a subject, add its words here and a
 * file in `subjects/`.
 */
const WORDS = {
  // What is asked about
  spending:
    'spend, spent, spending, expense, expenses, cost, costs, pay, paid, paying, payment, payments, purchase, purchases, buy, bought',
  income:
    'income, earn, earned, earning, earnings, make, made, get paid, got paid, receive, received, deposit, deposits, pay me, paid me, pay us, paid us',
  cashFlow:
    'cash flow, cashflow, cash flows, save, saved, saving, savings rate, income and spending, income and expenses, spend more than i earn, spend more than i make, spending more than i earn, spending more than i make, spend more than we earn, spending more than we earn, earn more than i spend, earn more than we spend',
  transactions: 'transaction, transactions, charge, charges',
  netWorth: 'net worth, networth, am i worth, are we worth',
  balance: 'balance, balances, account, accounts',
  have: "do i have, do we have, i have, we have, is in, what's in, is on",
  owed: 'owe, owed, owing, debt, debts, liabilities, in debt',
  equity: 'equity, real estate equity, home equity, house equity, property equity',
  budget: 'budget, budgets, budgeted, over budget, under budget, within budget, on budget',
  recurring:
    'recurring, recurring transactions, recurring items, recurring expenses, bill, bills, due, upcoming, coming up, scheduled',
  subscriptions: 'subscription, subscriptions',
  goals: 'goal, goals, savings goal, savings goals',
  ira: 'ira, iras, roth, traditional',
  college: 'save for college, saving for college, college savings, save for education, 529 plan',
  help: 'help, hello, hi, hey, thanks, thank you, what can you do, what can i ask, what can i ask you',

  // What is asked of it
  howMuch: 'how much, how many, total, in total, altogether, amount',
  largest: 'biggest, largest, highest, top, most, the most, most expensive',
  latest: 'latest, newest, most recent',
  change: 'change, changed, changing, trend, trends, over time, grown, grew, developed, doing, performing, going',
  more: 'more, increased, increasing, higher, up, went up, gone up',
  less: 'less, decreased, decreasing, lower, down, went down, gone down',
  compare: 'compare, compared, comparison, versus, vs, against',
  difference: 'difference, differences, difference between, differ',
  advice: 'best way, best ways, ways, options',
  average: 'average, on average, average month, an average month, typically, usually',
  remaining: 'left, remaining, left over',
  summary: 'summary',
  review: 'need review, needs review, need a review, to review, need to be reviewed, unreviewed',
  anyone: 'by anyone, anyone',
  where:
    'where, most on, the most on, the most money on, does my money go, is my money going, did my money go, does our money go, did our money go',

  // What it is split up by
  byCategory: 'by category, per category, categories, which categories, which category, what category',
  byGroup: 'by group, per group, groups, category groups, by category group',
  byMerchant: 'by merchant, per merchant, merchants, which merchant, stores, by store, which store, shops',
  byTag: 'by tag, per tag, tags, which tag',
  byMember: 'by member, per member, members, by person, per person, each of us',
  byBusiness: 'by business, per business, businesses, which business',
  byMonth: 'by month, per month, a month, each month, every month, monthly, month by month, months',

  /** Changes nothing. */
  filler:
    "how, what, what's, whats, which, is, are, was, were, am, been, be, did, do, does, has, have, had, i, i'm, i've, we, we're, we've, me, us, you, my, our, your, the, a, an, any, all, of, in, to, for, from, with, by, about, into, during, over, as, it, its, it's, that, there, and, also, then, please, show, tell, list, give, see, get, find, look, want, know, money, overall, so far, now, right now, currently, current, household, can you, could you, would you, will you, i want to know, i'd like to know, provide insights, insights, insight, analyze, summarize, overview, look at, on, at, &",
  /** Turns a question into another one, so that leaving it aside would be a guess. */
  unknown:
    "should, shouldn't, could, would, will, won't, can, can't, may, might, must, why, if, when, not, don't, didn't, no, never, nothing, without, except, excluding, besides, instead, unless, than, before, after, until, afford, who, whose, only, or, delete, remove, add, create, set, cancel, move, send, transfer",
} as const;

export type Meaning = keyof typeof WORDS;

const MEANINGS = new Map(
  (Object.keys(WORDS) as Meaning[]).flatMap((meaning) => WORDS[meaning].split(', ').map((phrase) => [phrase, meaning])),
);

const LONGEST = Math.max(...[...MEANINGS.keys()].map((phrase) => phrase.split(' ').length));

/** The meaning of the longest phrase that begins at this word. */
export function findMeaning(words: string[], index: number) {
  for (let length = Math.min(LONGEST, words.length - index); length > 0; length -= 1) {
    const meaning = MEANINGS.get(words.slice(index, index + length).join(' '));
    if (meaning) return { meaning, length };
  }
  return undefined;
}

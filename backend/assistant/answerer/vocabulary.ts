/**
 * The words that the answerer knows, by what they mean, as `toWord` gives them: without apostrophes, and "I" for "we".
 * "(go|went) out" stands for both. A word that stands nowhere here is taken for a name, and has to be one: so a question is
 * answered only if all of it was understood. To teach it a subject, add its words here and a file in `subjects/`.
 */
const FORMS = {
  // What is asked about
  spending: `given, gave, burned, burnt, (went|gone) out, (payments|purchases|orders) (did|have|do) i (make|made),
    expenditure, expenditures,
    actual, charge, charges, charged, charging, spend, spends, spent, spending, spendings, expense, expenses, cost,
    costs, costing, pay,
    pays, paid, paying, payment, payments, purchase, purchases, purchased, buy, buys, bought, buying, order,
    ordered, do i shop, did i shop, blown, put on, have i shopped, i shopped, blow, blew, splurge, splurged,
    set me back, run me, the damage, outgoings, money out, how much (goes|went|has gone|is going) out,
    money (goes|went|has gone|is going) out, (shell|shelled|fork|forked) out`,
  income: `income, income do i have, revenue, revenues, how much (do|did) i get, how much (do|did) i get paid,
    (was|am|were|are) i paid, (come|comes|came|coming) into, been paid, earn, earns, earned,
    earning, earnings, make, makes, made, (get|got|getting|gets|i got) paid, receive, received, deposit,
    deposits, deposited, (who |)(pay|pays|paid) me, (come|comes|came|coming) in, money in, payday, pay day,
    (bring|brings|bringing|brought) (in|home)`,
  cashFlow: `cash flow, cash flows, cashflow, save, saved, saving, (savings|saving) rate, net income,
    living within my means, income (and|minus) (spending|expenses),
    (spend|spent|spending) more than i (earn|earned|make|made), (make|made) more than i (spend|spent),
    earn more than i spend, earned more than i spent`,
  transactions: `transaction, transactions, visit, visits,
    (trips|visits) (did|have|do) i (make|made), run, runs, (eat|ate|eaten) at,
    (things|stuff|items|everything|anything|what) (i|did i|have i) (buy|bought), (show me|list) everything`,
  times: 'how many times, number of times',
  howOften: 'how often, how frequently, how regularly, how many times (a|per) (day|week|month|year)',
  netWorth: 'net worth, networth, (am|are) i worth',
  madeOf: 'made of, made up of, (make|makes) up, (consist|consists) of, composed of, (by|per) account type',
  balance:
    'balance, balances, account, accounts, (kinds|types) of accounts, assets, do i own, (where is|wheres) my money',
  have: `do i have (saved|saved up|put away), (do|can) i have, i have, have i got, (do i|i) got,
    (is|was|were) (in|on), whats in, is there, are there`,
  worth: 'worth, value, valued at',
  holdings: 'holding, holdings, shares, (share|shares) of, do i hold, (kinds|types) of investments',
  owed: `owe, owes, owed, owing, liabilities, in debt, (debt|debts) (do i have|have i got), debt, debts,
    outstanding balance, (pay|paid) (down|off), (do i|i) have any (debt|debts)`,
  creditScore: '(credit|fico) (score|scores), credit rating, fico',
  equity: 'equity, (real estate|home|house|property) equity, how much of (the|my) (house|home) do i own',
  interestRate: `interest (rate|rates), rate, rates, (the|my|what|whats) apr, apr (on|of|for),
    annual percentage rate`,
  creditLimit: '(credit|card) (limit|limits), limit on, available credit, credit available',
  minimumPayment: 'minimum (payment|payments|due|amount due)',
  saveMore: `save more money, cut costs, cut back,
    (how|where) (can|do|could) i (save|save more|save money|save more money|spend less|cut back|cut costs)`,
  budget: `over, furthest over, most over, over the most, (did|do) i plan, plan for,
    (go|going|went|gone) over (on|the|in), over on, planned, exceed, exceeded, overspent, overspend, overspending,
    budget, budgets, budgeted, (over|under|within|on) budget,
    (stay |stayed |)within (my|the) budget, over and under, (far|much) over (am|are) i, far over (budget|)`,
  flexible: 'flexible, flex, (flexible|flex) number',
  recurring: 'recurring, recurring (transactions|items|expenses), bill, bills, (bill|bills) (go|goes|going) out',
  upcoming: `expected, due, upcoming, coming, coming up, scheduled, renew, renews, renewal,
    (come|comes|coming) out (of|of my account|), (go|goes) out`,
  unpaid: `unpaid, not paid, not been paid, (havent|hasnt) (i|been) paid, (i havent|have i not|i have not) paid,
    to be paid, (left|still|yet) to pay, i have to pay, do i have to pay, still (have|need) to pay, outstanding`,
  subscriptions: 'subscription, subscriptions, subscribed to',
  /** The day itself is looked up. */
  untilPayday: `(before|until|till|by) (payday|pay day), (before|until|till) i get paid,
    (before|until|till) (my|the) next paycheck`,
  businessResult: `profit, profits,
    (business|businesses) (doing|going|performing|profitable|make|made|making|earn|earned),
    business (profit|profits)`,
  goals: '(goal|goals), savings (goal|goals), saving (up |)for',
  /** Whether and when a goal is met. */
  reach: `reach, reached, (will|would|can) i (ever |)(reach|hit|meet|finish|complete|get to),
    (going to|gonna) (reach|hit|meet|finish|complete), finish, hit, (be |)done, in time, on schedule, far along, complete, completed,
    full`,
  ira: 'ira, iras, roth, traditional',
  college: '(save|saving) for college, college savings, save for education, 529 plan',
  help: `help, what can you do, what can i ask, what can i ask you, (who|what) are you,
    are you (an ai|a bot|a robot|human|real), how do you work`,
  /** Said before a question, these change nothing. */
  greeting: '(hello|hi|hey) (there|), yo, good (morning|afternoon|evening)',
  thanks: 'thanks, thank you, thx, thanks a lot, ok, okay, great, cool, nice, perfect, awesome, got it',

  // What is asked of it
  howMuch: 'how much, how much did i get at, hm, how big, add up, total, totals, amount, sum, grand total',
  howMany: 'how many, number of, count, count of',
  /** Of all the records, unless a period is named too. */
  altogether: '(in|in the) total, altogether, all together, all in all',
  largest: '(the |)(big|large|worst|biggest|largest|highest|top|most|most expensive|priciest)(| single)',
  /** The day or week on which the most was spent. */
  topDay: `(the |)(most expensive|priciest|costliest|biggest|highest|worst) (spending |)day,
    (which|what) day (did|have) i (spend|spent) (the |)most`,
  whichWeek: '(which|what) week',
  topWeek: `(the |)(most expensive|priciest|costliest|biggest|highest|worst) (spending |)week,
    (which|what) week (did|have) i (spend|spent) (the |)most, (which|what) week was (the |)most expensive`,
  withdrawn: `(cash |money |)(withdraw|withdrew|withdrawn|withdrawals), cash withdrawal,
    cash (did|have) i (withdraw|withdrawn|take out|taken out), (take|took|taken) out (in |)cash`,
  smallest: '(the |)(small|smallest|lowest|cheapest|least|least expensive)',
  earliest: `first, (the |)first time, earliest, oldest, (start|started) (paying|going|using), since when,
    how long have i (had|been|used|paid)`,
  latest: 'latest, newest, most recent, last',
  latestOne: '(last|latest|most recent) (transaction|purchase|payment|expense|charge|thing), last thing i bought',
  next: 'next',
  when: '(when|how soon) (will|), how long (until|till|before), whens, (what|which) (day|date), date, due date',
  whenWas: '(when|what day) (did|was|were|have), how long ago, (when was |)(the |)last time',
  why: 'why, how come, what caused',
  change: `history, change, changed, changing, trend, trends, over time, grown, developed, develop, happened,
    happened to`,
  /** How something stands, which may be told without how it has changed. */
  doing: `looking, far off, doing, performing, going, on track, behind, progress, making progress,
    how (close|far) (am|are) i (to|from|with|on)`,
  more: `gain, gained, bigger, larger, more, more expensive, pricier, grew, grow, growing, increase, increased, increasing,
    higher, up,
    (went|gone|go|goes|going) up, high, so high, so much, expensive, so expensive, in price, price, rise, rose,
    risen, rising`,
  less: `less, smaller, less expensive, cheaper, decrease, decreased, decreasing, lower, down,
    (went|gone|go|goes|going) down, low, so low, cheap, so cheap, drop, dropped, fell, fallen, falling, shrinking, shrunk`,
  compare: 'compare, compared, comparison, versus, vs, against',
  difference: 'up and down, difference, differences, difference between, differ',
  /** As held against an average month. */
  usual: `unusually, (above|below|over|under) (my |)(average|usual|normal),
    than (usual|usually|normal|normally|average|typical|always|i usually do|i usually spend|i used to|before),
    (than|compared to|compared with) (a|an|my) (usual|normal|average|typical) month, compared to usual`,
  advice: '(best|) (way|ways), options',
  average: `mean, average, averages, typical, on average, (an |a |)(average|typical|normal) month, typically,
    usually, normally`,
  remaining: `left, remaining, left over, leftover, left to spend, room for, room left, room left for,
    (can|could) i (still |)spend, safe to spend`,
  /** "What is left on the mortgage" is owed. */
  leftOn: '(left|remaining|left to pay|left to pay off) on',
  /** Toward a goal. */
  contribute: '(put|puts|putting|set) (money |anything |)(in|into|toward|towards|aside|away), contribute, contributed',
  need: 'how much more do i need, missing, need, still need, needed, target, how much more (until|for|to), to go',
  summary: 'summary, report, monthly report, recap',
  weekends: '(on |at |over |)(the |)weekends',
  weekdays: '(on |during |)(the |)weekdays',
  /** Between the household's own accounts. */
  moved: 'moved, transferred',
  pending: 'pending',
  refunds: 'did i return, returned, refund, refunds, refunded, money back',
  review: '(need|needs) (a |)review, (i need |i have |)to review, need to be reviewed, unreviewed, not reviewed',
  anyone: 'by anyone, anyone',
  where: `breakdown, (break|broken) down, where, wheres, my money (going|go), (on|for) what, what on, most on,
    the most on, the most money on, (does|is|did) (most of |)my money (go|going), most of my money go,
    (where is|wheres) my money going`,

  /** Counted back from the period of the question before. */
  earlier: '(the |)(day|week|month|quarter|year) before',

  // What it is split up by
  byCategory: `(by|per|each|every) category, categories, (expense|spending|top|biggest|largest) category,
    (which|what) (categories|category)`,
  byGroup: '(by|per|by category) group, groups, category groups',
  byMerchant: `(by|per|each|every) (merchant|store|shop), merchants, stores, shops, (which|what) (merchant|store|shop),
    place, places, who (do|did) i pay, (the |)most at, (got|gets|took|takes) (the |)most( of my money|)`,
  ofEach: '(each|every) time, (per|each) (visit|trip|purchase|transaction|order), at a time',
  /** Ranked by how often, not by how much. */
  mostOften: `(the |)most often, (go to|go|visit|shop at|eat at|been to) (the |)most,
    most (visited|frequent|frequented), favorite, favourite`,
  byTag: '(by|per) tag, tags, which (tag|tags)',
  byMember: '(by|per) (member|person), members, (each|which|who) of me, who (spent|spends|earned|earns|makes|made)',
  byBusiness: '(by|per) business',
  /** Without the household itself. */
  ofBusinesses: 'businesses, which business',
  byMonth: '(by|per|a|each|every) month, monthly, month by month, months, (which|what) month, month',
  byDay: '(per|a|each|every) day, daily',
  byWeek: '(per|a|each|every) week, weekly, (a |an |)(average|typical|normal) week',
  byYear: '(per|a|each|every) year, yearly, annually',

  /** What comes after it is left out of the sum. */
  except: `except, (everything|anything|all) but, except for, excluding, without, besides, not counting,
    not including, but not, other than, apart from, aside from, leaving out, outside of, minus`,
  share: '(what |)(percentage|percent|share), what (part|portion|fraction)',
  shareOfIncome: `
    (how much|what percentage|what percent|what share|what part) of my (income|salary|pay|paycheck|earnings)`,

  /** Changes nothing. */
  filler: `(has|have|did) anyone, rank, his, their, gets, happen, happens, how, what, whats, which, is, are, was, were, am, been, be, did, do, does, has,
    have, had, i, im, ive, me, you, my, the, a, an, any, all, of, in, to, for, from, with, by, about, into,
    during, plus, every, as, it, its, that, there, theres, and, also, then, please, show, tell, list, give, see,
    get, find, look, look at, want, know, check, money, overall, so far, now, right now, rn, at the moment,
    currently, current, household, just, only, still, exactly, actually, really, already, yet, again, these,
    those, them, combined, together, both, (come|comes|came) to, pls, plz, gimme, lemme, ya, tho, though, bro,
    dude, lol, haha, um, uh, hmm, oh, btw, got, hows, so, well, go, goes, go to, went, went to, gone, been to,
    take, took, stay, stayed, keep, kept, use, used, anything, something, everything, things, thing, stuff,
    someone, one, ones, arrive, arrived, toward, towards, (can|could|would|will) you,
    (i want|i need|id like|i wanna|wanna) to know, wanna know, (just |)(curious|wondering), i was wondering,
    (where|how) (can|do) i see, id like to see, (look|looks) like, getting, (come|comes|coming) from,
    (source|sources) of, (go|goes|went|gone) through,
    (a |)(chart|graph|plot) (of|), on a (chart|graph), on hand, anywhere, remind me, do you know, any idea,
    (provide |)insights, (shop|shopped) (at|in|with),
    insight, analyze, summarize, overview, on, at, &`,

  // These turn a question into another one, so that leaving them aside would be a guess.
  judgement: `should, shouldnt, afford, enough, too much, too little, recommend, recommendation, advice, advise,
    suggest, normal, good idea, wise, can i buy`,
  future: 'will, wont, would, going to, gonna, run out, running out, forecast, predict, expect, future',
  command: `delete, remove, add, create, set, cancel, move, send, transfer, edit, rename, categorize, remind me to,
    (can|could|would|will) you (lower|reduce|raise|increase|pay|change|stop)`,
  unknown: `above, below, (how much|what part|what share) of my (net worth|networth|assets|savings), once,
    mondays, tuesdays, wednesdays, thursdays, fridays, saturdays, sundays, (the |)least on, else, other, half, different, days, personal, regular, (which|what|) day of the week, days of the week,
    (in |)any (day|week|month|year), could, can, cant, may, might, must, if, not, dont, didnt, doesnt, isnt, arent, havent, hasnt, no,
    never, nothing, instead, unless, than, day, week, quarter, year, which year, before, after, until,
    till, who, whose, or, lose, lost, losing, loss, losses, twice, double, duplicate, duplicates, lend, lent,
    lending, what did i (eat|drink), phone number, address, website, opening hours, sent, borrow, borrowed, times,
    (what|which) bank, whats for, tip, tips, (has|have) ever been, balance has been, old, new,
    (buy|buys|bought|buying) me, (use|used) (the |)(most|least), unusual, strange, weird, suspicious, fraud, invest, sell, sold`,
} as const;

/** "(go|went) out (on|)" is four phrases. */
function spellOut(form: string): string[] {
  const [group, options] = /\(([^()]*)\)/.exec(form) ?? [];
  if (!group || options === undefined) return [form.replace(/\s+/g, ' ').trim()];
  return options.split('|').flatMap((option) => spellOut(form.replace(group, option)));
}

/** What is told by words that don't stand together is added by `parse`. */
export type Meaning = keyof typeof FORMS | 'wasPaid' | 'havePaid' | 'repeating';

const MEANINGS = new Map<string, Meaning>(
  (Object.keys(FORMS) as (keyof typeof FORMS)[]).flatMap((meaning) =>
    FORMS[meaning]
      .split(',')
      .flatMap(spellOut)
      .map((phrase) => [phrase, meaning] as const),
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

import type { DAYS } from '../tools/transactionFilters.ts';
import { UNITS, WEEKDAYS } from './calendarWords.ts';
import type { Saying, Sayings } from './request.ts';

/** "The week before", "the following month" */
const BESIDE = Object.fromEntries(
  UNITS.flatMap((unit) => [
    [
      `beside ${unit} before`,
      `(the |)${unit} before(| that)${unit === 'week' ? ', (the |)weekend before(| that)' : ''}`,
    ],
    [`beside ${unit} after`, `(the |)(${unit} after|following ${unit})`],
  ]),
) as Record<`beside ${Exclude<Sayings['beside'], 'now'>}`, string>;

/** "On Fridays", "every Friday". One alone is a day of the calendar. */
const ON_WEEKDAYS = Object.fromEntries(
  WEEKDAYS.map((day) => [
    `only ${day}s`,
    `(on |)${day}s, (on |over |)(a|each|every|any|a typical|an average|a normal) ${day}`,
  ]),
) as Record<`only ${Exclude<(typeof DAYS)[number], 'weekends' | 'weekdays'>}`, string>;

/**
 * What people say, by what it says of a request. "(go|went) out" stands for both. Words are written as `toWord` gives them:
 * without apostrophes, and "I" for "we". What stands nowhere here is taken for a name, and has to be one.
 */
const FORMS: Record<Saying, string> = {
  // What it is about
  /** Either way: a shop is paid, and a client pays. */
  'about payments': `do i pay, (latest|last|newest|most recent) payments, pay, pays, paid, paying, payment, payments, charge, charges, charged, charging, arrive, arrived, been paid,
    (go|goes|went|gone|going|come|comes|came) (through|out), (go|goes|went|gone|going) (to|into|toward|towards|in|on), went, goes, were i`,
  'about income': `expecting (any |)money, client, clients, customer, customers, who (pays|paid|paying|is paying) me, (is |are |)coming in, income, revenue, revenues, earn, earns, earned, earning, earnings, make, makes, made, making, receive, received,
    deposit, deposits, deposited, (do|did) i (get|got), how much did i get, i got, (was|am|were|are|get|got|gets|getting) i (last |)paid,
    (been|get|gets|got|getting) paid, (have|had) i been paid, (take|took|taken) home, (pay|pays|paid) me, (come|comes|came|coming) (in|into), money in, payday, pay day,
    (bring|brings|bringing|brought) (in|home)`,
  'about spending': `(latest|last|newest|most recent) (purchases|charges|expenses|orders), (am|are) i paying, (is|are|has) (all |)(my |the |)money (going|gone), (did|do|have|had) i (already |ever |just |actually |even |)(pay|paid), i (pay|paid), spend, spends, spent, spending, spendings, expense, expenses, expenditure, expenditures, cost, costs, costing,
    buy, buys, bought, buying, order, ordered, purchase, purchases, purchased, (purchases|orders|payments) (did|have|do) i (make|made),
    given, gave, (give|gave|given) to, burned, burnt, (blow|blows|blew|blown|go|goes|went|gone) through, blow, blew, blown, put on,
    splurge, splurged, set me back, run me, the damage, outgoings, money out, how much (goes|went|has gone|is going) out,
    money (goes|went|has gone|is going) out, (shell|shelled|fork|forked) out, actual, (eat|ate|eaten) at, shop, shopped, shopping at, waste, wasted, (do|did) i (get|got),
    visit, visited, visits`,
  'about saving': `making (any |)money, surplus, in the (plus|minus), a plus, cash flow, cash flows, cashflow, save, saved, saving, (savings|saving) rate, net income, profit, profits, profitable,
    living within my means, (put|set|putting|setting) (money |) aside, put away, (business|businesses) (doing|going|performing|profitable|making|make|made|earn|earned),
    business (profit|profits)`,
  'about transfers': `(did|do|have) i (last |)(move|moved|transfer|transferred) (money|), moved, transferred, (put|puts|putting) (money |anything |more |)(in|into|toward|towards), contribute, contributed`,
  'about withdrawals': `(cash |money |)(withdraw|withdrew|withdrawn|withdrawal|withdrawals),
    cash (do|did|have) i (withdraw|withdrawn|take out|taken out), (take|took|taken) out (in |)(cash|), (from|out of|of|at) (the|an) atm`,
  'about balances':
    '(kinds|types) of accounts, the balance, balance, balances, account, accounts, assets, (where is|wheres) (most of |)my money',
  'about debts':
    'how much longer do i have to pay, (is|are|be) gone, owe, owes, owed, owing, liabilities, in debt, debt, debts, debt free, until when, outstanding balance, (pay|paid) (down|off), (have|need|left) to pay off, (did|do|have) i (pay|paid) (down|off)',
  'about worth': 'how much (am|are) i up, net worth, networth, (am|are|was|were) i worth',
  'about equity':
    'equity, (real estate|home|house|property) equity, how much of (the|my) (house|home) do i own, how much of (the|my) (house|home) is mine',
  'about means': `free money, (can|could) i (go|eat) out,  is it (ok|okay|fine) to (spend|buy), spare, spare money, (can|could) i (afford|buy|get) (a |some |)new, (will|would) (be left|i have left), (can|could) i still, (can|could) i (buy|get), (is|are) free, money is free, safe to spend, (can|could) i (afford|still afford), (can|could) i afford to buy, afford, after (the |my |all |all the |all my |)(bills|bill),
    (can|could) i (still |)spend (each|every|a|per) day, free to spend`,
  'about budget': `(am|are|is|was|were) i ok, how (far|much) over, budget, budgets, budgeted, planned, plan, plan for, over, over on, under, within, exceed, exceeded, overspent, overspend,
    overspending, (over|under|within|on) budget, flexible, flex, (flexible|flex) number, in the red`,
  'about bills': 'recurring, recurring (items|transactions|expenses)',
  'about goals': `(do|will|did|would|can|could) i get there, (can|could|will|would) i (reach|make it), fully funded, funded, (get|got) there, goal, goals, savings (goal|goals), saving (up |)for, reach, reached, hit, meet, finish, done, full, complete, completed,
    far along, far off, in time, on schedule, target, progress, status`,
  'about holdings': '(do|did) i own in, holding, holdings, shares, shares of, do i hold, (kinds|types) of investments',
  'about score': '(my |the |)score, (credit|fico) (score|scores), (hows|how is) my credit, credit rating, fico',

  // What of it is told
  'tell sum': `how many points, how (big|large|high), how much, hm, add up, total, totals, amount, sum, grand total, (come|comes|came) to`,
  /** Of several, while "the last payment" is one. */
  'tell list': '(latest|last|newest|most recent) (transactions|purchases|payments|charges|expenses|orders)',
  'tell count': 'more often, less often, how many, how many times, number of, number of times, count, count of',
  'tell often': 'how often, how frequently, how regularly, how many times (a|per) (day|week|month|year)',
  'tell when': `when, when will, whens, (what|which) (day|date), what date, due date, how long ago, how many (days|weeks|months) (until|till|to), how much longer (do i have to pay|), how long will it take, how soon, since when,
    how long (until|till), by when, until when, last time`,
  /** Whether something has been paid, for a question that takes yes or no. */
  'tell paid': `(have|had) i been paid, (did|do|have|had) i (already |ever |just |actually |even |)(pay|paid), pay, paid, charge, charged, arrive, arrived, been paid, (go|gone|went|come|came) (through|out|in), get paid, i get paid,
    (was|am|were|are|get|got|gets) i paid, paid me, pay me`,
  'tell average': `how much each, (a|the|my) normal, usual, (per|each) (visit|trip|purchase|transaction|order|time), at a time, (on |over |)a (monday|tuesday|wednesday|thursday|friday|saturday|sunday), (on |over |)(a typical|an average|a normal) (weekend|monday|tuesday|wednesday|thursday|friday|saturday|sunday), mean, average, averages, typical, on average, typically, usually, normally, (per|a|each|every) (day|week|month|year),
    daily, weekly, monthly, yearly, annually`,
  'tell held': `is there (anything|something|money) in, hold, holds, (do|can) i have, (how much|what) i have, have i got, do i own, (is|was|were|are) (in|on), whats in, is there, are there,
    worth, value, valued at`,
  'rest left': `left, left on, left to pay on, remaining, left over, leftover, left to (spend|save|pay off), room for, room left, room left for,
    (can|could) i (still |)spend, need, needed, missing, still need, how much more (for|until|till|to|do i need)`,
  'rest over':
    'how (far|much) over, over, over on, exceed, exceeded, overspent, overspend, overspending, over budget, in the red',

  'tell rate':
    '(how much|what) interest (do|am) i (pay|paying) (on|), the interest, (the |my |whats the |)interest (on|for), what interest (do i pay|am i paying|are i paying|is there|is) (on|), the rate, the interest rate, rate, rates, interest (rate|rates), (the|my|what|whats|) apr, apr (on|of|for), annual percentage rate',
  'tell limit': 'the limit, (credit|card|) (limit|limits), limit on',
  'tell available':
    'available on, available credit, credit available, credit (do i have |is |)left (on|), how much credit do i have (available|)',
  'tell minimum':
    'the minimum, the minimum payment, minimum (payment|payments|due|amount due), (the |)minimum (i have |i need |)to pay (on|)',

  'share any':
    '(what |as a |as |in |)(percentage|percent|share), (what|which) (part|portion|fraction), (savings|saving) rate',
  'share income':
    '(as a percentage|as a share|how much|what percentage|what percent|what share|what part|percentage|percent|share|part|portion|fraction) of (my|the|all|) (income|salary|pay|paycheck|earnings)',
  'share spending':
    '(as a percentage|as a share|how much|what percentage|what percent|what share|what part|percentage|percent|share|part|portion|fraction) of (my|the|all|) (money|spending|expenses|costs)',

  'by payment': `how much each, (a |one |any |)single, (a|any) bill, (biggest|largest|highest|most expensive|priciest|costliest) one, (smallest|lowest|cheapest|least expensive) one, (latest|last|newest|most recent) (transactions|purchases|payments|charges|expenses|orders), ride, fill up, fill ups, (on |)(a |one |any |)single (thing|item|purchase|transaction), (is|does) one, transaction, transactions, purchase, purchases, purchased, buy, buys, bought, buying, payments, charges, any expenses, visits, visit,
    anything, something, (show|list|see) (me |)everything, (trips|visits) (did|have|do) i (make|made), (trip|trips) to,
    trip, trips, run, runs, (each|every|per) time, at a time, (per|each) (visit|trip|purchase|transaction|order), in one go,
    (purchases|orders|payments) (did|have|do) i (make|made)`,
  'by category': `(by|per|each|every|) category, categories`,
  'by group': '(by|per|by category|) group, groups, category groups',
  'by merchant': `client, clients, customer, customers, (who|whom|where) from, from (who|whom|where), who (pays|paid|paying|is paying) me, (by|per) source, (by|per|each|every|which|what) (merchant|store|shop|place), merchants, stores, shops, place, places, who (do|did|have) i (pay|paid), most at`,
  'by account': '(by|per|each|every|which|what) (account|card)',
  'by tag': '(by|per|) tag, tags',
  'by member': '(by|per|each|) (member|person), members, (each|which) of me, who',
  'by business': `(by|per|which) business, businesses, (business|businesses) (doing|going|performing|profitable|making|make|made|earn|earned),
    business (profit|profits)`,
  'by weekday': '(on |)(which |what |)day of the week, days of the week, (by|per) weekday, (on |)(which|what) weekday',
  'by day':
    '(can|could) i (still |)spend (each|every|a|per) day, (by|per|a|each|every|which|what|in a|) day, daily, days',
  'by week': '(by|per|a|each|every|which|what|in a|) week, weekly, weeks',
  'by quarter': '(by|per|a|each|every|which|what|in a|) quarter, quarterly, quarters, end of (each|every) quarter',
  'by month':
    '(by|per|a|each|every|which|what|in a|) month, monthly, month by month, months, end of (each|every) month',
  'by year': '(by|per|a|each|every|which|what|in a|) year, yearly, annually, years',
  'by anything': `(on|of|for) each, breakdown, (break|broken) down, made of, made up of, (make|makes) up, (consist|consists) of, composed of, (by|per) account type, where, wheres, (on|for) what, what on, most on, least on, part, most of my money,
    why, how come, what caused`,

  'order most': `most valuable, (biggest|largest|highest|most expensive|priciest|costliest) one, big, large, furthest, (biggest|largest|highest|top|most|most at|most on|most of my money|most expensive|priciest|costliest),
    (biggest|largest|highest) single`,
  'order least':
    '(smallest|lowest|cheapest|least expensive) one, least on, (smallest|lowest|cheapest|least|least expensive)',
  /** The most of what is spent, and the least of what is saved. */
  'order worst': 'worst',
  'order best': 'best',
  'order previous':
    '(apart from|besides|except|except for|after|without) (that|this|it), (the |)(one|time) before(| that), before that',
  'order next': 'next, closest, nearest, (closest|nearest) to',
  'order latest':
    '(latest|newest|most recent|last), last time, (latest|last|newest|most recent) (transactions|purchases|payments|charges|expenses|orders)',
  'order first': '(first|earliest|oldest), first time, since when',
  'order often': `most often, (go to|go|visit|shop at|eat at|been to) (the |)most (often|), (use|used) (the |)most, most (visited|frequent|frequented), favorite, favourite`,

  'change any': `improve, improved, improving, better, worse, compare, difference, differences, difference between, differ, change, changed, changing, trend, trends, over time, history, developed, develop`,
  'change state':
    'how (far|close) (are|am) i, (is|are|am|was|were) on track, (in|at) risk, doing, going, looking, on track, ahead, behind, progress, making progress, status, coming along, far off, far along, performing',
  'change more': `how much (am|are) i up, more often, (going |go |gone |went |)up and down, more and less, bigger, larger, gain, gained, gaining, more, more expensive, pricier, grew, grow, grown, growing, growth, increase, increased, increasing, higher, up,
    (went|gone|go|goes|going) up, high, so high, so much, expensive, so expensive, in price, rise, rose, risen, rising`,
  'change less': `(pay|paid) (down|off), (did|do|have) i (pay|paid) (down|off), less, smaller, less expensive, cheaper, decrease, decreased, decreasing, lower, down,
    (went|gone|go|goes|going) down, low, so low, cheap, so cheap, drop, dropped, fell, fallen, falling, shrinking, shrunk`,
  'against usual': `(compare|compares|compared) (to|with) (the |my |)(average|usual|normal), unusually, (above|below|over|under) (my |)(average|usual|normal),
    (to|with) (the |my |)(average|usual|normal), than (usual|usually|normal|normally|average|typical|always|i usually do|i usually spend|i used to|before),
    (than|compared to|compared with|to|with) (a|an|my|the|) (usual|normal|average|typical) month, (compared to|than) usual`,

  'only unreviewed': `(need|needs) (a |)review, (i need |i have |)to review, need to be reviewed, need reviewing, unreviewed, not reviewed,
    (i |)still have to review`,
  'only unassigned': 'by anyone',
  'only updated': '(last |)(updated|synced|refreshed)',
  'only covered': `cover, covers, covered, enough, (will|would) i have enough, enough money, enough to (pay|cover),
    (can|could) i (pay|cover)`,
  'only weekends': `(on |at |over |)(the |)weekends, (on |over |)(a |each |every |any |)weekend, (on |over |)(a typical|an average|a normal) weekend`,
  'only weekdays': '(on |during |)(the |)weekdays, weekday',
  ...ON_WEEKDAYS,
  'only reached': '(already |)(fully funded|funded|reached|hit|met|finished|done|completed|achieved)',
  'only pending': 'pending',
  'only bills': '(a|any) bill, bill, bills',
  'only unpaid': `(i |)(forgot|forgotten|missed) (to pay|), unpaid, not paid, not been paid, (havent|hasnt) (i|been) paid, (i havent|have i not|i have not) paid, to be paid,
    (left|still|yet|have|need) to pay, do i have to pay, i have to pay, outstanding`,
  'only due': `(will|would) be due, (is |are |is there |)(any |)more coming, expecting, expecting (any |)money, more to come, anything (get|gets|getting) paid, due, upcoming, coming up, coming, expected, scheduled, renew, renews, renewal,
    (come|comes|coming) out (of my account|of|), come, comes`,
  'only beforePayday': `(before|until|till|by) (payday|pay day), (before|until|till) i get paid, (before|until|till) (my|the) next paycheck`,
  'only sincePayday': 'since (my |)(last |)(payday|pay day|paycheck)',
  'only flexible': 'flexible, flex, (flexible|flex) number',
  'only refunds': 'did i return, returned, refund, refunds, refunded, money back',

  'after except': `that (wasnt|isnt|werent|arent|was not|is not), if (i|you) (take|leave) out, if i (dont|do not) count, except, but (without|except|minus), (everything|anything|all) but, except for, excluding, without, besides, not counting,
    not including, but not, but no, other than, apart from, aside from, leaving out, outside of, minus`,
  'after than': 'than, (compare|compares|compared) (to|with), compared, comparison, versus, vs, against',
  /** To what was asked before. */
  'refer back': `(would|could|will) (that|it|this) be, (made|bought) (it|that|them), (on|of|for|from|at|with) (that|those|these|them|it), (eat|shop|spend|spent|buy|pay|go|been) there,
    (did|does|do|was|were) (that|it|this|those|they) (cost|come to), (pay|paid|spend|spent) (that|it|those|them)`,
  'refer maybe': `(biggest|largest|highest|most expensive|priciest|costliest) one, (smallest|lowest|cheapest|least expensive) one, how long will it take, it, the (balance|rate|interest rate|limit|minimum payment), they, (is|was|were|are) (that|it|this|those|these|they), one, ones, until when`,
  'refer both':
    '(is|are|was|were) (that|it|this|those|they) (together|combined), together, both, (of |for |with |)both, combined',
  ...BESIDE,
  'beside now': '(and|what about|how about) now',
  'all time': '(in|in the) total, altogether, all together, all in all, overall',
};

/** They change nothing. */
const EMPTY = `(end|ended) up, on hand, like, linked, connected, uses, using, thats, available, off, sort, sorted, price, prices, (is|are|) (sitting|lying|parked|stashed), who (is|are) my, who my, too, mostly, belong, belongs, morning, good (morning|afternoon|evening), (the |)same (for|in|with|at|on), how, what, whats, which, is, are, was, were, am, been, be, did, do, does, has, have, had, i, im, ive, me, you,
  my, the, a, an, any, all, of, in, to, for, from, with, by, about, into, during, over, plus, every, as, it, its, that, there, theres, and,
  &, at, on, also, then, please, pls, plz, show, tell, list, give, see, get, find, look, look at, want, know, check, money, so far, so,
  now, right now, rn, at the moment, currently, current, just, only, still, exactly, actually, really, already, yet, ever,
  again, different, being, these, those, them, gimme, used up, stick to, stuck to, keep to, kept to, lemme, ya, tho, though, bro, dude, lol, haha, um, uh, hmm, oh, btw, got, hows, well, gone,
  everything, things, thing, stuff, split, split up, going, toward, towards, (can|could|would|will) you, use, used, keep, kept, getting, all of (them|it), (most|some|any|one|each) of them, someone, anyone, anywhere,
  (i want|i need|id like|i wanna|wanna) to know, (just |)(curious|wondering), i was wondering, (where|how) (can|do) i see,
  id like to see, (look|looks) like, (come|comes|coming) from, (source|sources) of, (a |)(chart|graph|plot|table|list) (of|), in a (table|list),
  (on|as|in) a (|pie |bar |line )(chart|graph), remind me, do you know, take, took, taken, stay, stayed, happen, happened, gets, the household, my household, fund, hello, hi, hey, yo, there, thanks, thank you, thx, ok, okay, go, instead, any idea, (provide |)insights, insight, analyze, summarize, overview, summary, report, monthly report, recap, his, her, their`;

/** These turn a question into one that no figures answer, and some of them tell why. */
const NOWHERE = {
  judgement: `need to (buy|get), should, shouldnt, too much, too little, recommend, recommendation, advice, advise, suggest, normal, good idea, wise`,
  future: 'will, wont, would, going to (run|be), gonna, run out, running out, forecast, predict, expect, future',
  command: `delete, remove, add, create, set, cancel, move, send, transfer, edit, rename, categorize, remind me to,
    (can|could|would|will) you (lower|reduce|raise|increase|pay|change|stop)`,
  /** Of other people's money nothing is known. */
  unknown: `(house|home|car) fund, both of me, (did|has) any (bill|bills) (go|gone) up, (second|next) to last, (are|is) (yearly|weekly|annual), (in the|every) (morning|afternoon|evening), mornings, afternoons, evenings, neighbor, neighbors, neighbour, neighbours, friend, friends, people, above, below, once, else, other, half, personal,
    regular, (in |)any (day|week|month|year), could, can, cant, may, might, must, if, not,
    dont, didnt, doesnt, isnt, arent, havent, hasnt, no, never, nothing, unless, before, after, until, till, whose, or, lose, lost,
    losing, loss, losses, twice, double, duplicate, duplicates, lend, lent, lending, what did i (eat|drink), phone number, address, website,
    opening hours, sent, borrow, borrowed, times, (what|which) bank, whats for, tip, tips, (has|have) ever been, old, new,
    (buy|buys|bought|buying) me, (use|used) (the |)least, unusual, strange, weird, suspicious, fraud, invest, sell, sold`,
};
export type Reason = keyof typeof NOWHERE;

/** "(go|went) out (on|)" is four phrases. */
function spellOut(form: string): string[] {
  const [group, options] = /\(([^()]*)\)/.exec(form) ?? [];
  if (!group || options === undefined) return [form.replace(/\s+/g, ' ').trim()];
  return options.split('|').flatMap((option) => spellOut(form.replace(group, option)));
}

const listPhrases = (forms: string) => forms.split(',').flatMap(spellOut);

/** All that the empty phrases say is nothing. */
const SAYINGS = new Map<string, Saying[]>(listPhrases(EMPTY).map((phrase) => [phrase, []]));
for (const saying of Object.keys(FORMS) as Saying[]) {
  for (const phrase of listPhrases(FORMS[saying])) SAYINGS.set(phrase, [...(SAYINGS.get(phrase) ?? []), saying]);
}

const fieldOf = (saying: Saying) => saying.split(' ')[0] ?? '';

/** "Bought" says two things at once, of two fields. Where a phrase has two values for one field, it means one or the other. */
const listMeanings = (sayings: Saying[]) =>
  Object.values(Object.groupBy(sayings, fieldOf)).reduce<Saying[][]>(
    (meanings, values = []) => meanings.flatMap((meaning) => values.map((value) => [...meaning, value])),
    [[]],
  );

const REASONS = new Map(
  (Object.keys(NOWHERE) as Reason[]).flatMap((reason) =>
    listPhrases(NOWHERE[reason]).map((phrase) => [phrase, reason] as const),
  ),
);

/** Why no figures answer a question with this phrase. */
export const findReason = (phrase: string) => REASONS.get(phrase);

const MEANINGS = new Map([...SAYINGS].map(([phrase, sayings]) => [phrase, listMeanings(sayings)]));
for (const phrase of REASONS.keys()) MEANINGS.set(phrase, []);

/** Every single word of it. */
export const VOCABULARY = [...new Set([...MEANINGS.keys()].flatMap((phrase) => phrase.split(' ')))];

const LONGEST = Math.max(...[...MEANINGS.keys()].map((phrase) => phrase.split(' ').length));

/** What the longest phrase that begins at this word may mean, each a list of what it says. */
export function findMeanings(words: string[], index: number) {
  for (let length = Math.min(LONGEST, words.length - index); length > 0; length -= 1) {
    const meanings = MEANINGS.get(words.slice(index, index + length).join(' '));
    if (meanings) return { meanings, length };
  }
  return undefined;
}

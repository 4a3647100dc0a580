import type { DAYS } from '../tools/transactionFilters.ts';
import { UNITS, WEEKDAYS } from './calendarWords.ts';
import type { Saying, Sayings } from './request.ts';
import { SPARE_PHRASES, SPARE_WORDS } from './spareWords.ts';
import { sameAs } from './tokens.ts';

/** Forms that say the same. The phrases below have the first of them, or any. */
const SAME = sameAs(`is am are was were be, do does, have has had, can could, will would, go goes went gone, come comes,
  pay pays paying, get gets gotten, make makes made, take takes took taken, give gives gave given, bring brings brought
  bringing, put puts putting, set setting, spend spends spent spending, buy buys bought buying, cost costs costing, order
  ordered, purchase purchased, waste wasted, blow blows blew blown, burn burned burnt, visit visited, eat ate eaten, shop
  shopped, earn earns earned earning, receive received, save saved, withdraw withdrew withdrawn, contribute contributed, owe
  owes owed owing, hold holds held, own owns owned, charge charged charging, arrive arrived, grow grew grown growing, rise
  rose risen rising, gain gained gaining, increase increased, decrease decreased, drop dropped fell fallen falling, change
  changed changing, improve improved improving, exceed exceeded bust busted, overspend overspent overspending, need needs needed, cover
  covers covered, biggest largest highest priciest costliest, smallest lowest cheapest, latest newest, toward towards,
  until till, use uses used, me us, mine ours`);

/** These may stand within any phrase. */
const WITHIN = ['the', 'my', 'already', 'actually', 'really', 'even', 'just', 'still', 'currently'];

/** "By month", "a week", "yearly" */
const BY_UNIT = Object.fromEntries(
  UNITS.map((unit) => [
    `by ${unit}`,
    `(by|per|a|each|every|which|what|in a|end of each|end of every|) ${unit}, ${unit}s, ${unit === 'day' ? 'dai' : unit}ly`,
  ]),
) as Record<`by ${(typeof UNITS)[number]}`, string>;

/** "The week before", "the following month" */
const BESIDE = Object.fromEntries(
  UNITS.flatMap((unit) => [
    [`beside ${unit} before`, `${unit} before (that|)${unit === 'week' ? ', the weekend before (that|)' : ''}`],
    [`beside ${unit} after`, `${unit} after, following ${unit}`],
  ]),
) as Record<`beside ${Exclude<Sayings['beside'], 'now'>}`, string>;

/** "On Fridays", "every Friday". One alone is a day of the calendar. */
const ON_WEEKDAYS = Object.fromEntries(
  WEEKDAYS.map((day) => [`only ${day}s`, `${day}s, (a|each|every|any|a typical|an average|a normal) ${day}`]),
) as Record<`only ${Exclude<(typeof DAYS)[number], 'weekends' | 'weekdays'>}`, string>;

const USUAL = '(usual|normal|average|typical)';
const IT = '(it|that|this|those|these|they|them)';
const RECENT = '(latest|last|most recent|new) (transactions|purchases|payments|charges|expenses|orders)';
const EXTREME_ONE = '(biggest|smallest|most expensive|least expensive) one';
const BUSINESS =
  '(business|businesses) (doing|going|performing|profitable|making|make|earn), business (profit|profits)';
const OF_ALL =
  '(as a percentage|as a share|how much|what percentage|what percent|what share|what part|share|part) of (all |)';

/**
 * What people say, by what it says of a request. "(go|come) out" stands for both. Words are written as `toWord` gives them:
 * without apostrophes, and "I" for "we". What stands nowhere here is taken for a name, and has to be one.
 */
const FORMS: Record<Saying, string> = {
  // What it is about
  /** Either way: a shop is paid, and a client pays. */
  'about payments': `do i pay, last payments, pay, paid, payment, payments, charge, charges, arrive, been paid, (go|come|came) (through|out),
    (go|going) (to|into|toward|in|on), go`,
  'about income': `will i get paid, (expecting|getting) (any |)money, client, clients, customer, customers, who (pay|paid) me, coming in, income, revenue, revenues, earn,
    earnings, make, making, receive, deposit, deposits, (do|did) i (get|got), how much (do|did) i get, i got, (is|get|got) i (last |)paid, (been|get|i get|got|getting) paid,
    have i been paid, take home, (pay|paid) me, (come|came) (in|into), money in, payday, pay day, bring (in|home)`,
  'about spending': `do with my money, came out of my account, (latest|last|most recent) (purchases|charges|expenses|orders), (a|any) charge, is (all |)money (going|go), (do|did|is|have|) i pay, (do|did|have|) i paid, spend,
    expense, expenses, expenditure, expenditures, cost, buy, order, purchase, purchases, (purchases|orders|payments) (do|did|have) i make,
    give, give to, burn, (blow|go|burn) through, blow, put on, splurge, set me back, run me, damage, outgoings, money out,
    (how much|money) (go|going) out, throw, threw, (shell|shelled|fork|forked|lay|laid) (out|over), actual, eat at, shop, waste, (do|did|) i (get|got), visit, visits`,
  'about saving': `financially, finances, how much can i (save|put away), (do i have |)(left |)(over |)after (all |)expenses, making (any |)money, surplus, in the (plus|minus), a plus, cash flow, cash flows, cashflow, left over (each|every|a|per) month, save, save up, saving, (savings|saving) rate,
    net income, profit, profits, profitable, living within my means, (put|set) (money |)aside, put away, ${BUSINESS}`,
  'about transfers': `(do|did|have) i (last |)(move|moved|transfer|transferred) (money|), (do|did|have) i (add|added) (money |)to, moved, transferred, put (money |anything |more |)(in|into|toward), contribute`,
  'about withdrawals': `(cash |money |)(withdraw|withdrawal|withdrawals), cash (do|did|have) i (withdraw|take out|get out), take out (in |)(cash|), atm, atms`,
  'about balances':
    '(everything|all) i own, (kinds|types) of accounts, the balance, balance, balances, account, accounts, assets, (where is|wheres) (most of |)my money',
  'about debts': `how much longer (do|did) i have to pay, how many (months|years) (is |)left (on|), is gone, owe, liabilities, in debt, debt, debts, debt free, until when, outstanding balance,
    (pay|paid) (down|off), (have|need|left) to pay off, (do|did|have|is) i (pay|paid) (down|off), payoff, done paying`,
  'about worth': 'money grow, wealth, richer, poorer, how much is i up, net worth, networth, is i worth',
  'about equity': 'equity, (real estate|home|house|property) equity, how much of the (house|home) (do i own|is mine)',
  'about means': `how much money until payday, (do|did) i have money for, free money, can i (go|eat) out, is it (ok|okay|fine) to (spend|buy), spare, spare money, can i (afford|buy|get) (a new|some new|new|to buy|),
    will (be|i have) left, will i have after (all |)(bill|bills), is free, safe to spend, afford, after (all |)(bill|bills), can i spend (each|every|a|per) day, free to spend, extra money`,
  'about budget': `is i (ok|on track), how (far|much) over, budget, budgets, budgeted, planned, plan, plan for, over, over on, under, within, exceed, overspend,
    (over|under|within|on) budget, (flexible|flex) (number|), in the red`,
  'about bills':
    'biggest monthly expenses, fixed (cost|expenses), monthly payments, recurring (items|transactions|expenses|)',
  'about goals': `is i on track, (do|did|will|can) i (get there|reach|make it), (get|got) there, fully funded, funded, goal, goals, savings (goal|goals), saving (up |)for, reach,
    i (get|got) there, reached, hit, meet, finish, done, full, complete, completed, far (along|off), in time, on schedule, target, progress, status`,
  'about holdings':
    '(do|did) i own in, holding, holdings, shares, shares of, (do|did) i hold, (kinds|types) of investments',
  'about score': 'score, (credit|fico) (score|scores), (hows|how is) my credit, credit rating, fico',

  // What of it is told
  'tell sum':
    'how many points, how (big|large|high), how much, hm, add up, total, totals, amount, sum, grand total, running total, tally, (come|came) to',
  /** Of several, while "the last payment" is one. */
  'tell list': RECENT,
  'tell count': '(more|less) often, how many (times|), number of (times|), count, count of',
  'tell often': 'how (often|frequently|regularly), how many times (a|per) (day|week|month|year)',
  'tell when': `how long (since|ago), payoff, when, when will, whens, how many (months|years) (is |)left (on|), (what|which) (day|date), due date, how many (days|weeks|months) (until|to),
    how much longer (do i have to pay|until|), how long will it take, how soon, since when, how long until, by when, until when, last time`,
  /** Whether something has been paid, for a question that takes yes or no. */
  'tell paid': `have i been paid, bill get paid, (do|did|is|have) i pay, (do|did|have|is|get|got) i paid, pay, paid, charge, arrive, been paid, (go|come|came) (through|out|in), (i |)get paid, (pay|paid) me`,
  'tell average': `(each|every) time, left over (each|every|a|per) month, how much each, (a|the|my) normal, usual, (per|each) (visit|trip|purchase|transaction|order|time), at a time, the mean, average, averages, on average, typical,
    usually, normally, typically, (per|a|each|every) (day|week|month|year), daily, weekly, monthly, yearly, annually,
    (a |an |)${USUAL} (weekend|${WEEKDAYS.join('|')}), a (weekend|${WEEKDAYS.join('|')})`,
  'tell held': `is there (anything|something|money) in, hold, (do|did) i have, (how much|what) i have, have i got, (do|did) i own, is (in|on), is in (there|it), whats in, is there,
    worth, value, valued at`,
  'rest left': `to play with, spending limit, allowed to spend, left, left on, left to pay on, remaining, left over, leftover, left to (spend|save|pay off), (wiggle |)room, room for, room left (for|), can i spend,
    how much should i, do i have for the rest, need, missing, how much more (for|until|to|do i need)`,
  'rest over': 'how (far|much) over, over, over on, exceed, overspend, over budget, in the red',

  'tell rate': `(biggest|smallest) interest (rate|), (how much|what) interest (do|is) i pay (on|), the interest, interest (on|for), what interest is (there |)(on|), the rate, the interest rate,
    rate, rates, interest (rate|rates), apr, apr (on|of|for), annual percentage rate`,
  'tell limit': '(credit|card|) (limit|limits), the limit, limit on',
  'tell available':
    'available on, available credit, credit available, credit (do i have |is |)left (on|), how much credit (do|did) i have (available|)',
  'tell minimum':
    'the minimum, (the |)minimum (payment|payments|due|amount due), (the |)minimum (i have |i need |)to pay (on|)',

  'share any':
    '(what |as a |as |in |)(percentage|percent|share), (what|which) (part|portion|fraction), (savings|saving) rate',
  'share income': `how much of what i (earn|make), ${OF_ALL}(income|salary|pay|paycheck|earnings)`,
  'share spending': `${OF_ALL}(money|spend|expenses|cost)`,

  'by payment': `how much each, (a |one |any |)single (thing|item|purchase|transaction|), (a|any) (bill|charge), ${EXTREME_ONE}, ${RECENT}, ride, rides, fill up, fill ups, tank, tank of,
    transaction, transactions, purchase, purchases, buy, payments, charges, any expenses, visit, visits, anything, something,
    (show|list|see) (me |)everything, (trips|visits|purchases|orders|payments) (do|did|have) i make, trip to, trips to, trip, trips, run, runs,
    (each|every|per) time, at a time, (per|each) (visit|trip|purchase|transaction|order), in one go`,
  'by category': '(by |per |each |every |)category, categories',
  'by group': '(by |per |by category |)group, groups, category groups',
  'by merchant': `client, clients, customer, customers, (who|whom|where) from, from (who|whom|where), who (pay|paid) me, (by |per |)(source|sources) (of|),
    (by|per|each|every|which|what) (merchant|store|shop|place), merchants, store, stores, shops, place, places, who (do|did|have) i (pay|paid)`,
  'by account': '(by|per|each|every|which|what) (account|card)',
  'by tag': '(by|per|which|what) tag, tags',
  'by member': '(by |per |each |)(member|person), members, (each|which) of me, who',
  'by business': `(by|per|which) business, businesses, ${BUSINESS}`,
  'by weekday': '(which |what |)day of the week, days of the week, (by|per|which|what) weekday',
  ...BY_UNIT,
  'by day': `${BY_UNIT['by day']}, can i spend (each|every|a|per) day`,
  'by anything': `(on|of|for) each, breakdown, (break|broken) down, made of, make up (of|), (consist|consists) of, composed of, (by|per) account type, where,
    wheres, (on|for) what, what on, most on, least on, part, most of my money, why, how come, what caused`,

  'order most': `biggest monthly expenses, biggest interest (rate|), most valuable, ${EXTREME_ONE.replace('|smallest', '').replace('|least expensive', '')}, big, large, furthest, (biggest|top|most|most on|most of my money|most expensive), biggest single`,
  'order least':
    'smallest interest (rate|), (smallest|least expensive) one, least on, (smallest|least|least expensive)',
  /** The most of what is spent, and the least of what is saved. */
  'order worst': 'worst, (furthest|farthest|most) behind',
  'order best': 'best, (furthest|farthest|most) (ahead|along)',
  'order previous': `after (that|this|it), (one|time) before (that|), before that, and then`,
  'order next': '(next|closest|nearest) (to|)',
  'order latest': `(latest|most recent|last), last time, ${RECENT}`,
  'order first': '(first|earliest|oldest), first time, since when',
  'order often': `most often, (go to|go|visit|shop|shop at|eat at|been to|use) the most (often|), most (visited|frequent|frequented), favorite, favourite`,

  'change any': `what is different, why, how come, what caused, driving, eating up, improve, better, worse, compare, difference, differences, difference between, differ, change, trend, trends, over time, history, developed, develop`,
  'change state': `(furthest|farthest|most) (behind|ahead|along), how (far|close) is i, is i close (to|), is on track, (in|at) risk, doing, going, looking, on track, ahead, behind, progress, making progress, status, coming along,
    far off, far along, performing, performed`,
  'change more': `how much is i up, more often, (going |go |)up and down, more and less, money grow, bigger, larger, richer, gain, more, more expensive, pricier, grow, growth, increase,
    increasing, higher, up, (go|going) up, so high, so much, so expensive, in price, rise`,
  'change less': `(pay|paid) (down|off), (do|did|have|is) i (pay|paid) (down|off), less, smaller, poorer, less expensive, cheaper, decrease, decreasing, lower, down,
    (go|going) down, so low, so cheap, drop, shrinking`,
  'against usual': `too (much|little), normal, (compare|compared|) (to|with) ${USUAL}, unusually (high|low|), (above|below|over|under) ${USUAL}, than ${USUAL},
    than (usually|normally|always|i usually do|i usually spend|i used to|before), (than|compared to|compared with|to|with) (a |an |)${USUAL} month`,

  'only unreviewed':
    '(need|have) (a |to |to be |)(review|reviewed), need reviewing, to review, unreviewed, not reviewed',
  'only unassigned': 'by anyone',
  'only updated': '(last |)(updated|synced|refreshed)',
  'only covered': 'cover, enough, will i have enough, enough money, enough to (pay|cover), can i (pay|cover)',
  'only weekends': 'weekends, (a |each |every |any |a typical |an average |a normal |)weekend',
  'only weekdays': 'weekdays, weekday',
  ...ON_WEEKDAYS,
  'only reached': 'fully funded, funded, reached, hit, met, finished, done, completed, achieved',
  'only pending': 'pending',
  'only bills': '(a|any) bill, bill, bills, bill get paid',
  'only unpaid': `(forgot|forgotten|missed) (to pay|), unpaid, not (been |)paid, (havent|hasnt) (i|been) paid, (i havent|have i not|i have not) paid, to be paid,
    overdue, past due, (left|yet|have|need) to pay, (do |did |)i have to pay, outstanding, still open`,
  'only due': `coming in, will be due, (is |is there |)(any |)more coming, expecting (any |)(money|), getting (any |)money, more to come, anything (get|getting) paid, due, upcoming, coming (up|), expected,
    scheduled, renew, renews, renewal, (come|coming) out (of my account|of|), come`,
  'only beforePayday': 'how much money until payday, (before|until|by) (payday|pay day|i get paid|next paycheck)',
  'only sincePayday': 'since (last |)(payday|pay day|paycheck)',
  'only flexible': '(flexible|flex) (number|)',
  'only refunds': '(do|did) i return, returned, refund, refunds, refunded, money back',

  'after except': `that (wasnt|isnt|werent|arent|is not), (leave|leaving) out, if (i|you) (take out|leave out|ignore|exclude|dont count|do not count), ignore, ignoring, exclude, except (for|), but (without|except|minus|not|no),
    (everything|anything|all) but, excluding, without, besides, not (counting|including), other than, (apart|aside) from, outside of, minus`,
  'after than': 'than, (compare|compared) (to|with), compared, comparison, versus, vs, against',
  /** To what was asked before. */
  'refer back': `is in (there|it), will ${IT} be, (make|buy|pay|paid|spend) (it|that|those|them), (on|of|for|from|at|with) (that|those|these|them|it), (eat|shop|spend|buy|pay|go|been) there,
    (do|did|is) ${IT} (cost|come to)`,
  'refer maybe': `${EXTREME_ONE}, how long will it take, it, the (balance|rate|interest rate|limit|minimum payment), they, is ${IT}, one, ones, until when`,
  'refer both': `is ${IT} (together|combined), is all (that|this|those), together, both, (of |for |with |)both, combined`,
  'refer others': `(apart from|besides|except|except for|other than|without) ${IT}, the rest, the other ones, (everything|all) else`,
  ...BESIDE,
  'beside now': '(and|what about|how about) now',
  'all time': 'in total, altogether, all together, all in all, overall',
};

/** These turn a question into one that no figures answer, and some of them tell why. */
const NOWHERE = {
  judgement: `need to (buy|get), should, shouldnt, recommend, recommendation, advice, advise, suggest, good idea, wise`,
  future: 'will, wont, going to (run|be), gonna, run out, running out, forecast, predict, expect, future',
  command: `delete, remove, add, create, set, cancel, move, send, transfer, edit, rename, categorize, remind me to,
    (can|will) you (lower|reduce|raise|increase|pay|change|stop)`,
  /** These narrow a question down, or turn it around. */
  unknown: `mean, not, no, never, nothing, cant, dont, didnt, doesnt, isnt, arent, havent, hasnt, can, may, might, must, if, unless,
    or, other, else, half, old, new, personal, regular, before, after, until, above, below, once, twice, times,
    lose, lost, losing, loss, losses, sell, sold, unusual, mornings, (in the|every) (morning|afternoon|evening), neighbor, neighbors,
    neighbour, neighbours, both of me, buy me, what did i (eat|drink), phone number, around here, near me, (house|home|car|travel|vacation) fund`,
};
export type Reason = keyof typeof NOWHERE;

export const toBase = (word: string) => SAME.get(word) ?? word;

/** A phrase as it is compared: "have we ever had" is "have i have". */
const simplify = (words: string[]) =>
  words
    .filter((word, index) => index === 0 || index === words.length - 1 || !WITHIN.includes(word))
    .map(toBase)
    .join(' ');

/** "(go|come) out (on|)" is four phrases. */
function spellOut(form: string): string[] {
  const [group, options] = /\(([^()]*)\)/.exec(form) ?? [];
  if (!group || options === undefined) return [simplify(form.trim().split(/\s+/))];
  return options.split('|').flatMap((option) => spellOut(form.replace(group, option)));
}

const listPhrases = (forms: string) => [...new Set(forms.split(',').flatMap(spellOut))];

/** What is spare says nothing, unless it has a meaning here. */
const SAYINGS = new Map<string, Saying[]>(
  [...SPARE_WORDS, ...listPhrases(SPARE_PHRASES)].map((phrase) => [simplify(phrase.split(' ')), []]),
);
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
export const findReason = (phrase: string) => REASONS.get(simplify(phrase.split(' ')));

const MEANINGS = new Map([...SAYINGS].map(([phrase, sayings]) => [phrase, listMeanings(sayings)]));
for (const phrase of REASONS.keys()) MEANINGS.set(phrase, []);

/** Every single word of it. */
export const VOCABULARY = [
  ...new Set([...MEANINGS.keys(), ...SAME.keys(), ...WITHIN].flatMap((phrase) => phrase.split(' '))),
];

const LONGEST = Math.max(...[...MEANINGS.keys()].map((phrase) => phrase.split(' ').length)) + 2;

/** What the longest phrase that begins at this word may mean, each a list of what it says. */
export function findMeanings(words: string[], index: number) {
  for (let length = Math.min(LONGEST, words.length - index); length > 0; length -= 1) {
    const meanings = MEANINGS.get(simplify(words.slice(index, index + length)));
    if (meanings) return { meanings, length };
  }
  return undefined;
}

import type { DAYS } from '../tools/transactionFilters.ts';
import { UNITS, WEEKDAYS } from './calendarWords.ts';
import { IDIOMS } from './idioms.ts';
import type { Saying, Sayings } from './request.ts';
import { SPARE_PHRASES, SPARE_VERBS, SPARE_WORDS } from './spareWords.ts';
import { NUMBERS } from './tokens.ts';
import { listInflected, SAME } from '../tools/wordForms.ts';

/** These may stand within any phrase. */
const WITHIN = ['the', 'my', 'already', 'actually', 'really', 'even', 'just', 'still', 'currently'];

const COUNTS = NUMBERS.flatMap((name, index) => [name, index + 1]).join('|');

/** "By month", "the week before", "on Fridays". One Friday alone is a day of the calendar. */
const CALENDAR = Object.fromEntries([
  ...UNITS.flatMap((unit) => [
    [
      `by ${unit}`,
      `(by|${unit === 'day' ? '' : 'which|what|'}end of (each|every)|in (a|one)|) ${unit}, ${unit}s, ${unit} over ${unit}`,
    ],
    [
      `beside ${unit} before`,
      `(the |a |one |)${unit} (before|earlier|prior) (that|), (the |)(${COUNTS}|) ${unit}s before (that|)${unit === 'week' ? ', the weekend before (that|)' : ''}`,
    ],
    [`beside ${unit} after`, `(the |)${unit} after, (the |)following ${unit}`],
  ]),
  ...WEEKDAYS.map((day) => [`only ${day}s`, `${day}s, (each|every|any) ${day}`]),
]) as Record<
  | `by ${(typeof UNITS)[number]}`
  | `beside ${Exclude<Sayings['beside'], 'now'>}`
  | `only ${Exclude<(typeof DAYS)[number], 'weekends' | 'weekdays'>}`,
  string
>;

const USUAL = '(usual|normal|average|typical)';
const IT = '(it|that|those|these|they|them)';
const OF_ALL =
  '(as a percentage|as a percent|as a share|how much|what percentage|what percent|what share|what part|(big |large |small |)(chunk|part|share)) of (all |)';

/**
 * What people say, by what it says of a request. "(go|come) out" stands for both. Words are written as `toWord` gives them:
 * without apostrophes, and "I" for "we". What says several things at once is one of the idioms. What stands nowhere is
 * taken for a name, and has to be one.
 */
const FORMS: Partial<Record<Saying, string>> = {
  // What it is about
  /** Either way: a shop is paid, and a client pays. */
  'about payments': 'go, go (to|into|toward|on), going (to|into|toward|in|on), (came|go) out of, payment',
  'about income': `sales, bring (home|in), (came|come) into, deposit, deposits, earn, earnings, send me, (do|did) i take in, (pull|rake) in, (got|getting) paid, household income, how much (do|did) i get, money (come|coming|came) from,
    income, make, making, money in, pay day, payday, receive, revenue, revenues, sales, (got|is) i last paid, (do|did|) i (get|got), (do|did) i (earn|make) together`,
  'about spending': `(money |)left (my|the) (account|accounts|bank), actual, stuff, (did|do|have) i use, (cost|costs) of (living|owning|running), (living|running) (cost|costs|expenses), drop (at|on), bleed, bleeding, eat up, lose (on|to), (blow|burn) through, blow, burn, came out of my account, cost, (do|did) it cost (me |)to, damage, (did i |)do with my money, eat at, expenditure,
    expenditures, expense, expenses, throw away, give, send, household (expenses|spending), handed (over|) (to|), (how much|money) (go|going) out, i (paid|pay), is (all |)money (go|going), money out,
    outgoings, put on, to run, run me, set me back, (cough|dish|dole|fork|forked|hand|lay|laid|plunk|shell|shelled|splash) (out|over|up|down), shop, spend, (dump|pour|sink) (in|into), splurge, throw, waste,
    swipe, consume, devote, squander, squandered, (do|did|is) i get charge for, (how much |)(do|did|have) i get through, (do|did|) i (get|got)`,
  'about saving': `(how much|what) (did|do|is) i (keep|keeping), (did|do) i (pocket|hang on to|hang onto|hold on to|hold onto), break even, (stashed|stored) (away|up), can i (put away|set aside), what (do|did) i have to show for it, how much can i (put away|save), a plus, cash flow, cashflow, (do i have |)(left |)(over |)after (all |)(costs|expenses|spending), finances, financially, financial (health|overview|picture|position|situation|standing|status|summary), money situation, in (bad|good|great) shape, (in|financial) trouble, big picture, is i (comfortable|financially healthy|healthy), positive cash flow, bottom line,
    (at a|make a) loss, in the (minus|plus|black), (live|living) (beyond|within) my means, (make|making) ends meet, live paycheck to paycheck, come out ahead, (a |)(bad|good|great|rough) (month|year), net, net income, profit and loss, p&l, profitable, put away, save, save up, saving,
    (put|set) (money |)aside, surplus, (do|did) i (earn|make) enough, (do|did|is) i (lose|losing), loss, losses`,
  'about transfers':
    '(get|have|i|is|to) add, contribute, contribution, contributions, move, send, shift, transfer, transfers, wire, (chip|feed|funnel|kick|push|put|stick|throw) (money |anything |more |)(in|into|toward)',
  'about withdrawals': `(go to |)(an |the |)(atm|atms), (get|take) (cash|money) out, (do|did|have) i (last |)draw (from|), cash (do|did|have) i (get out|take out|withdraw), (cash |money |)(withdraw|withdrawal|withdrawals),
    take out (in |)(cash|), (do |did |have |)(i |)(pay|paid) (myself|ourselves)`,
  'about balances':
    'account, accounts, balance, balances, (a|any|my) (buffer|cushion), reserves, safety net, nest egg, (where is|wheres) (most of |)my money, is i (broke|out of money|sitting on), (is i |money |)running low (on (cash|money)|), how broke is i',
  'about assets': 'asset, assets, (everything|all) i own, (list|see|show) (me |)(everything|all) i own',
  'about debts': `outright, owe the bank, how (deep|far) in (debt|the hole) is i, debt, debts, (pay off|payoff) (amount|balance), (done|finish|finished) (paying|paying off), (have|need) to pay off, how much longer did i have to pay, liabilities,
    outstanding balance, owe`,
  'about worth':
    'how rich is i, is i (rich|worth), net worth, networth, wealth, ((will|would) (be left|i have (left|)) |)if i (sell|sold|paid off) (everything|all|it all), (do i |)own more than i owe',
  'about equity':
    'equity, (real estate|home|house|property) equity, how much of the (house|home) (do i own|is mine), (if i sell|if i sold), (will i |)walk away with, loan to value (ratio|), worth (less|more) than (what |)i owe, underwater, upside down, will be left if i (sell|sold), will i (get|have|have left|make) if i (sell|sold)',
  'about means': `(is i (going to|gonna)|will i) be (alright|fine|good|ok|okay), room for a new, (can|should) i (blow|drop|splurge), most i can spend, afford, (fit|room) (in|into|within|) (the|my) budget, after (all |)(bill|bills), within reach, (can|should) i (afford|book|buy|get|order) (a new|some new|new|to buy|), (can|should) i (go|eat) out, (do|did) i have money for, is there (enough |)money for,
    how much extra, extra money, free money, (available|free) to spend, is free, is it (ok|okay|fine) to (spend|buy), (is it |)safe to (buy|spend), spare, spare money,
    (after|once|when) (everythings|everything is|all is|all bills is|all the bills is|bills is) paid, will money last, (can|will) i (put|add to|contribute to|move|move to|put in|put into|put toward|set aside|transfer to), will i have left, will i have after (all |)(bill|bills), is i (covered|good|set|all set|short), (come|fall|is|run) short (of|on|), (how |)short is i, i good, can i keep spend`,
  'about budget':
    'allocate, allot, allotted, earmark, earmarked, reserved, budget is gone, limit for, budget, budgeted, budgets, budget status, is i ok, plan, plan for, planned, is i on track',
  'about bills':
    'fixed (charges|cost|expenses|payments|stuff|things), repeat, repeats, signed up (for|), regular (cost|expenses), regular (bills|charges|payments), monthly payments, recurring (items|transactions|expenses|)',
  'about goals': `complete, (do|did|can) i (get there|reach|make it), make it, finish, full, (get|got) there, goal, goals, financial goals, i (get|got) there, i hit, in time, meet,
    on schedule, reach, saving (up |)for, savings (goal|goals), target, is i on track`,
  'about holdings':
    '(do|did) i hold, (do|did) i own in, (fund|funds) (performance|return|returns), holding, holdings, (kinds|types) of investments, (what|which) fund, shares, shares of',
  'about score':
    'how many points, is my credit (bad|fine|good|ok|okay), credit rating, fico, (credit|fico) (score|scores), (hows|how is) my credit, score',

  // What of it is told
  'tell sum': `how much dough, amount, full (amount|cost|price), (come|came) to, grand total, hm, how (badly|big|cheap|costly|little|small|expensive|heavily|high|large), how many (bucks|dollars|money), how much, running total, sum, tally, total,
    totals`,
  'tell list':
    '((can i |)(get|have|see) |)(a |)(complete |full |)list (of|), (list|show|give|tell|show me|give me|tell me|see) all (of|)',
  'tell count': 'count, count of, how many (times|), less often, number of (times|)',
  'tell often': 'how (frequently|regularly), (how |)often',
  'tell when': `due date, date of, how long (do i have |is it |)(to|until), how many (days|weeks|months) (until|to), (days|weeks|months) until, how much longer (until|), how much time until, how (fast|quickly|soon),
    (what|which) (date|day), when, when (will|should), whens, (in |by |)(what|which) (month|year) will`,
  'tell lasting':
    'how (big|large) should, how many (weeks|months|years) do, how (long|many (weeks|months|years)) can i (get by|last|live|manage|survive) (without (income|pay|work|a job|a paycheck)|), how (long|many weeks|many months|many years) will, how many months of (expenses|spending), if i (lose|lost) my (job|jobs|income), months of (cost|expenses|spending)',
  'tell average': '(a|the|my) normal, average, averages, normally, usual, the mean, typical, typically, usual, usually',
  'tell held': `can i get for, how much money in, i got in, (do|did) i (have|own), have i got, hold, (how much|what) i have, is (in|on), is there, is there (anything|something|money) in, value,
    valued at, whats on, worth`,
  'rest left': `unspent, how much until, allowed to spend, (do i |i |)have to spend (on|), money in (it|them), (can|should) i, should i (spend less on|stop), do i have for, how much more (for|until|to|do i need), left,
    leave, left on, left over, left to (pay on|save|spend), leftover, lack, missing, need, remaining, without going over (budget|), (wiggle |)room, room for, (room|space) (left |do i have |)on, (room|space) is left on, room left (for|), spending limit,
    to play with`,

  'tell rate': `annual percentage rate, apr, apr (on|of|for), (how much|what) interest (rate |)(do|is) i pay (on|), interest (on|for), ((how much|what) (do|did|have) i |i |)(pay|spend) (in|on) interest, interest (did i |have i |i |)(pay|paid) (on|), cost (me |)in interest, (of (payment|payments) |)(is|go to) (interest|principal), interest (rate|rates),
    rate, rates, the interest, what interest is (there |)(on|)`,
  'tell limit': '(credit|card|) (limit|limits), limit on',
  'tell available':
    'can i charge, available on, available credit, can i (charge|put) (on|to), credit available, credit (do i have |is |)left (on|), how much credit (do |did |)i have (available|left|)',
  'tell minimum':
    'least i (can|have to|need to) pay (on|), the minimum, minimum (for|on), (the |)minimum (payments|due|amount due), minimum payment, (minimum payment|minimum payments) (a|each|every|per) month, (monthly |total monthly |)(debt|loan) (payment|payments), do i pay (on|toward) (debt|debts), go (to|toward) debt (payments|), (the |)minimum (i have |i need |)to pay (on|)',

  'share any':
    'how many (percent|percentage), (what |as a |as |in |)(percentage|percent|share), (what|which) (part|portion|fraction)',
  'share income': `how much of what i (earn|make), ${OF_ALL}(income|salary|pay|paycheck|earnings)`,
  'times half': '(by |in |)half (of|), half as (much|often)',
  'times double': 'doubles, twice as much',
  'share spending': `${OF_ALL}(money|spend|expenses|cost)`,

  'by payment': `any expenses, anything, fill up, fill ups, in one go, ride, rides, run, runs,
    (a |one |any |)single (thing|item|purchase|transaction|), something, tank, tank of, transaction, transactions, trip, trip to, trips, trips to,
    (trips|visits) (do|did|have) i make`,
  'by category': '(by |per |each |every |)category, categories, (what|which) (area|areas), areas',
  'by group': '(by |per |by category |)group, groups, category groups',
  'by merchant': `(from|to) (who|whom|where), (who|whom|where) (from|to), who with, who get, (by|per|each|every|which|what) (merchant|store|shop|place|company|companies), companies, merchants, place, places,
    shops, (by |per |)(source|sources) (of|), store, stores, who (bill|billed|charge) me, who (do|did|have) i (pay|paid), who (do|did) (it|money|that|they) go to, who is (it|that) with`,
  'by account': '(by|per|each|every|which|what) (account|card)',
  'by tag': '(by|per|which|what) tag, tags',
  'by member':
    'in my name, in both my names, individually, (by |per |each |)(member|person), members, owner of, (for |)each of me, which of me, i each, who, who own, whose (card|)',
  'by business': '(by|per|which) (business|businesses)',
  'by weekday':
    '(what|which) day do i (always|mostly|normally|usually), (which |what |)day of the week, days of the week, (by|per|which|what) weekday',
  'by anything': `separately, what make up, anywhere, (break|broken) down, breakdown, (by|per) account type, composed of, (consist|consists) of, made of, make up (of|), (of|on|for) each,
    (on|for) what, part, what on, where, wheres, how much (is |)each (one|)`,

  'order most':
    '(from |)biggest to smallest, by (amount|cost|size), peak, peaked, big, big ticket, major, huge, enormous, massive, expensive, pricey, number one, main, mainly, mostly, (biggest|top|most|most expensive), biggest single, furthest, large, most valuable, (more|most) (money |)(in|on) (it|them)',
  'order least':
    '(smallest|least|least expensive), bottom, little, minor, small, tiny, how low (do|did|have), (less|least) (money |)(in|on) (it|them)',
  /** The most of what is spent, and the least of what is saved. */
  'order worst': 'worst',
  'order best': 'best',
  'order previous': 'after (that|this|it), and then, before that, (one|time) before (that|)',
  'order next': '(next|closest|nearest) (to|)',
  'order latest': '(latest|most recent|last)',
  'order first': '(first|earliest|oldest)',
  'order often': `common, popular, favorite, favourite, most often, most (common|popular|visited|frequent|frequented),
    (go to|go|visit|shop|shop at|eat at|been to|use) the most (often|), use more (often|)`,

  'change any': `double, doubled, triple, tripled, always been, always the same, steady, stable, consistent, constant, predictable, (|always |is )the same (each|every) month, (is |)same (each|every) month, (|big |biggest |main )(changes|differences), performance, (is|whats) driving, change, compare, develop, developed, differ, difference, difference between, differences, eating up, history,
    over time, the same, trend, trending, trends, vary, varies, fluctuate, (what is|whats) different`,
  'change state': `how far have i come (on|), where (do i stand|is i at) (on|with|), how did i (come out|make out), did i (do|fare), ahead, behind, coming along, doing, i tracking, going, holding up, how (far|close) is i, (in|at) risk, is i close (to|), is on track, looking, making progress,
    on track, perform, performed, performing`,
  'change better':
    'better and worse, (become|get|getting|got) better, better, healthier, improve, improving, worse before',
  'change worse': '(become|get|getting|got) worse, worse, worsen, better before',
  'change more': `appreciate, appreciated, (go up in|gain) value, shot up, (creep|creeping|crept|head|headed|heading|inch|inched|trend|trending) up, bigger, gain, (go|going) up, (go |going |heading |trending |)up and down, grow, growth, higher, increase, increasing, larger, more, (higher|bigger|more) and (lower|smaller|less),
    more expensive, pricier, rise, so expensive, so high, so much (more|higher|), up, (cheaper|less|lower) before, use to be (cheaper|less|lower)`,
  'change less':
    'depreciate, depreciated, (go down in|lose|lost) value, (do|did|have) i cut, (head|headed|heading|slow|slowed|slowing|trend|trending) down, cheaper, decrease, decreasing, down, drop, (go|going) down, less, less expensive, lower, smaller, so cheap, so little, so low, so much (less|lower), (higher|more|more expensive) before, use to be (higher|more|more expensive)',
  'against usual': `a lot on, (above|below|over|under) ${USUAL}, (compare|compared|) (to|with) ${USUAL}, high, low, normal, than ${USUAL},
    (than|compared to|compared with|to|with) (a |an |)${USUAL} month, than (usually|normally|always|i usually do|i usually spend|i used to|before),
    too (much|little|expensive), unusually (high|low|)`,

  'only unreviewed':
    '(can|should) i review, need my attention, (need|have) (a |to |to be |)(review|reviewed), not reviewed, to review, unreviewed',
  'only unassigned': 'by anyone',
  'only updated': '(last |)(updated|synced|refreshed)',
  'only covered':
    '(is|will) i (be |)able to (pay|cover), (can|should) i (pay|cover), cover, (big |)enough, (is there |will there be |)enough left (for|), plenty, realistic, reasonable, tight, (can|should) i (increase|raise|lower), enough money, enough to (pay|cover), will i have enough (to (pay|cover)|)',
  /** What there is once something is paid */
  'only afterwards':
    '(after|once|when) i (cover|pay|paid), after, once (the|my), (what (happens |)if|if) i (pay|paid|buy|spend) (both|it|that|them|those|)',
  /** It asks what would be, which plans and known figures tell, or nothing */
  'only supposed': 'if, imagine, suppose, what happens if, (what (happens |)if|if) i put',
  /** What is paid on a debt beyond the plan */
  'only extra': `(what (happens |)if|if) i add, (an |)(extra|additional), faster, fastest, sooner, quicker, quickest, early, ahead of (schedule|time),
    (does|will) ${IT} save (me|), how much interest (do|will) (i|it|that|this) save (me|)`,
  'only weekends': 'weekends, (each |every |any |)weekend',
  'only weekdays': 'during the week, weekdays, weekday',
  'only reached': 'achieved, finished, met',
  'only pending': 'pending, processing',
  'only bills': '(bill|bills) (that |)i pay (each|every|a|per) month, (fixed|household|monthly) bills, bill, bills',
  'only unbilled':
    '(apart from|besides|except|except for|excluding|not counting|without) (bills|all bills), (that |)(isnt|arent) (a bill|bills), (one-time|one off|one-off|non-recurring)',
  'only repeated': `(anything|something) twice, is i pay (double|twice), bill me (double|twice), (billed|charge|paid|pay) (me |)(double|twice) (by anyone|for anything|), bill twice, (double|duplicate) (bill|billed|charge|charges|payment|payments|transactions),
    duplicates`,
  'only late':
    'late, overdue, past due, missing (payment|payments), (fail|failed|forget|forgot|forgotten|miss|missed|skip|skipped) (to pay|), (catch|caught) up (on|with) (all |)(bills|payments), (did|do|have|is) i (pay|paid) (everything |all bills |bills |)on time, bills (been |)paid on time, everything (been |)paid on time, (fall |)behind (on|with) (any |all |)(anything|bills|payments)',
  'only unpaid': `(havent|hasnt) (i|been) paid, (i havent|have i not|i have not) paid, (do |did |)i have to pay,
    (left|yet|have) to pay, need paying, not (been |)paid, outstanding, still open, (have |)to be paid, unpaid`,
  /** It has yet to happen, so that only plans and known bills tell of it */
  'only coming': 'forecast, projected, will, wont, gonna, going to',
  'only due': `(do|can|should) i expect, leaving (the bank|my account), soon, anything (get|getting) paid, come out of (my account|), coming (up|), coming out (of my account|of|), due, expected,
    expecting (any|), (is |is there |)(any |)more coming, (more |yet |)to come (out|up|), come up (again|), more to pay, expire, expires, renew, renewal, renewing, renews, scheduled, upcoming, will be due`,
  'only flexible':
    'flex, flexible, non-essential, non-essentials, nonessential, nonessentials, luxuries, unnecessarily, needlessly, unnecessary (stuff|things), (on |)(that |)i dont need',
  'only beforePayday': '(before|until|by|between now and) (payday|pay day|i get paid|next paycheck)',
  'only sincePayday': 'since (last |)(payday|pay day|paycheck|i get paid)',
  'only refunds':
    'returns, (do|did) i return, ((do|did|have) i |)(get|got|getting) (any |)(anything |it |money |some |something |)(of (it|that) |)back, (money |)(came|come) back, (bring|give|send|take) (anything |it |money |something |)back, pay me back, money back, paid back, refund, refunded, refunds, returned',

  'after except': `(apart|aside) from, but no, except (for|), exclude, excluding, (everything|anything|all) but,
    if (i|you) (take out|leave out|ignore|exclude|dont count|do not count), ignore, ignoring, (leave|leaving) out, minus, not, not counting,
    other than, outside of, besides, beyond, on top of, over and above, that (wasnt|isnt|werent|arent), without`,
  'after than':
    'relative to, unlike, as opposed to, in (comparison|relation) (to|with), against, (compare|compared) (to|with), compared, comparison, than, versus, vs',
  /** To what was asked before. */
  'refer back': `(on |)that (day|week|weekend|month|year), (do|did|is) ${IT} come to, do that (amount to|make|work out to), (buy|eat|go|pay|shop|spend) there, (on|of|for|from|at|with) (that|those|these|them|it), (will ${IT}|${IT} will) be`,
  'refer maybe': `is ${IT}, it, one, ones, they`,
  'refer both': `all of (that|those|these), (they |)both (of them|), combined, is all (that|this|those), is ${IT} (together|combined), (of |for |with |)both, together`,
  'refer others': `(apart from|besides|except|except for|other than|without) ${IT}, else, other, the (others|other ones|rest)`,
  'beside now': '(and|what about|how about) now',
  'all time':
    '(from|since) the beginning, everything (at|from), since i (joined|(have|had|get|got) (it|that|them)), all in all, all together, altogether, ever, in total, overall',
  'never judged': `careful, excited, guilty, happy, prepared, proud, unhappy, willing, (good|right) time to, deduct, write off, (better|cheaper) to, (can|should) i earn, do i need (a|an|more), accurate, correct, correctly, make sense, properly, worry, worth it, worth (have|keep), wrong, can, should, how (can|do) i (get|improve|raise), (can|should) i do, need to (buy|get), shouldnt, recommend, recommendation, advice, advise, suggest, any good, good idea, wise to`,
  'never foreseen': 'when im, when i turn, run out, running out, predict, expect, future',
  'never done': `add, delete, remove, create, cancel, edit, rename, categorize, remind me to,
    (can|will) you (lower|reduce|raise|increase|pay|change|stop)`,
  /** These narrow a question down, or turn it around. */
  'never known': `(bad|worst) (habit|habits), (do i have|have i got|i got) until, a raise, i share, put down on, turn to, cash back, cashback, how many (days|hours|nights), how many (is |)left, insurance (cover|pay for), (rate|interest) can i get, why is i charge, (do|did) i split, how much time, (do|did) i move in, balanced, depend, jointly, original, originally, regularly, routinely, why (${COUNTS}|so many|do i have|is there), where (do|did) i stay, in the shop, (after|before|since) i moved, what time, (it|that|this|they|you) count, did (i|it|they) use to, missing (data|transaction|transactions), than other, instead of, rather than, (card|payment|payments) decline, declined, bounce, bounced, how much extra do i pay, how much (car|home|house) can i afford, wash, tip, tips, by not, autopay, auto pay, (2|3|two|three) weekends, average (decrease|growth|increase), mean, no, never, nothing, cant, dont, didnt, doesnt, isnt, arent, havent, hasnt, may, might, must, unless,
    or, old, new, personal, regular, before, until, above, below, once, twice, times,
    (nobody|nowhere|somebody|someone|somewhere) else, elsewhere, sell, sold, mornings, (in the|every) (morning|afternoon|evening), neighbor, neighbors,
    neighbour, neighbours, my birthday, (need|needs) (and|or|versus|vs) wants, by check, (with|by) checks, (a|my|the) check, both of me, buy me, what did i (eat|drink), phone number, around here, near me, (house|home|car|travel|vacation) fund`,
  ...CALENDAR,
};

/** A phrase as it is compared: "have we ever had" is "have i have". */
const simplify = (words: string[]) =>
  words
    .filter((word, index) => index === 0 || index === words.length - 1 || !WITHIN.includes(word))
    .map((word) => SAME.get(word) ?? word)
    .join(' ');

/** "(go|come) out (on|)" is four phrases. */
function spellOut(form: string): string[] {
  const [group, options] = /\(([^()]*)\)/.exec(form) ?? [];
  if (!group || options === undefined) return [simplify(form.trim().split(/\s+/))];
  return options.split('|').flatMap((option) => spellOut(form.replace(group, option)));
}

const listPhrases = (forms: string) => [...new Set(forms.split(',').flatMap(spellOut))];

/** What each phrase may mean: all that one row says. What is spare says nothing, unless it has a meaning here. */
const MEANINGS = new Map<string, Saying[][]>();
for (const [says, forms] of [
  ...IDIOMS,
  ...Object.entries(FORMS).map(([saying, forms]) => [[saying], forms] as [Saying[], string]),
  [[], [...SPARE_WORDS, SPARE_PHRASES].join()] as [Saying[], string],
]) {
  for (const phrase of listPhrases(forms)) {
    const others = MEANINGS.get(phrase) ?? [];
    if (says.length > 0 || others.length === 0) MEANINGS.set(phrase, [...others, says]);
  }
}

/** Every single word of it. */
export const VOCABULARY = [
  ...new Set([...MEANINGS.keys(), ...SAME.keys(), ...WITHIN].flatMap((phrase) => phrase.split(' '))),
];

/** "Hiking" says what "hike" does, as long as it has no meaning of its own. */
export const INFLECTED = listInflected(VOCABULARY.filter((word) => word.length > 2));

const isOwn = (word: string) => SAME.has(word) || MEANINGS.get(word)?.some((says) => says.length > 0);
const toPlain = (word: string) => (isOwn(word) ? word : (INFLECTED.get(word) ?? word));
export const toBase = (word: string) => simplify([toPlain(word)]);

const LONGEST = Math.max(...[...MEANINGS.keys()].map((phrase) => phrase.split(' ').length)) + 2;

/** What the longest phrase that begins at this word may mean, each a list of what it says. */
export function findMeanings(words: string[], index: number) {
  for (let length = Math.min(LONGEST, words.length - index); length > 0; length -= 1) {
    const said = words.slice(index, index + length);
    const meanings = MEANINGS.get(simplify(said)) ?? MEANINGS.get(simplify(said.map(toPlain)));
    // "The swing" was bought.
    const isThing = length === 1 && /^(?:an?|my|the)$/.test(words[index - 1] ?? '') && SPARE_VERBS.has(said[0] ?? '');
    if (meanings) return isThing && meanings.flat().length === 0 ? undefined : { meanings, length };
  }
  return undefined;
}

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
const DID_I = '(do|did|have|is) i';
const HOW_LONG = 'how (long|many weeks|many months|many years)';
const PART_OF = '(how much|(what |)(percent|percentage|share|part)|big part) of (all |)';
const LEAVING_OUT = '(apart from|besides|except|excluding|not counting|without)';

/**
 * What people say, by what it says of a request. "(go|come) out" stands for both. Words are written as `toWord` gives them:
 * without apostrophes, and "I" for "we", and each stands for its regular forms as well. What says several things at once is
 * one of the idioms. What stands nowhere is taken for a name, and has to be one.
 */
const FORMS: Partial<Record<Saying, string>> = {
  // What it is about
  /** Either way: a shop is paid, and a client pays. */
  'about payments': 'go, payment, (came|come) out of',
  'about income': `bring (home|in), came into, (direct |)deposit, earn, earnings, income, is i last paid, make, money come from,
    money in, my check, pay day, payday, revenue, sales, send me, (do|did|) i (get|got), (do|did) i take in`,
  'about spending': `actual, blow, burn, cost, damage, eat at, expense, expenditure, give, (how much|money) (go|going) out,
    money out, send, shop, spend, stuff, waste, (burn|blow|get|go) through, (cough|fork|shell) (out|over|up), drop (at|on),
    (dump|pour|sink) into, left account, i (paid|pay), (do|did|) i (get|got), ${DID_I} use, is (all |)money (go|going), put on,
    run me`,
  'about saving': `break even, cash flow, cashflow, finances, financially, financial (health|situation),
    (do|did) i (earn|make) enough, (how much|what|of it) (do|did) i keep, in (minus|plus|black), (bad|good) month,
    (live|living) (beyond|within) my means, make ends meet, net, save, put (away|aside), set aside, surplus,
    (left |)after (costs|expenses|spending)`,
  'about transfers':
    'contribute, contribution, i add, move, send, transfer, (put|stick) (money |more |)(in|into|toward)',
  'about withdrawals': `(go to (an |)|)atm, (do|did) i draw from, get (cash|money) out, (did i |)pay myself, take (cash |money |)out, withdraw,
    withdrawal`,
  'about balances': 'account, accounts, balance, a cushion, is i broke, (where is|wheres) money',
  'about assets': 'asset, everything i own',
  'about debts': 'debt, liabilities, outright, owe, owe (anything|bank), payoff amount',
  'about worth':
    'is i (rich|worth), net worth, networth, wealth, (do i |)own more than i owe, (will be left |)if i (sell|sold) everything',
  'about equity': `equity, how much of (home|house) (do i own|is mine), (will i have |)if i (sell|sold), underwater, (will i |)walk away with,
    worth (less|more) than i owe`,
  'about means': `afford, after (all |)bills, (available|free|safe) to spend, (can|should) i (buy|get), can i put toward,
    do i have money for, extra money, how much extra, i good, (be|is i|run) short, room for, spare money, will i have left,
    within reach`,
  'about budget': 'budget, budget status, limit for, is i on track, plan, plan for',
  'about bills': 'fixed (cost|expenses|payments|stuff), recurring, regular (bills|expenses|payments), repeat',
  'about goals': `complete, finish, full, goal, (do|did|) i get there, i hit, in time, is i on track, make it, meet, reach,
    saving for, savings goal, target`,
  'about holdings': 'holding, shares',
  'about score': 'credit score, how many points, is credit (bad|good|ok), score',

  // What of it is told
  'tell sum': 'amount, come to, how (big|deep|high|large|much), how many (dollars|money), sum, total',
  'tell list': '(list|show|show me) all, (can i (get|see) |)(a |)list (of|)',
  'tell count': 'count, how many (times|), number of',
  'tell often': 'how often, often',
  'tell when': `how long (to|until), how much (longer|time) until, how many (days|months|weeks) until, (days|months|weeks) until,
    how (quickly|soon), due date, (what|which) (date|day), what year will, when, when should, whens`,
  'tell lasting': `how big should, (how many |)months of (expenses|spending), ${HOW_LONG} will,
    ${HOW_LONG} can i (get by|last|live), if i (lose|lost) job, without a (job|paycheck)`,
  'tell average': 'a normal, average, normally, typical, typically, usual, usually',
  'tell held': `(do|did|have) i (got|have|own), hold, how much money in, i got in, is (in|on), is there (anything in|), value,
    whats on, worth`,
  'rest left': `can i, do i have for, how much more (do i need|for), left, left over, missing, need, remaining, room, should i,
    should i (spend less on|stop), unspent, wiggle room, without going over (budget|)`,

  'tell rate': `apr, (interest |)rate, (interest|apr) on, the interest, is interest, go to principal,
    (${DID_I} |i |)(pay|paid) in interest, interest (${DID_I}|i) (pay|paid) (on|)`,
  'tell limit': '(credit |)limit',
  'tell available': 'available (credit|on), can i charge, credit (do i have |is |)(available|left)',
  'tell minimum': `debt (payment|payments), least i can pay, (the |)minimum, (the |)minimum (due|on|payment), payments on debt,
    do i pay (on|toward) debt`,

  'share any': '(what |)(percent|percentage|share), (what|which) part',
  'share income': `${PART_OF}(income|pay|paycheck|salary)`,
  'times half': 'half (of|)',
  'times double': 'doubles, twice as much',
  'share spending': `${PART_OF}(money|spend)`,

  'by payment': 'anything, fill ups, in one go, ride, run, single, something, transaction, trip, trip to',
  'by category': 'area, category',
  'by group': 'group',
  'by merchant': `company, merchant, place, shops, source, store, (by|what|which) shop, who (from|to), from (who|whom),
    who ${DID_I} (pay|paid), who did it go to, who charge me`,
  'by account': '(by|each|per|what|which) (account|card)',
  'by tag': 'tag',
  'by member': 'each of me, i each, individually, member, person, which of me, who, whose',
  'by business': '(by|which) business',
  'by weekday': '(which |what |)day of week, (by|which) weekday',
  'by anything':
    'anywhere, (break|broken) down, breakdown, how much each, make (of|up), on what, what on, part, separately, where',

  'order most': 'big, biggest, expensive, furthest, huge, main, major, most, most expensive, mostly, pricey, top',
  'order least': 'how low did, least, less (money |)(in|on) it, little, small, smallest',
  /** The most of what is spent, and the least of what is saved. */
  'order worst': 'worst',
  'order best': 'best',
  'order previous': '(after|before) that, (one|time) before (that|)',
  'order next': 'closest, nearest, next',
  'order latest': 'last, latest, most recent',
  'order first': 'earliest, first, oldest',
  'order often':
    'favorite, popular, most (common|often|popular), use more, (eat at|go|go to|shop|shop at|use|visit) most (often|)',

  'change any': `change, compare, difference, difference between, double, growth, history, (is|whats) driving, over time,
    performance, stable, steady, the same, trend, vary, what is different`,
  'change state': `ahead, behind, coming along, doing, going, how (close|far) is i, is i close to, looking, on (schedule|track), performing,
    where do i stand`,
  'change better': 'better, improve',
  'change worse': 'worse',
  'change more': `appreciate, bigger, dearer, (creep|creeping|go|going) up, gain, grow, higher, increase, larger, more,
    more expensive, less before, pricier, rise, so (expensive|high), so much (more|), up, (go |going |)up and down,
    (higher|more) and (less|lower)`,
  'change less':
    'cheaper, decrease, did i cut, down, drop, (go|going) down, less, lower, smaller, so low, so much less, more before',
  'against usual': `a lot on, (above|below|than|to|compared to) (a |an |)${USUAL} (month|), high, low, normal,
    than (before|usually|i usually spend), too (little|much), unusually high`,

  'only unreviewed': 'need attention, need (a |)review, need to review, should i review, to review, unreviewed',
  'only unassigned': 'by anyone',
  'only updated': '(last |)updated',
  'only covered':
    '(can|should) i pay, cover, enough, (is|will i be) able to pay, realistic, should i increase, will i have enough',
  /** What there is once something is paid */
  'only afterwards': 'after, once (my|the), (after|if|once|when) i (buy|paid|pay|spend) (both|)',
  /** It asks what would be, which plans and known figures tell, or nothing */
  'only supposed': 'if, if i put',
  /** What is paid on a debt beyond the plan */
  'only extra':
    'additional, ahead of schedule, early, extra, faster, if i add, quicker, sooner, (how much interest |)will that save',
  'only weekends': 'weekend',
  'only weekdays': 'weekdays, weekday',
  'only reached': 'achieved, end, finished, is mine, stop',
  'only pending': 'pending, processing',
  'only bills': 'bill, monthly bills',
  'only unbilled': `${LEAVING_OUT} bills, isnt a bill, one-off, one-time`,
  'only repeated': '(charge|pay|paid) (me |)twice (by anyone|for anything|), double charge, duplicate',
  'only late': `behind on (any |)(bills|payments), forget, forgot, late, miss, overdue, past due, skip,
    (did|have) i (paid|pay) everything on time, bills been paid on time`,
  'only unpaid': `(do i |)have to pay, left to pay, (havent|have not) i paid, i havent paid, not paid, outstanding, still open, to be paid,
    unpaid`,
  /** It has yet to happen, so that only plans and known bills tell of it */
  'only coming': 'forecast, gonna, projected, will',
  'only due': `anything get paid, coming, coming out of account, coming up, due, expected, expire, leaving account, more coming,
    more to pay, renew, scheduled, soon, upcoming`,
  'only flexible': 'discretionary, flex, flexible, non-essential, nonessential, unnecessary, variable',
  'only beforePayday': '(before|until) (payday|i get paid|next paycheck)',
  'only sincePayday': 'since (payday|i (get|got) paid)',
  'only refunds': '(did i |)get (any |)(anything |it |money |)back, money back, refund, returns, send back',

  'after except': `(all|anything|everything) but, (apart|aside) from, besides, except, exclude, ignore, if i dont count,
    (if (i|you) |)leave out, minus, not, not counting, other than, that wasnt, without`,
  'after than': 'against, (compare|compared) (to|with), compared, than, versus, vs',
  /** To what was asked before. */
  'refer back': `(at|for|from|of|on|with) ${IT}, spend there, that (day|week), will ${IT} be`,
  'refer maybe': `is ${IT}, it, one, ones, they`,
  'refer both': 'all of that, both, both of them, combined, is all that, together',
  'refer others': `${LEAVING_OUT} ${IT}, else, other, the rest`,
  'beside now': 'and now',
  'all time': 'altogether, ever, in total, overall, since i have it',
  'never judged': 'any good, do i need a, can, should, worth it',
  'never foreseen': 'run out',
  'never done': 'add, cancel, create, delete, remove',
  /** These narrow a question down, or turn it around. */
  'never known': `arent, cant, didnt, doesnt, dont, hasnt, havent, isnt, never, no, nothing, wasnt, wont, a raise, around here,
    average increase, before, buy me, by (check|not), (car|home|house|travel|vacation) fund, cash back, declined,
    how many (days|nights), in the morning, instead of, (interest|rate) can i get, missing transactions, mornings, my birthday,
    near me, neighbor, neighbour, new, old, once, personal, phone number, rather than, since i, that count, times, tip, twice,
    (2|3|two|three) weekends, until, wash, what time, why (do i have|is there)`,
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
    // "Debt-free" is "debt free", while "one-time" isn't "one time".
    const apart = said.flatMap((word) => word.split('-'));
    const forms = [said, said.map(toPlain), apart];
    const meanings = forms.map((form) => MEANINGS.get(simplify(form))).find(Boolean);
    // "The swing" was bought.
    const isThing = length === 1 && /^(?:an?|my|the)$/.test(words[index - 1] ?? '') && SPARE_VERBS.has(said[0] ?? '');
    if (meanings) return isThing && meanings.flat().length === 0 ? undefined : { meanings, length };
  }
  return undefined;
}

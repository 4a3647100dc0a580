/*
 * Pairs wordings of a question with the sayings they stand for, as plain data: nothing is matched
 * here. Each row holds its sayings first, then its forms in one string, split by commas, where
 * brackets hold alternatives and an empty one makes the words optional, as in "(money |)on". Most
 * rows are written out, but two runs are built on loading from `UNITS` and `WEEKDAYS`, so a word
 * added to those lists adds a row here too. The weekday rows build a saying such as "only
 * weekends" from "weekend" and cast it, so the type check won't notice a plural that `Saying`
 * lacks. Forms leave out apostrophes, as in "whats" and "dont".
 */
import { UNITS, WEEKDAYS } from './calendarWords.ts';
import type { Saying } from './request.ts';

/**
 * Spliced into the middle of longer forms, so the brackets have to stay: they keep the four
 * choices apart from the words around them. With the unit "month" the row reads
 * "(per|a|each|every) month, monthly" and says "tell average" and "by month"; "quarter" gets "by
 * quarter" alone, and "day" turns into "dai" to give "daily". It also stands inside another pair
 * of brackets, in "need (… month |)to live (on|)", so groups must be able to nest. A comma in here
 * would cut each of those forms in two. As "a" is among the choices, "a month" counts as much as
 * "per month".
 */
const EACH = '(per|a|each|every)';
/**
 * Words that point back at something told before. Each row that uses them therefore also carries a
 * "refer" saying: "maybe" for "is that a lot" and "break it down", "back" for "how long will it
 * take", "both" for "add those up". A new row built on this needs one as well, or the question
 * would be read without saying that it leans on an earlier one. In "add (… |)up" the whole group
 * is optional, so a bare "add up" says the same. The row for "who (buy|make) (it|that)" spells out
 * a shorter list of its own, which a word added here doesn't reach.
 */
const IT = '(it|that|this|those|these|they)';

/**
 * What says several things at once, in the notation of `words.ts`: "richer" is about the net worth, and asks whether that
 * went up. What stands in two rows means one or the other.
 */
export const IDIOMS: [says: Saying[], forms: string][] = [
  // Whether it came or went
  [
    ['about income', 'tell paid'],
    '(came|come) in, deposited, get paid, is i paid, pay me, have i been paid, (do|did|have|will) i get paid',
  ],
  [
    ['about payments', 'tell paid'],
    'arrive, charge, clear, get paid, posted, go (out|through), hit account, paid, pay, show up, take care of',
  ],
  [['about payments', 'tell paid', 'only due'], 'come, come out, hit'],
  [['about payments', 'tell paid', 'refer maybe'], 'that go through'],
  [['about spending', 'tell paid'], '(do|did|have|is) i (paid|pay), go through'],

  // Single payments
  [['about payments', 'by payment'], 'charges, payments'],
  [['about spending', 'by payment'], 'a charge, buy, order, (payment|purchase) i make, purchase, visit'],
  [['about spending', 'by payment', 'order latest'], 'last thing'],
  [['about spending', 'by payment', 'order most'], 'biggest thing'],
  [['about payments', 'order latest'], 'make last payment'],
  [['tell list', 'by payment', 'order latest'], '(last|latest|most recent) (payments|transactions)'],
  [['about spending', 'tell list', 'by payment', 'order latest'], '(last|latest|most recent) (expenses|purchases)'],
  [['by payment', 'all time'], '(show|show me) everything'],
  [['by payment', 'refer maybe'], '(list|show|show me) ones'],
  [['by payment', 'refer others'], 'others'],
  [['by payment', 'only unreviewed'], 'mistake'],
  [['only unpaid', 'by payment'], '(anything|something) (left |)to pay'],
  [
    ['about spending', 'by payment', 'only new'],
    `(fraudulent|odd|strange|suspicious|unknown|unusual|weird) (charges|payments|purchases|transactions),
    anything (odd|strange|suspicious|weird), (charges|payments|purchases|transactions) i dont (know|recognize)`,
  ],
  [['tell average', 'by payment'], 'how much each, (each|every|one) time, (per|each) (purchase|trip|visit), price'],

  // What it comes to each time. Of the few quarters one wants to see each.
  ...UNITS.map((unit): [Saying[], string] => [
    [...(unit === 'quarter' ? [] : ['tell average' as const]), `by ${unit}`],
    `${EACH} ${unit}, ${unit === 'day' ? 'dai' : unit}ly${unit === 'year' ? ', annual, annually, (in|over) a year' : ''}`,
  ]),
  ...[...WEEKDAYS, 'weekend'].map((day): [Saying[], string] => [
    ['tell average', `only ${day}s` as Saying],
    `a ${day}`,
  ]),
  [
    ['about spending', 'tell average', 'by month'],
    `burn rate, should i budget for, (do i |)need (${EACH} month |)to live (on|), need ${EACH} month`,
  ],
  [['about means', 'by day'], `can i spend ${EACH} day`],
  [['about spending', 'by month', 'order most'], 'when did i spend most, spend peak'],
  [['about spending', 'by month', 'order least'], 'when did i spend least'],
  [['about spending', 'by day'], '(what|which) day did i spend'],
  [['about spending', 'order most'], 'high spending'],
  [['only weekends', 'by week'], '(which|what) weekend'],

  // What it goes to, or comes from
  // An account holds money, and a category is made of what was spent.
  [['tell held'], 'whats in'],
  [
    ['about spending', 'by anything'],
    'things i spend (money |)on, whats in, (where is|wheres) (all |)money going, where (do|did) (income|pay|paycheck) go',
  ],
  [['about spending', 'by anything', 'order most'], 'whats eating (up |)(most of |)money'],
  [['by anything', 'order most'], 'most (money |)on, (bulk|majority|most) of money'],
  [['by anything', 'refer maybe'], `(break|split) ${IT} (down|up)`],
  [['by anything', 'change any'], 'how come, main reason for, reason for, what make (difference|), why'],
  [['by anything', 'change more', 'order most'], 'what go up'],
  [['by anything', 'change less', 'order most'], 'what go down'],
  // Who buys more pays no higher prices.
  [['by anything', 'change more', 'only bills'], '(anything|what) go up in price, price increase'],
  [['about income', 'only due'], 'coming in'],
  [['about income', 'by merchant'], 'who (paid|pay) me'],
  [['about debts', 'by anything'], 'who do i owe (money |)(to|)'],
  [['about holdings', 'by anything'], '(asset |)allocation, diversified, invested in'],
  [['refer back', 'by member'], 'who (buy|make) (it|that)'],
  [['by account', 'refer maybe'], 'how did i pay'],
  [
    ['about spending', 'only flexible', 'by category', 'order most'],
    `(can|do|should) i (cut|cut back|cut down|save on), (how|where) (can|do) i save (money|more),
    anything i spend on that i can cut, need to cut back, waste money on`,
  ],

  // More or less
  [['about saving', 'change more'], 'did i do better'],
  [['about saving', 'change less'], 'did i do worse'],
  [['about worth', 'change more'], 'better off, how much is i up, richer'],
  [['about worth', 'change less'], 'worse off'],
  // More spent than earned, or the other way round
  [['about income', 'about spending', 'change less'], 'in red, negative'],
  [['about spending', 'change more', 'about income'], 'negative, positive'],
  [['change better', 'beside now'], 'better now'],
  [['change worse', 'beside now'], 'worse now'],
  [['change more', 'after than'], 'more then'],
  [['change any', 'after than'], '(the |)same (amount |)as'],
  // What gets dearer is each payment, however many there are.
  [['change more', 'tell average', 'by payment'], '(get|getting) (more expensive|pricier)'],
  [
    ['about saving'],
    `left at end of, left of (income|pay|paycheck) after bills, income minus (expenses|spending), more coming in than going out,
    lose, loss, p&l, profit, profit and loss, profitable, (lose|losing|make|making) (a |any |)(money|profit)`,
  ],
  [['about saving', 'share any'], '(saving|savings) rate'],
  [['about saving', 'by business'], 'business (doing|earn|make|making)'],
  [['about saving', 'only supposed'], 'if i (save|put away)'],
  [['about holdings', 'change more'], 'how much is i up, profit, (make|making) (a |any |)(money|profit)'],
  [['about holdings', 'change less'], 'lose, losing, loss, lost, (lose|losing) money'],
  [['about holdings', 'change any'], 'gain, return, should i sell'],
  [['about spending', 'against usual', 'by anything'], 'extra spending, odd, unexpected, unusual, weird'],
  [
    ['against usual', 'refer maybe'],
    `is ${IT} (a fair price|a lot|bad|cheap|expensive|good|high|low|much|normal|ok|reasonable)`,
  ],

  // The budget
  [['about budget', 'about saving', 'rest left'], 'left to budget'],
  [
    ['about budget', 'rest over'],
    'hurting budget, how far over, in red, over, over-budget, overboard (on|), overspend',
  ],
  [['about budget', 'only flexible'], '(flex|flexible) number'],
  [['about budget', 'rest kept'], '(did|do|is) i (keep|stick|sticking) to, on budget, under, within'],

  // Debts and cards
  // One owes something on what was told, if one does.
  [['about debts', 'refer maybe'], 'owe'],
  [['about debts', 'rest left'], 'how much more do i owe'],
  [['about debts', 'change less', 'refer maybe'], '(did i |have i |is i |)(paid|pay) (down|off), is gone'],
  // New purchases hide in what is owed on a card what was paid off there.
  [
    ['about transfers', 'about debts', 'tell sum', 'refer maybe'],
    '(how much|what) (did|have) i (pay|paid) (down|off) (on|)',
  ],
  [
    ['about debts', 'tell sum', 'change less', 'refer maybe'],
    '(how much|what) (did|have) i (pay|paid) (down|off) (on|)',
  ],
  [
    ['about debts', 'tell when', 'refer maybe'],
    `how many (months|payments|years) (is |)left (on|), how much time is left on, how much longer do i have (on|to pay),
    when is it done`,
  ],
  [
    ['about debts', 'tell when'],
    '(do i |)get out of debt, debt free (date|), payoff date, how long (do |)i have to pay, (can|do|will) i stop pay (for|), when will i is done with',
  ],
  [['about debts', 'tell rate', 'only coming'], 'how much interest will i pay on'],
  [['about debts', 'only covered'], '(can i|enough to|if i|to) (pay|paid) off'],
  [['about debts', 'only covered', 'order first'], 'should i pay (off |)first, (best order|better|smart) to pay off'],
  [['about debts', 'only extra'], 'how (can|do) i (get rid of|pay off), (best|fastest|quickest) way to pay (down|off)'],
  [
    ['about debts', 'tell used'],
    'credit utilization, is i close to limit, how much of (credit |)limit (do|have|is) i (use|using|used)',
  ],
  [['tell used', 'refer maybe'], '(how much of it|what percent) is i using'],
  [['tell available'], 'room (do i have|left|is left) on'],
  [['tell limit', 'order most'], 'higher (credit |)limit'],
  [['tell rate', 'order most'], '(biggest|higher) interest (rate|)'],
  [['tell rate', 'order least'], '(lower|smallest) interest (rate|)'],

  // Accounts, and what is in them
  [['about balances', 'refer maybe'], 'the balance'],
  [['about assets', 'about debts'], 'do i own (and|versus|vs) what do i owe'],
  [['tell held', 'about balances'], 'how much of money is in'],
  [['about equity', 'refer back'], 'how much (of it |)is mine'],
  [['order most'], '(more|most) (money |)(in|on) it'],

  // Goals
  [['about goals', 'change state'], 'far (along|off), progress, status'],
  [['about goals', 'only reached'], 'completed, done, funded, hit, reached'],
  [['about goals', 'only coming'], '(is i gonna|will i) (make|make it)'],
  [['about goals', 'order next'], 'closest to (being |)reached'],
  [['order worst', 'change state'], 'furthest behind, is behind'],

  // What is to come, or would be
  [['only afterwards', 'only coming', 'tell held'], 'will is in'],
  [['only afterwards', 'rest left'], 'will is left (in|)'],
  [['only afterwards', 'rest left', 'refer back'], 'left after that, left afterwards'],
  [['only unbilled', 'after except'], '(apart from|besides|except|without) bills and'],

  // When, and since when
  [['tell when', 'order first'], 'since when, start, how long have i been (pay for|with)'],
  [['tell when', 'order latest'], 'last time, how (long|many days) since'],
  [['tell when', 'refer back'], `how long will ${IT} take`],

  // What was told
  [['tell sum', 'refer both'], `add (${IT} |)up`],
  [['order next', 'refer others'], 'the other one'],
];

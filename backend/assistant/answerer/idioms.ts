import { UNITS, WEEKDAYS } from './calendarWords.ts';
import type { Saying } from './request.ts';

const USUAL = '(usual|normal|average|typical)';
const EACH = '(per|a|in a|each|every)';
const IT = '(it|that|this|those|these|they)';

/**
 * What says several things at once, in the notation of `words.ts`: "richer" is about the net worth, and asks whether that
 * went up. Two values of one field are two meanings.
 */
export const IDIOMS: [says: Saying[], forms: string][] = [
  [
    ['about payments', 'tell paid'],
    'arrive, clear, cleared, land, landed, posted, hit my (bank |)account, (get |)take out, charge, (pay|paid), (come|came) through, came out, go (in|out)',
  ],
  [['about payments', 'tell paid', 'only due'], 'come, come out'],
  [['about payments', 'by payment'], 'charges, payments'],
  [['about payments', 'about income', 'tell paid'], 'been paid'],
  [['about income', 'about payments', 'tell paid'], 'get paid'],
  [['about payments', 'about spending', 'tell paid'], 'do i pay, go through'],
  [['about spending', 'tell paid'], '(did|have|is) i pay, (did|do|have) i paid'],
  [
    ['about spending', 'by payment'],
    '(a|any) charge, buy, purchase, purchases, visit, visits, (orders|payments|purchases) (do|did|have) i make',
  ],
  [
    ['about spending', 'tell list', 'by payment', 'order latest'],
    '(last|latest|most recent) (charges|expenses|orders|purchases)',
  ],
  [
    ['tell list', 'by payment', 'order latest'],
    '(last|latest|most recent|new) (payments|transactions), new (charges|expenses|orders|purchases)',
  ],
  [['about income', 'about spending'], '(do|did) i (get|got), i got'],
  [['about spending', 'by month', 'order most'], 'when (do|did) i spend most'],
  [['about spending', 'by month', 'order least'], 'when (do|did) i spend least'],
  [['about income', 'by merchant'], 'client, clients, customer, customers, who (pay|paid) me'],
  [['about income', 'only due'], 'coming in, how much will i get paid, (expecting|getting) (any |)money'],
  [['about income', 'tell paid'], '(come|came) in, (get|got|is) i paid, i get paid, have i been paid, (pay|paid) me'],
  [
    ['about spending', 'by anything', 'order most'],
    '(whats|what is) (draining|eating|eating up) (all |)(account|bank account|money), (biggest|worst) money (drain|eater|pit)',
  ],
  [['about spending', 'by anything'], '(thing|things) i spend (money |)on, (where is|wheres) (all |)money going'],
  [['about saving', 'change more'], '(did i do|is i doing) better'],
  [['about saving', 'change less'], '(did i do|is i doing) worse'],
  [['about saving'], 'left at end of'],
  [['about saving'], '(do i have |)(more |money |more money |)coming in than (going|goes|go) out'],
  [['refer back', 'by member'], 'who (make|buy|order) (it|that|this)'],
  [['about saving', 'tell average'], `left over ${EACH} month`],
  [['about saving', 'share any'], '(saving|savings) rate'],
  [
    ['about saving', 'by business'],
    '(business|businesses) (doing|earn|going|make|making|performing|profitable), business (profit|profits)',
  ],
  [['about balances', 'refer maybe'], 'the balance'],
  [
    ['about debts', 'tell when'],
    'how many (months|payments|years) (is |do i have |)left (on|), how much longer do i have to pay, payoff',
  ],
  [['about debts', 'tell when', 'refer maybe'], 'until when'],
  [['about debts', 'change less'], '((did|do|have|is) i |)(pay|paid) (down|off), is gone'],
  [['about debts', 'tell when'], 'is mine, when (will i be|will i|is i) (done|finished|through) with'],
  [['about debts', 'rest left'], 'left to pay off'],
  [['about debts', 'tell rate', 'only coming'], 'how much interest will i pay (on|)'],
  [['only afterwards', 'rest left', 'refer back'], `(will (be|i have) |)left (after|once|when) ${IT}`],
  [
    ['about debts', 'only extra'],
    `how (can|do) i (get rid of|pay down|pay off|get out of debt), (best|cheapest|easiest|fastest|quickest) way to (get out of debt|get rid of|pay down|pay off)`,
  ],
  [
    ['about debts', 'only covered'],
    '(to|can i afford to|(can|should) i|enough to|(what |)if i) (get rid of|pay down|pay off|paid off)',
  ],
  [
    ['about debts', 'only covered', 'order first'],
    '(can|should) i (get rid of|pay|pay down|pay off) first, (better|smart|wise|worth it) to pay off, worth pay off',
  ],
  [['about score', 'by member'], '(whose|who has (the|a)) (credit |)score'],
  [['about worth', 'change more'], 'better off, how much is i up, money grow, richer'],
  [['about worth', 'change less'], 'poorer, worse off'],
  [['about means', 'only beforePayday'], 'how much money until payday, (can|will) i make it (to|until) payday'],
  [['about means', 'by day'], `can i spend ${EACH} day`],
  [['about holdings', 'change less'], '(did|have) i (lose|lost) (money |)(on|with)'],
  [['about holdings', 'change any'], '((can|should) i|time to) (keep|sell)'],
  [
    ['about spending', 'only flexible', 'by category', 'order most'],
    '((can|should) i|(how|where) do i|do i need to) (cut|cut back|cut costs|cut down|save (more|money)|save more money|spend less), save (money |)(faster|quicker), where can i save',
  ],
  [
    ['about budget', 'rest over'],
    'exceed, go (crazy|wild) (on|with|), (go |)overboard (on|with|), (in|out of|under) control, in the red, (how (far|much) |)over, over (budget|on), overspend',
  ],
  [['about budget', 'only flexible'], '(flex|flexible) number'],
  [['about budget', 'about goals'], 'is i on track'],
  [['about bills', 'order most'], 'biggest monthly (bill|bills|expense|expenses)'],
  [['about goals', 'only reached'], 'completed, done, (fully |)funded, hit, reached'],
  [['about goals', 'tell when'], 'when will i have enough (for|)'],
  [['about goals', 'only coming'], '(will i|is i (gonna|going to)) (get there|hit|make|make it|meet|reach)'],
  [['about goals', 'change state'], 'far (along|off), progress, status'],
  [['refer back', 'all time', 'by payment'], '(been|go|eat|shop) there before'],
  [['tell count', 'change more'], 'more often'],
  [['tell when', 'order first'], 'since when'],
  [['tell when', 'order latest'], 'last time'],
  [['tell when', 'refer maybe'], 'how long (do|will) it take'],
  [['tell paid', 'only bills'], 'bill get paid'],
  [
    ['tell average', 'by payment'],
    'at a time, (average|normal|typical|usual) price, (each|every) time, how much each, how much is (each|one), (each|per) (order|purchase|time|transaction|trip|visit)',
  ],
  // Of the few quarters one wants to see each.
  ...UNITS.map((unit): [Saying[], string] => [
    [...(unit === 'quarter' ? [] : ['tell average' as const]), `by ${unit}`],
    `${EACH} ${unit}, ${unit === 'day' ? 'dai' : unit}ly${unit === 'year' ? ', annual, annually' : ''}`,
  ]),
  ...[...WEEKDAYS, 'weekend'].map((day): [Saying[], string] => [
    ['tell average', `only ${day}s` as Saying],
    `(a|(a |an |)${USUAL}) ${day}`,
  ]),
  [['tell held', 'about balances'], 'how much of money is in'],
  [['tell rate', 'order most'], '(biggest|higher) (interest|interest rate|apr)'],
  [['tell limit', 'order most'], 'higher (credit |)limit'],
  [['tell limit', 'order least'], 'lower (credit |)limit'],
  [['tell rate', 'order least'], '(smallest|lower) (interest|interest rate|apr)'],
  [['tell rate', 'refer maybe'], 'the (interest |)rate'],
  [['tell limit', 'refer maybe'], 'the limit'],
  [['tell minimum', 'refer maybe'], 'the minimum payment'],
  [
    ['tell used', 'refer maybe'],
    `(how much|what|what percent|what percentage) (of ${IT} |)(do i|have i|is i|is) (use|using)`,
  ],
  [['by payment', 'all time'], '(list|see|show) (me |)everything'],
  [['only bills', 'by payment'], '(a|any) bill'],
  [['by payment', 'order most', 'refer maybe'], '(biggest|most expensive) one'],
  [['by payment', 'order least', 'refer maybe'], '(smallest|least expensive) one'],
  [['by anything', 'order most'], 'most (of my money|money on|on)'],
  [['by anything', 'order least'], 'least on'],
  [['by anything', 'change any'], 'how come, what (caused|make), why'],
  [['by anything', 'change more'], 'what (have |)(go up|increase)'],
  [['by anything', 'change less'], 'what (have |)(go down|decrease)'],
  [['about spending', 'against usual'], '(a|an) (cheap|expensive) month'],
  [['about spending', 'against usual', 'by anything'], 'unusual, out of the ordinary'],
  [['against usual', 'refer maybe'], `is ${IT} (a lot|bad|good|high|low|much|normal)`],
  [['about equity', 'refer back'], 'how much of it (do i own|is mine)'],
  [['order previous', 'refer maybe'], 'the other one'],
  [['tell sum', 'refer both'], 'add (it|them|those) up'],
  [['change any', 'refer maybe'], `is ${IT} the same`],
  [['order worst', 'change state'], '(farthest|furthest|most) behind'],
  [['order best', 'change state'], '(farthest|furthest|most) (ahead|along)'],
];

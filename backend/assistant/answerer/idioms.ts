import { UNITS, WEEKDAYS } from './calendarWords.ts';
import type { Saying } from './request.ts';

const USUAL = '(usual|normal|average|typical)';
const EACH = '(per|a|each|every)';
const TO_SAVE =
  '(how long|how many months) (do it take |will it take |)(me |)(to|until i have) (save|saved) (up |)(for |)';
const IT = '(it|that|this|those|these|they)';

/**
 * What says several things at once, in the notation of `words.ts`: "richer" is about the net worth, and asks whether that
 * went up. What stands in two rows means one or the other.
 */
export const IDIOMS: [says: Saying[], forms: string][] = [
  [['about income', 'tell paid'], 'get paid'],
  [
    ['about payments', 'tell paid'],
    '(do|did|have) i (get|got) money, (take care|taken care) of, deal with, dealt with, debited, processed, already (come|came), arrive, clear, cleared, land, landed, posted, (show|turn) up, hit my (bank |)account, (get|is|been) take out, charge, (pay|paid), (come|came) through, came out, go (in|out), been paid, get paid, do i pay, go through',
  ],
  [['about payments', 'tell paid', 'only due'], 'come, come out, hit'],
  [['about payments', 'by payment'], 'charges, payments'],
  [
    ['about income', 'tell paid'],
    'been paid, deposited, (come|came) in, (get|got|is) i paid, (do |did |will |)i get paid, have i been paid, (pay|paid) me, (my|the) (check|direct deposit) (arrive|clear|come|come in|drop|hit)',
  ],
  [['about spending', 'tell paid'], 'do i pay, go through, (did|have|is) i pay, (did|do|have) i paid'],
  [
    ['about spending', 'by payment'],
    '(a|any) charge, pick up, grab, buy, order, purchase, purchases, visit, visits, (orders|payments|purchases) (do|did|have) i make, (order|orders|payment|payments|purchase|purchases) i make',
  ],
  [
    ['about spending', 'tell list', 'by payment', 'order latest'],
    '(last|latest|most recent|past|previous) (charges|expenses|orders|purchases)',
  ],
  [
    ['tell list', 'by payment', 'order latest'],
    '(last|latest|most recent|new|past|previous) (payments|transactions|ones), new (charges|expenses|orders|purchases)',
  ],
  [['only refunds', 'tell sum'], '(how much|what) (do|did|have) i (get|got) (of (it|that) |)back'],
  [['about income', 'by member'], 'who get paid'],
  [['about spending', 'order most'], '(heavy|high) spending'],
  [['about spending', 'order least'], '(light|low) spending'],
  [['about spending', 'by day'], '(what|which) day (do|did) i spend'],
  [['about spending', 'by month', 'order most'], 'when (do|did) i spend most, spend (biggest|peak|peaked)'],
  [['about spending', 'by month', 'order least'], 'when (do|did) i spend least'],
  [['about income', 'by merchant'], 'who (pay|paid|give|send) me'],
  [['about income', 'only due'], 'coming in, how much will i get paid, (expecting|getting) (any |)money'],
  [
    ['about spending', 'by anything', 'order most'],
    '(whats|what is|what) (draining|drains|eating|eating up|eats up|taking up|takes up) (all |most of |)(account|bank account|money), (biggest|worst) (budget|money) (buster|busters|drain|drains|eater|pit|waster|wasters), (hurt|hurting|hurts|kill|killing) me',
  ],
  // What something costs each month tells what one would save without it, or needs for it.
  [
    ['about spending', 'tell average', 'by month'],
    `(would|could) i save without, burn rate, (do|is|did) i (get by|live|living) on, would it save (me |)to (cancel|quit|skip|stop) (buy|go to|), should i budget for,
    (do i |)need to (get by|live|survive), (do i |)need ${EACH} month to (live|live on|get by|survive), (do i |)need to (live on|get by|survive) ${EACH} month, do i need ${EACH} month, (need|take|cost) ${EACH} month to (get by|live|live on|survive), need ${EACH} month`,
  ],
  // More goes out than comes in.
  [['about spending', 'change more', 'about income'], 'negative, positive'],
  [['about saving', 'change more'], '(did i do|is i doing) better'],
  [['about saving', 'change less'], '(did i do|is i doing) worse'],
  // More spent than earned
  [['about income', 'about spending', 'change less'], 'negative, in the red, below zero'],
  // A time that was told, held against this one
  [['change better', 'beside now'], 'better now'],
  [['change worse', 'beside now'], 'worse now'],
  [['change more', 'beside now'], '(higher|more) now'],
  [['change less', 'beside now'], '(less|lower) now'],
  [['change more', 'refer maybe'], `above ${IT}`],
  [['change less', 'refer maybe'], `below ${IT}`],
  // What gets dearer is each payment, however many there are.
  [['change more', 'tell average', 'by payment'], '(become|get|getting|got) (dearer|more expensive|pricier)'],
  [['change less', 'tell average', 'by payment'], '(become|get|getting|got) cheaper'],
  [
    ['about spending', 'only flexible'],
    '(discretionary|frivolous|optional|unnecessary|variable|wasteful) (cost|expenses|purchases|spending|stuff|things), (on |)(non-essentials|nonessentials|non essentials|luxuries), (on that|that|things) i dont need',
  ],
  [['by payment', 'only unreviewed'], 'anything wrong, (error|errors|mistake|mistakes)'],
  [
    ['about spending', 'by payment', 'only new'],
    `(fishy|fraudulent|odd|strange|suspicious|unauthorized|unexpected|unfamiliar|unknown|unrecognized|unusual|weird) (charge|charges|payments|purchases|transactions),
    anything (fishy|odd|strange|suspicious|weird), (charges|payments|purchases|transactions) (that |)i dont (know|recognize|remember)`,
  ],
  [['about transfers', 'tell average', 'by month'], 'monthly (contribution|contributions)'],
  // What goes into savings is moved there, and what goes into the house is spent.
  [
    ['about budget', 'rest over'],
    'over-budget, (problem|trouble) (area|areas|spots), problem, problems, (blow|break|breaking|broke|hurt|hurting|hurts|kill|killing) budget, (come in|end up|finish|running) over (budget|), run out of budget (for|on|), stop overspend, (have|with) nothing left, exceed, go (crazy|wild) (on|with|), (go |)overboard (on|with|), (in|out of|under) control, in the red, (how (far|much) |)over, over (budget|on), overspend',
  ],
  [['about debts', 'by anything'], 'who do i owe (money |)(to|), (who is my|the) lenders'],
  [
    ['about holdings', 'by anything'],
    'diversified, diversification, allocated, (asset |)allocation, (asset|investment) mix, invested in, (do|did|is) i (invest|investing) in, where (do|did) i invest',
  ],
  [['about income', 'tell average', 'by month'], 'monthly pay'],
  [['about spending', 'by payment', 'order latest'], 'last thing'],
  [
    ['about debts', 'tell when', 'refer maybe'],
    'when is (i|it) (done|finished|gone|through), until when, how much time is left (on|), time left on, how many (months|payments|years) (is |do i have |)left (on|), how much longer do i have to pay, payoff',
  ],
  [['about goals', 'tell when', 'refer maybe'], 'when is (i|it) (done|finished|there|through)'],
  [
    ['about debts', 'tell when'],
    'when (do|will) i own, when (do|will) i (quit|stop) pay (for|), how much longer (for|on), how many more payments (for|on|), how (long|much longer) (do|must|will|) i (have to|must|) pay (for|), debt free, how (close|far|far off) is i (to|from) (paying off|done paying), when is mine, when (will i be|will i|is i) (done|finished|through) with',
  ],
  [
    ['about debts', 'tell used'],
    `(is i |)close to (my|the) limit, (credit |)utilization (rate|ratio|), maxed out,
    (how much|what percent|what percentage|percent|percentage|what share) of (the |)(credit |)(credit|limit) (do|is|have) (i |)(use|using|used)`,
  ],
  [['about score', 'change any'], 'better credit'],
  [
    ['about saving'],
    'left at end of, left of (income|pay|paycheck|salary) (after (all |)(bills|expenses)|), income (less|minus) (cost|expenses|spending), (do i have |)(more |money |more money |)coming in than (going|goes|go) out, profit, profits, (lose|losing|lost) money, make (a|any|) profit, (make|making) (any |)money',
  ],
  [['rest left', 'tell average', 'by month'], `need ${EACH} month`],
  [['refer back', 'by member'], 'who (make|buy|order|paid for) (it|that|this)'],
  [['about saving', 'share any'], '(saving|savings) rate'],
  [['about saving', 'by business', 'order most'], '(which|what) business (is |)(do|doing) (better|best|well)'],
  [['about spending', 'by payment', 'order most'], '(biggest|most expensive) thing'],
  [
    ['about saving', 'by business'],
    '(business|businesses) (doing|earn|going|make|making|performing|profitable), business (profit|profits)',
  ],
  [['about balances', 'refer maybe'], 'the balance'],
  [
    ['only unbilled', 'after except'],
    '(apart from|besides|except|except for|excluding|not counting|without) bills and',
  ],
  // One owes something on what was told, if one does.
  [['about debts', 'refer maybe'], 'owe'],
  [
    ['about debts', 'change less', 'refer maybe'],
    '((did|do|have|is) i |)(pay|paid) (down|off), (did|have) i (pay|paid) back, (did|have) i (repay|repaid), is gone',
  ],
  // New purchases hide in what is owed on a card what was paid off there.
  [
    ['about transfers', 'about debts', 'tell sum', 'refer maybe'],
    '(how much|what) (did|have) i (pay|paid) (down|off) (on|)',
  ],
  [
    ['about debts', 'tell sum', 'change less', 'refer maybe'],
    '(how much|what) (did|have) i (pay|paid) (down|off) (on|)',
  ],
  [['about debts', 'change less'], 'principal (do|did|have) i pay (off|down|), is i (get|getting) out of debt'],
  [['about debts', 'rest left'], 'left to pay off'],
  [['about debts', 'tell rate', 'only coming'], 'how much interest will i pay (on|)'],
  [['only afterwards', 'only coming', 'tell held'], '(will|is going to|gonna) be in'],
  [['only afterwards', 'rest left'], 'will be left (in|), (do|will) (it|that|this) leave (me |)(in|with|)'],
  [['about saving', 'only supposed'], '(what |)if i (save|put away|put aside|set aside)'],
  [
    ['only afterwards', 'rest left', 'refer back'],
    `(will (be|i have) |)left (after|once|when) ${IT}, (will (be|i have) |)left afterwards`,
  ],
  [
    ['about debts', 'only extra'],
    `how (can|do) i (get rid of|pay down|pay off|get out of debt), (best|cheapest|easiest|fastest|quickest) way to (get out of debt|get rid of|pay down|pay off)`,
  ],
  [
    ['about debts', 'only covered'],
    '(to|can i afford to|(can|should) i|is it possible to|enough to|(what |)if i) (get rid of|pay down|pay off|paid off)',
  ],
  [
    ['about debts', 'only covered', 'order first'],
    '(can|should) i (get rid of|pay|pay down|pay off) first, (better|smart|wise|worth it) to pay off, worth pay off, best order to (pay|pay down|pay off), snowball, avalanche',
  ],
  [
    ['by account', 'refer maybe'],
    `(what|which) (account|card) (do|did) ${IT} (come from|come out of|get paid from|go on), (what|which) card is (it|that) on,
    what (do|did) i pay ${IT} with, how (do|did) i pay (for|) (${IT}|)`,
  ],
  [['about payments', 'tell paid', 'refer maybe'], 'that (arrive|clear|come|come through|go through|land|post)'],
  [['tell held', 'by member', 'order most'], 'who have most money'],
  [['about score', 'by member'], '(whose|who has (the|a)) (credit |)score'],
  [['about worth', 'change more'], 'better off, how much is i up, money grow, richer'],
  [['about worth', 'change less'], 'poorer, worse off'],
  [
    ['about means', 'only beforePayday'],
    'how much (money |)until payday, (do i have|have i got|i got) until (payday|i get paid), (can|will) i make it (to|until) payday',
  ],
  [['about means', 'by day'], `can i spend ${EACH} day`],
  [
    ['about holdings', 'change more'],
    'how much is i up, profit, profits, (did|have|is) i gain, make (a|any|) profit, (make|making) (any |)money',
  ],
  [
    ['about holdings', 'change less'],
    'how much is i down, lose, losing, lost, loss, losses, (lose|losing|lost) money, (did|have) i (lose|lost) (money |)(on|with)',
  ],
  [
    ['about holdings', 'change any'],
    '(total |)(gain and loss|return|gain|gains), ((can|should) i|time to) (keep|sell)',
  ],
  [
    ['about spending', 'only flexible', 'by category', 'order most'],
    '((can|should) i|i can|(how|where) do i|do i need to) (cut|save on|cut back|cut costs|cut down|save (more|money)|save more money|spend less), save (money |)(faster|quicker), where can i save, what can i (do without|drop|give up|live without), waste money on, (is there |)(anything|something|things) i (spend on that i |)(can|could|should) cut (back on|)',
  ],
  [['about budget', 'about saving', 'rest left'], 'left to budget'],
  [['about budget', 'rest left'], '(come in |finish |)under budget (in|), (left|remaining) in budget'],
  [
    ['about budget', 'rest kept'],
    '(did|do|is|have) i (keep|keeping|stick|sticking) to, (in|on|within) budget, under, within',
  ],
  [['about budget', 'only flexible'], '(flex|flexible) number'],
  [['about bills', 'order most'], 'biggest monthly (bill|bills|expense|expenses)'],
  [
    ['about goals', 'order next'],
    '(almost|closest to|close to|nearest to|nearly) (being |)(complete|completed|done|finished|full|fully funded|funded|reached|there)',
  ],
  [['about goals', 'only reached'], 'completed, done, (fully |)funded, hit, reached'],
  [['about goals', 'only coming'], '(will i|is i (gonna|going to)) (get there|hit|make|make it|meet|reach)'],
  [['about goals', 'change state'], 'far (along|off), progress, status'],
  [['refer back', 'all time', 'by payment'], '(been|go|eat|shop|buy|buy anything|buy something) there before'],
  [['only weekends', 'by week'], '(which|what) weekend'],
  [['only weekends', 'by week', 'order most'], '(biggest|most expensive) weekend'],
  [['by payment', 'refer maybe'], '(list|show|show me) ones'],
  [['only due', 'order next'], 'due first'],
  [['only bills', 'only due', 'order next'], 'first bill'],
  [['only bills', 'only due'], 'future (bills|payments)'],
  [['about means', 'refer maybe'], '(will|would) (it|that) work'],
  [['about spending', 'by payment', 'only unbilled'], 'one time (charges|cost|expenses|payments|purchases)'],
  [['change more', 'after than'], 'ahead of, (more|higher) then'],
  [['change less', 'after than'], '(less|lower) then'],
  [['change any', 'after than'], '(different|differ) than, (the |)same (amount |price |)as'],
  [['tell count', 'change more'], 'more often'],
  [['about payments', 'order latest'], 'make (last|latest) (payment|one)'],
  [
    ['tell when', 'order first'],
    'begin, start, started, join, sign up (for|), (do|did) i (begin|start) (buy|eat|eating|go|going|pay|shop|shopping|use) (at|for|to|), since when, how long have i (been|have) (go to|going to|pay|pay for|use|with|)',
  ],
  [
    ['tell when', 'order latest'],
    'last time, when did i (quit|stop) (buy|eat|go|going|pay|shop|use) (at|for|to|), how long (ago|since), how many (days|weeks|months) since',
  ],
  [['tell when', 'refer back'], `how long (do|will) ${IT} take`],
  [['tell paid', 'only bills'], '(bill|bills) get paid'],
  [['only unpaid', 'by payment'], '(anything|nothing|something) (left |)to pay'],
  [
    ['only bills', 'by anything'],
    '(bill|bills) (i can|can i) (cancel|cut|cut back on|drop|get rid of), (is there |)(what|anything|something|things) (i can|can i|should i) (cancel|get rid of|stop pay) (for|)',
  ],
  [
    ['tell average', 'by payment'],
    'price, prices, (at a|one) time, (do|is) (a |)tank of, (average|normal|typical|usual) price, (each|every) time, how much each (time|visit|), how much is (each|one), (each|per) (order|purchase|time|transaction|trip|visit)',
  ],
  // Of the few quarters one wants to see each.
  ...UNITS.map((unit): [Saying[], string] => [
    [...(unit === 'quarter' ? [] : ['tell average' as const]), `by ${unit}`],
    `(how much |)${EACH} ${unit}, ${unit === 'day' ? 'dai' : unit}ly${unit === 'year' ? ', annual, annually, in a year, over (a|one|the whole) year' : ''}`,
  ]),
  ...[...WEEKDAYS, 'weekend'].map((day): [Saying[], string] => [
    ['tell average', `only ${day}s` as Saying],
    `(a|(a |an |)${USUAL}) ${day}`,
  ]),
  [
    ['tell held', 'about balances'],
    'how much of money is in, (can|will) i (access|get at|get hold of|get my hands on)',
  ],
  [['about debts', 'order most'], 'most (debt|owed) (in|on) (it|them)'],
  [['about assets', 'about debts'], '(do |)i own (and|minus|versus|vs) what (do |)i owe'],
  [['tell held', 'refer back'], 'whats in there'],
  // An account holds money, and a category is made of what was spent.
  [['tell held'], 'whats in'],
  [
    ['about spending', 'by anything'],
    'whats in, (thing|things) i spend (money |)on, where (do|did) (all |)(income|pay|paycheck|paychecks|salary) go, (where is|wheres) (all |)money going',
  ],
  [['tell rate', 'order most'], '(biggest|higher) (interest|interest rate|apr)'],
  [['tell available'], '(room|space) (left |do i have |)on, (room|space) is left on'],
  [['tell available', 'order most'], '(more|most) (room|space)'],
  [['tell limit', 'order most'], 'higher (credit |)limit'],
  [['tell limit', 'order least'], 'lower (credit |)limit'],
  [['tell rate', 'order least'], '(smallest|lower) (interest|interest rate|apr)'],
  [['tell rate', 'refer maybe'], 'the (interest |)rate'],
  [['tell limit', 'refer maybe'], 'the limit'],
  [['about holdings', 'share any'], 'too (heavily |heavy |little |much )(of (it |my money |)|)(in|into)'],
  [['tell minimum', 'refer maybe'], 'the minimum payment'],
  [
    ['tell used', 'refer maybe'],
    `(how much|what percent|what percentage) (of ${IT} |)(do i|have i|is i|is) (use|using)`,
  ],
  [['by payment', 'all time'], '(list|see|show) (me |)everything'],
  [['only bills', 'by payment'], '(a|any) bill'],
  [['by payment', 'refer others'], '(any |)others'],
  [['by payment', 'order most', 'refer maybe'], '(biggest|most expensive) one'],
  [['by payment', 'order least', 'refer maybe'], '(smallest|least expensive) one'],
  [['by anything', 'refer maybe'], '(break|broken|split) (it|that|this|them|everything|all) (down|up)'],
  [
    ['by anything', 'order most'],
    'biggest part (of|), most (money on|on), (bulk|majority|most) of (my |)(income|money|spending)',
  ],
  [
    ['about income', 'by anything', 'order most'],
    '(bulk|majority|most) of (my |)(income|money) (come|coming) (from|in)',
  ],
  [['by anything', 'order least'], 'least on'],
  [
    ['by anything', 'change any'],
    '(biggest |)changes (in|to), how come, (biggest |main |top |)(reason|reasons) (for|why|), what (cause|drive|make|account for|accounts for|explain|explains) (the (change|difference)|), why',
  ],
  [['by anything', 'change more', 'order most'], 'what (have |)(go up|increase)'],
  // Who buys more pays no higher prices.
  [
    ['by anything', 'change more', 'only bills'],
    '(anything|something|what) (go up|get more expensive|increase) in price, (any|the) prices (go up|increase|rise), (anything|something|what) get more expensive, price (hikes|increases), who increase (price|prices|rate|rates)',
  ],
  [
    ['by anything', 'change less', 'order most'],
    'what (have |)(go down|decrease), what (did|have) i cut (down |back |)(on|)',
  ],
  [['about spending', 'against usual'], '(a|an) (cheap|expensive) month, how much extra (did|have) i spend'],
  [
    ['about spending', 'against usual', 'by anything'],
    '(odd|strange|unusual|weird), (anything |something |)interesting, surprises, out of the ordinary, (additional|extra|unexpected|unplanned|unusual) (cost|expenses|spending)',
  ],
  [
    ['against usual', 'refer maybe'],
    `is ${IT} (a (fair|good|normal|reasonable|sensible) (amount|deal|price)|a lot|about right|alright|bad|fair|fine|cheap|expensive|good|high|low|much|normal|ok|okay|reasonable|sensible|steep)`,
  ],
  [['about equity', 'refer back'], 'how much of it (do i own|is mine), how much is mine'],
  [['order next', 'refer others'], 'the other one'],
  [['about means', 'tell when'], `${TO_SAVE}`],
  [['about goals', 'tell when'], `${TO_SAVE}, when will i have enough (for|)`],
  [['about goals', 'rest left', 'by month'], '(do|will) i (need|have) to (put in|put away|put aside|save|set aside)'],
  [['tell sum', 'refer both'], 'add (it|them|those) up, add up'],
  [['change any', 'refer maybe'], `is ${IT} the same`],
  [['order worst', 'change state'], '(farthest|furthest|most) behind, (one|ones|) (is|are) behind'],
  [['order best', 'change state'], '(farthest|furthest|most) (ahead|along)'],
];

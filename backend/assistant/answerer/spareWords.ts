import { listInflected } from '../tools/wordForms.ts';

/**
 * What nothing in a household is called, and what narrows nothing down, so that a question may be full of it. Only where
 * `words.ts` gives such a word a meaning, that has to find its place.
 */
const CLASSES = {
  pronouns: `another anybody anyone anything anywhere either everybody everyone everything here his i id ill im it its itself ive me mine
    my our somebody someone something stuff that thats their them there theres these they thing things this those us what whatever whats
    which who whose you your yours`,
  articles: 'a all an any each every lot lots many much several some such the',
  prepositions: `about across along around as at by during for from in including into of off on onto out over per plus regarding through
    to toward under up via with within`,
  conjunctions: 'although and because but how hows since so then tho though when whenever where whether while &',
  irregular: `able ask be become been being did do done feel feels felt find found get getting gimme give gives got gotta happens have hear is
    keep keeps kept knew know known knows lemme let lets like live lives looks need needs put read said saw say says see seems seen set sit sits
    stand stands take takes tell tells think thinks thought told understand wanna wants went`,
  adverbs: `actually again ago ahead almost alone already also always anymore anyway apparently approximately back barely basically clearly
    completely constantly currently definitely earlier easily especially even eventually everywhere exactly finally generally honestly hopefully immediately
    instead just kinda later lately literally maybe mostly nearly now obviously only perhaps please possibly pretty probably quick quickly quite
    rather realistically really right roughly seriously simply slightly somehow sometimes specifically still super sure together too totally
    unfortunately very well yet`,
  remarks: `ah alright bro btw buddy cheers damn dear dude duh etc fuck fucking fyi geez god gosh haha hell hello hey hi hmm holy honest huh
    idk jeez jesus lol man morning no nope oh ok okay omg oops ow pls plz rn shit sorry tbh thank thanks thx ugh uh um whoa wow wtf yay yeah
    yes yikes yo yup`,
  /** Said of what was told, or of what is asked for: "our crazy water bill" */
  judgements: `amazing annoying awesome awful bad cool crazy decent exact excellent fair fantastic funny good great horrible insane lovely
    nice perfect poor ridiculous sad scary silly stupid sweet terrible wild wonderful`,
  /** Of how an answer looks */
  looks:
    'chart graph insight insights overview plot recap report rundown situation sort sorted split summarize summary table',
  /** Of who asks */
  feelings:
    'afraid anxious concerned confused glad curious interested mad nervous ready scared shocked stressed surprised tired worried',
  nouns: `answer bit bucks bunch chance clue detail details dollars estimate example fact figures guess habit habits idea info information
    item items help look mind moment name numbers question questions reason result results time ton tons truth type way ways word`,
  others:
    'available current different easy fund general important merchant money possible real rough simple specific tagged true',
};

/** These do nothing by themselves: one ends up with it, or keeps track of it. "Watches" and "calls" are things. */
const VERBS =
  `appear assume believe belong bother calculate call check choose consider decide describe estimate expect explain figure guess handle
  happen help hold hope list look love manage mean mention notice pull realize remember remind search seem show sound stay stop stick suggest
  talk track try turn use wait want wish wonder`.split(/\s+/);
const FORMS = [...listInflected(VERBS).keys()].filter((form) => !form.endsWith('s'));

/** Said by themselves, they ask for nothing. */
export const REMARKS = `${CLASSES.remarks} ${CLASSES.judgements}`.split(/\s+/);
export const SPARE_WORDS = [...Object.values(CLASSES).flatMap((words) => words.split(/\s+/)), ...VERBS, ...FORMS];

/** After an article, they are things. */
export const SPARE_VERBS = new Set(
  [...VERBS, ...CLASSES.irregular.split(/\s+/)].filter((verb) => !CLASSES.nouns.split(/\s+/).includes(verb)),
);

export const SPARE_PHRASES = `provide insights, a new, give me, fill me in on, walk me through, end up, set up, tie up, use up,
  i getting, a little, at this rate, so far, to date, based on, because of, in terms of, when it comes to, as far as,
  in case of emergency, in an emergency, after tax, in full, on hand, at moment, right now, of course, before i forget,
  need the, need a list, without touching savings, (any|no) idea, (all|any|one|each) of them, (can|could|will) you,
  (can|could) i (cancel|see), where can i see, come from, for (accountant|tax return), good (morning|afternoon|evening),
  i (mean|think|guess), i cant remember, (i want|i would like|id like) to know (if|), (know|see|tell me|wondering) if,
  is it true that, remind me, (keep|stick) to, (kind|sort|type) of, (one more|quick) (question|thing), online at,
  (bar|line|pie) chart (of|), in a (bar|line|pie|) chart, (the|my) household, until (it is|its) (done|over|paid off),
  who (is |)my`;

import { listInflected } from '../tools/wordForms.ts';

/**
 * What nothing in a household is called, and what narrows nothing down, so that a question may be full of it. Only where
 * `words.ts` gives such a word a meaning, that has to find its place.
 */
const CLASSES = {
  pronouns: `another anybody anyone anything anywhere either everybody everyone everything here his i id ill
    im it its itself ive me mine my ours somebody someone something stuff that thats their them there theres
    these they thing things this those us ourselves what whatever whats which whichever who whoever whose you your yours
    yourself yourselves herself himself themselves`,
  articles: 'a all an any certain each every lot lots many much several some such the',
  prepositions: `about across along around as at by during for from in including into of off on onto out outta over per plus
    regarding through throughout to toward under up upon via with within`,
  conjunctions:
    'although and because but how hows since so then tho though when whenever where whereas wherever whether while &',
  irregular: `able ask be became become been begin being bet chose chosen did do done feel feels felt find found get getting
    gimme give gives got gotta had happens hear heard held is keep keeps kept knew know known knows lemme let lets letting like live lives
    looks loves lying makes need needs parked put read said sat saw say says see seeing seeking seems seen set shown sit sits
    speak stand stands stuck swing take takes taking taught tell tells think thinks thought told treat tried tries understand understood
    wanna wants watch watching went`,
  adverbs: `absolutely accidentally actually again ago ahead almost alone already also altogether always anymore anytime anyway apparently
    approximately back barely basically briefly certainly clearly collectively commonly completely considerably consistently constantly
    currently definitely directly dramatically drastically earlier easily entirely especially essentially even eventually
    everywhere exactly exclusively extremely fairly finally forever forward frankly fully generally gently gradually greatly highly honestly
    hopefully evidently luckily necessarily nicely ultimately however hugely immediately incredibly indeed instead just kinda kindly later literally mainly massively maybe
    meanwhile merely mostly naturally nearly noticeably now nowadays obviously officially only ordinarily particularly perhaps
    please possibly practically presently pretty probably purely quick quickly quite rapidly rather realistically really reasonably
    relatively respectively right roughly seriously sharply significantly simply slightly solely somehow sometimes somewhat
    sorta specifically steadily still straight strictly substantially suddenly super surely surprisingly technically terribly theoretically thus
    together too totally truly unfortunately very well wholly wise yet`,
  remarks: `ah aha alright aw ballpark bloody bro bruh btw buddy bummer bye cheers christ congrats crap curious damn dang darling dear dude duh
    eh etc etcetera folks freaking frickin fuck fucking fyi gee geez god goddamn gosh gotcha guys haha heck hell hello hey hi hmm holy honest huh
    idk imo jeez jesus kidding lmao lmk lol maam man mate morning ngl nope oh ok okay omg ooh oops ow pal phew pls plz rn sheesh shit sir
    smh sorry sweetie tbf tbh thank thanks thx ty ugh uh um welcome welp whew whoa woops wow wtf ya yay yeah yep yes yikes yo yup`,
  /** Said of what was told, or of what is asked for: "our crazy water bill" */
  judgements: `amazing annoying awesome awful bad brutal cool crazy decent depressing disgusting helpful hilarious marvelous dumb embarrassing exact excellent fabulous fair
    fantastic fascinating funny good great horrible incredible insane lovely nice outrageous pathetic perfect poor ridiculous sad scary
    sensible shocking silly stupid sweet terrible terrific ugly unbelievable wild wonderful`,
  /** Of how an answer looks */
  looks: `analyze chart graph insight insights overview plot recap report rundown situation sort sorted split
    summarize summary table`,
  /** Of who asks */
  feelings: `afraid anxious aware concerned confused glad grateful interested mad nervous
    ready relieved scared shocked stressed sure surprised tired unsure upset worried`,
  nouns: `answer attention name bit bucks bunch chance chances chunk clue detail details dollars estimate example fact figures fortune go guess habit habits
    idea info information item items help list loads look matter mind moment numbers odds pattern patterns question
    questions reality reason result results sense thought thoughts time ton try use tons truth way ways word`,
  others: `active available brief complicated connected current detailed different easy fund general hard important
    linked merchant money obvious particular possible precise real rough serious simple specific style tagged true type various`,
};

/** These do nothing by themselves: one ends up with it, or keeps track of it. "Watches" and "calls" are things. */
const VERBS =
  `accumulate admit agree appear arrange assume believe belong bother calculate call check choose clarify compute confirm consider
  continue decide describe detect discuss enjoy estimate explain figure flag gather guess handle happen help highlight hold hope identify
  inform intend learn list look love manage measure mention name notice occur outline prove pull push rank realize recall reckon refresh
  remember remind search seem show sound spot stash stay store suggest talk track try turn use verify wait want wish wonder `.split(
    /\s+/,
  );
const FORMS = [...listInflected(VERBS).keys()].filter((form) => !form.endsWith('s'));

/** Said by themselves, they ask for nothing. */
export const REMARKS = `${CLASSES.remarks} ${CLASSES.judgements}`.split(/\s+/);
export const SPARE_WORDS = [...Object.values(CLASSES).flatMap((words) => words.split(/\s+/)), ...VERBS, ...FORMS];

/** After an article, they are things. */
export const SPARE_VERBS = new Set(
  [...VERBS, ...CLASSES.irregular.split(/\s+/)].filter((verb) => !CLASSES.nouns.split(/\s+/).includes(verb)),
);

export const SPARE_PHRASES = `give me, hit me with, (brief|update) me on, (catch|fill) me (in|up) (on|), (run|take|walk) me through, refresh my memory (on|), (group|pull|review) my, by date,
  i getting, same (again|but|question|thing), do the same, make that, break it to me, change (it|that) to, go back to, (back|build|end|fill|hold|line|lock|look|match|measure|paid|pay|pile|pull|rack|run|set|split|stack|tie|use|wind) up, out of pocket, a little (bit|), ready for, (what are the |)(chances|odds) (that|of|), thus far, to date, by far, based on, because of, due to, in terms of, (in|with) (regard|regards) to,
  when it comes to, as far as, concerning, is i (fine|good|ok|okay) (on|with), need (a list|the), before i forget, without (dipping into|touching|using) (my |)savings, whats the deal with, whats up with, bring up, (any|what) stuff, must have, fair enough, got it, (in case|if) (something|anything) happens, (in case of (an |)|in an )emergency, after (tax|taxes), in full, (i will|i would) like to (have|know|see) (if|), for my (accountant|advisor|bookkeeper|lawyer|records|tax return),
  i need the total (of|), (all|most|some|any|one|each) of them, all of it, (any|no) idea,
  (anything |something |)i should know (about|), as a (couple|family|household), at (the |)(current|this) (pace|rate), at the moment, at this point, (just |)in case, in the end, of course, on record,
  (can|could|should) i cancel, (bar|line|pie) chart (of|), (can i (get|have|see) |)(a |)(complete |full |)(chart|graph|plot|table) of, (can|will) you (mind|), (any|a) chance ((i|you) can|), is it true that, (is i right|not sure) (that|if|), i cant (recall|remember), (come|coming|came) from,
  for some reason, good (morning|afternoon|evening), i (mean|think|guess|wonder),
  (i want|i need|id like|i wanna|wanna) to know (if|), if (possible|you can), until (it is|its|theyre|they is) (done|finished|gone|over|paid|paid off), (what |)if i (hold off|wait) (until|), is it just me, just (checking|curious|wondering), (keep|keeping|kept|stick|sticking|stuck) to, (kind|sort|type|style) of,
  (know|tell me|see|check|wondering|curious) if, (last|quick|one more|another|next) question, moneywise, monthly report, online (at|from),
  (on|as|in) a (|pie |bar |line )(chart|graph), on hand, one more thing, over the, provide insights, remind me, so far,
  (the|my|a) household, (do|did|has|is) my (family|household), (did|does|is) the (week|weekend|night) (at|in the), these days, (where |how |)(can|do) i see, who (is |)my`;

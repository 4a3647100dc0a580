/**
 * What nothing in a household is called, and what narrows nothing down, so that a question may be full of it. Only where
 * `words.ts` gives such a word a meaning, that has to find its place.
 */
const CLASSES = {
  pronouns: `another anybody anyone anything anywhere either everybody everyone everything here his i id ill
    im it its itself ive me mine my ours somebody someone something stuff that thats their them there theres
    these they thing things this those us what whatever whats which whichever who whose you your yours yourself herself himself themselves`,
  articles: 'a all an any certain each every lot lots many several some such the',
  prepositions: `about across along around as at by during for from in including into of off on onto out over per plus
    regarding through throughout to toward under up upon via with within`,
  conjunctions: 'although and because but how hows since so then tho though when where whereas whether while &',
  /** These do nothing by themselves: one ends up with it, keeps it or has it sitting there. */
  verbs: `able accumulated arrange clarify compute confirm describe detect flag grab headed highlight identify inform measure name
    occur occurred outline prove rank search spot stored track verify ask asked asking asks became become been begin being believe belong belongs bet bother bothering calculate
    called calling calls check choose consider continue decide decided did discuss do end ended enjoy estimate
    explain feel feels felt figure figured find finding gather get getting gimme give go going got handle handled happen
    happened have hear heard help helped helping hope hoping imagine is keep keeping kept knew know knowing
    known knows lemme let lets letting like list look looked looks lying manage managed mention mentioned notice
    noticed parked realize realized recall reckon remember said saw say saying says see seeing seem seemed seems
    sees show showing sit sits sitting speak stand stashed stay stayed suppose supposed take talk talking tell
    telling tells think thinking thinks thought tried tries try trying turn turned understand use using wait
    waiting wanna want wanted watch wish wonder wondering worry worrying`,
  adverbs: `accidentally alone collectively considerably consistently dramatically drastically entirely essentially
    exclusively extremely gradually greatly highly hugely incredibly jointly massively merely naturally noticeably nowadays officially
    ordinarily practically presently properly purely rapidly realistically reasonably regularly relatively respectively routinely
    sharply significantly solely steadily strictly substantially technically terribly theoretically wholly wise absolutely actually again ago ahead almost already also always altogether anymore anyway apparently approximately
    basically certainly clearly completely constantly currently definitely earlier especially even eventually
    everywhere exactly fairly finally fully generally honestly however immediately indeed instead just kinda
    kindly literally mainly maybe meanwhile mostly now obviously only particularly perhaps please possibly
    pretty probably quick quickly quite rather really right roughly seriously simply slightly somehow sometimes
    somewhat sorta specifically still suddenly super surely surprisingly together too totally truly very well
    yet`,
  remarks: `aha alright ballpark bro bruh btw buddy bummer cheers congrats crap curious damn dang darling dear dude duh eh etc
    etcetera freaking fyi gee geez gosh gotcha guys haha heck hell hello hey hi hmm honest huh jeez jesus lmao
    lol maam man mate morning oh ok okay omg oops pal phew pls plz rn sheesh sir sorry sweetie tbh thank thanks thx
    ugh uh um whew whoa woops wow wtf ya yay yeah yep yes yikes yo`,
  /** Said of what was told, or of what is asked for: "our crazy water bill" */
  judgements: `amazing awesome awful bad cool crazy dumb exact excellent fantastic good great horrible insane lovely nice perfect
    poor ridiculous silly stupid sweet terrible wonderful`,
  /** Of how an answer looks */
  looks: `analyze chart graph insight insights overview plot recap report rundown situation sort sorted split
    summarize summary table`,
  /** Of who asks */
  feelings: `afraid aware careful confused embarrassed excited glad grateful guilty happy interested mad nervous proud
    scared shocked stressed surprised tired unsure upset willing worried`,
  nouns: `answer habit habits bit bunch chunk clue course detail details else example fact figures fortune idea info information item items loads
    matter number numbers option options pattern patterns point question questions reason record records result results sense ton tons truth way
    word`,
  others:
    'accurate active balanced brief correct detailed precise rough easy general hard important possible real serious specific true various available connected current different fund linked merchant money price prices style tagged type',
};
/** Said by themselves, they ask for nothing. */
export const REMARKS = `${CLASSES.remarks} ${CLASSES.judgements}`.split(/\s+/);
export const SPARE_WORDS = Object.values(CLASSES).flatMap((words) => words.split(/\s+/));

export const SPARE_PHRASES = `give me, hit me with, (brief|update) me on, (catch|fill) me (in|up) (on|), (run|take|walk) me through, refresh my memory (on|), (group|pull|review) my, pull all, by date,
  (build|pile|rack) up, (held|locked|tied) up, out of pocket, a little (bit|), ready for, in dollars, (what are the |)(chances|odds) (that|of|), back in, thus far, to date, by far, all told, based on, because of, due to, in terms of, (in|with) (regard|regards) to,
  when it comes to, as far as, concerning, (what (happens |)if|if) i (pay|paid), is i (fine|good|ok|okay) (on|with), outright, (what is|whats) (that|the) (figure|number), need (a list|the), before i forget, without (dipping into|touching|using) (my |)savings, whats the deal with, whats up with, (pull|bring|look) up, (any|what) stuff, must have, fair enough, make sense, got it, (in case|if) (something|anything) happens, (in case of (an |)|in an )emergency, after (tax|taxes), in full, on time, (i will|i would) like to (have|know|see) (if|), for my (accountant|advisor|bookkeeper|lawyer|records|tax return),
  i need the total (of|), (all|most|some|any|one|each) of them, all of it, (any|no) idea,
  (anything |something |)i should know (about|), as a (couple|family|household), at (the |)(current|this) (pace|rate), at the moment, by the way,
  (can|could|should) i cancel, (bar|line|pie) chart (of|), (can i (get|have|see) |)(a |)(complete |full |)(chart|graph|plot|table|list) of, (can|will) you (mind|), (any|a) chance ((i|you) can|), is it true that, (is i right|not sure) (that|if|), i cant (recall|remember), this time,
  can you help (me|), (come|coming|came) from, do you know (if|), do you remember, (end|ended) up,
  for some reason, good (morning|afternoon|evening), how bad, i (mean|think|guess|wonder),
  (i want|i need|id like|i wanna|wanna) to know (if|), i was wondering, id like to see, if (possible|you can),
  in a list, in fact, in (general|particular|reality), is it just me, just (checking|curious|wondering),
  just in case, (keep|keeping|kept|stick|sticking|stuck) to, (kind|sort|type|style) of,
  (know|tell me|see|check|wondering|curious) if, (last|quick|one more|another|next) question, let me know,
  (look|looks) like, moneywise, monthly report, of course, online (at|from),
  (on|as|in) a (|pie |bar |line )(chart|graph), on hand, one more thing, over the, provide insights, remind me,
  right now, should i (be |)(worried|worry) (about|), so far, split up,
  (the|my) household, (did|does|is) the (week|weekend|night) (at|in the), these days, to my name, used up, (where |how |)(can|do) i see, who (is |)my`;

/**
 * What nothing in a household is called, and what narrows nothing down, so that a question may be full of it. Only where
 * `words.ts` gives such a word a meaning, that has to find its place.
 */
const CLASSES = {
  pronouns: `i im ive id ill me my mine us ours you your yours he his him she her it its they their them this that thats these those
    there theres here who what whats which someone somebody anyone anybody anywhere everyone everybody everything something
    anything things thing stuff`,
  articles: 'a an the any some all every each such certain several lot lots many',
  prepositions: `about across along around as at by during for from in including into of off on onto out over per plus
    regarding through throughout to toward under up upon via with within`,
  conjunctions: 'and & but so because since as while whereas though tho although whether then where when how hows',
  /** These do nothing by themselves: one ends up with it, keeps it or has it sitting there. */
  verbs: `is been being do did have end ended sit sits sitting lying parked stashed keep keeping stay stayed stand see seeing
    look looks find finding show showing tell list give get getting got know manage managed want wanna like use using turn turned happen
    happened seem seems try tried trying go going take check let lets help wonder wondering think gimme lemme belong belongs`,
  adverbs: `actually again ago anymore approximately basically literally honestly roughly totally finally definitely especially ahead already also almost altogether anyway currently even exactly instead just kinda maybe
    mostly now only perhaps please pretty probably quite rather really right sorta still together too very well yet`,
  remarks: `hello hi hey yo morning thanks thx ok okay pls plz lol haha um uh hmm oh wow btw fyi yeah yes yep man dude
    bro guys ya rn curious sorry ballpark omg ugh damn geez gosh`,
  /** Of how an answer looks */
  looks:
    'chart graph plot table insight insights analyze summarize overview summary report recap situation rundown sort sorted split',
  others: 'money price prices current different available linked connected tagged fund type style',
};
/** Said by themselves, they ask for nothing. */
export const REMARKS = CLASSES.remarks.split(/\s+/);
export const SPARE_WORDS = Object.values(CLASSES).flatMap((words) => words.split(/\s+/));

export const SPARE_PHRASES = `(end|ended) up, on hand, who (is |)my, good (morning|afternoon|evening), same (for|in|with|at|on), so far,
  (the|my) household, right now, at the moment, used up, (stick|stuck|keep|kept) to, split up, (can|will) you, all of it,
  (all|most|some|any|one|each) of them, (i want|i need|id like|i wanna|wanna) to know (if|), i was wondering,
  i (mean|think|guess|wonder), (where |how |)(can|do) i see, id like to see, (look|looks) like, (come|coming|came) from,
  (a |)(chart|graph|plot|table|list) of, (on|as|in) a (|pie |bar |line )(chart|graph), in a list, remind me,
  do you know (if|), (know|tell me|see|check|wondering|curious) if, if (possible|you can), any idea, provide insights, monthly report, (kind|sort|type|style) of, these days, is it just me, (last|quick|one more|another|next) question, over the, how bad`;

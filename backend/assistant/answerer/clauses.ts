import { REMARKS, SPARE_WORDS } from './spareWords.ts';

export interface Clause {
  text: string;
  /** It only states something: "I'm at the store" */
  isRemark: boolean;
}

const ASKING = String.raw`(?:how|hows|what|whats|where|wheres|which|when|whens|why|who|whos|whose|show|is|are|am|was|were|do|does|did|have|has|can|could)`;
/** Where a statement may end, with a mark or without one: "im at the store how much is left" */
const CLAUSE_END =
  /(?<=[?!.;:,…])\s|\n|\s[-–—]\s|\s(?=(?:but|because|cause|cuz|bc|so(?! (?:much|many|far|high|low|bad|big|little|expensive|cheap)\b))\s)|\s(?=(?:how|what['’]?s?|where|which|when|why)\s)/i;
const SENTENCE_END = new RegExp(String.raw`(?<=[?!.])\s+|(?<!\s)\s+(?:and|,)\s+(?=(?:${ASKING})\b)|\n+`, 'i');
const MAX_SENTENCES = 3;
/** Anything else may limit the sentence before it, as "not counting rent" does. */
const BEGINS_ASKING = new RegExp(String.raw`^(?:and\s+)?${ASKING}\b`, 'i');
const ASKS = new RegExp(
  String.raw`^${ASKING}\b|\b(?:how|what|whats|where|which|when|why|show|list|compare)\b|\?\s*$`,
  'i',
);

/** Alternatives of an expression, from words with blanks between them. */
const anyOf = (words: string) => `(?:${words.trim().split(/\s+/).join('|')})`;

/** Said of what was told, or before something else is said. */
const JUDGING = `awesome bad cheap cool crazy expensive fine good great high insane low much nice not perfect please so thank there`;
const OPENING = `(?:${anyOf(`also and bc because but cause cuz ${JUDGING} ${REMARKS.join(' ')}`)} )*`;

/** "I'm", "they", "were" for "we're", and "just checking" begin a statement by themselves. */
const SUBJECT =
  anyOf(`everybody everyone he hes i id ill im it its ive nobody she shes somebody someone thats theres they theyre theyve we wed
  weve you youre`);
const WERE = String.raw`were(?! ${anyOf('all any i my our the there they we you')}\b)`;
const DOING = `(?:just )?${anyOf(`bought checking curious doing found got had lost need planning putting seems sorry sounds thank thanks
  thinking trying wanna want wondering working worried`)}`;

/** "My wife says", "the car broke": somebody, and what they do. */
const STATING =
  anyOf(`am are arent ask asked asks bought broke called came cost costs died feel feels felt gave gets got had has hasnt have is isnt
  keep keeps left likes loves made moved need needs paid quit raised said saw says seem seems start started starts thinks thought told took turned
  wanted wants was wasnt went were will`);
const NO_SUBJECT = anyOf(`any at by for from if in not of on only since until with`);
const SOMEBODY_STATES = String.raw`(?!(?:${ASKING}|${NO_SUBJECT})\b)(?:(?!(?:that|which|who) )\S+ ){1,4}?${STATING}`;

const REMARK = new RegExp(String.raw`^${OPENING}(?:$|(?:${SUBJECT}|${WERE}|${DOING}|${SOMEBODY_STATES})\b)`);
/** "Can you help me?" asks for nothing yet. */
const HELLO = /^(?:(?:hi|hey|hello|there) )*(?:(?:can|could) you help(?: me| us)?|quick question) $/;
const SAID_IDLY = new Set([...SPARE_WORDS, ...JUDGING.split(' ')]);
/** It limits the question beside it: "I mean only the gym". */
const LIMITS =
  /\b(?:only|means?|meant|except|besides|without|minus|not for|apart from|other than|leave out|(?:exclud|includ|ignor|count)\w*)\b/;

const listWordsOf = (clause: string) =>
  clause
    .toLowerCase()
    .replace(/['’]/g, '')
    .match(/[\p{L}\p{N}$%&]+/gu) ?? [];

function isRemark(clause: string) {
  const words = `${listWordsOf(clause).join(' ')} `;
  return HELLO.test(words) || (REMARK.test(words) && !LIMITS.test(words) && !clause.trim().endsWith('?'));
}

/** "Thank you!", "Wow, that's a lot" */
export const saysNothing = (text: string) =>
  text.split(CLAUSE_END).every(isRemark) && listWordsOf(text).every((word) => SAID_IDLY.has(word));

function splitSentences(text: string) {
  const sentences = text.split(SENTENCE_END).filter(Boolean);
  const areQuestions =
    sentences.length <= MAX_SENTENCES && sentences.slice(1).every((each) => BEGINS_ASKING.test(each));
  return areQuestions ? sentences : [text];
}

/** What a message asks, each question by itself, and what it only states beside that. */
export function splitClauses(text: string): Clause[] {
  const runs: Clause[] = [];
  for (const clause of text.split(CLAUSE_END).filter(Boolean)) {
    const last = runs.at(-1);
    const next = { text: clause, isRemark: isRemark(clause) };
    if (last?.isRemark === next.isRemark) last.text += ` ${clause}`;
    else runs.push(next);
  }
  const asks = runs.some((run) => !run.isRemark && ASKS.test(run.text));
  return (asks ? runs : [{ text, isRemark: false }]).flatMap((run) =>
    run.isRemark ? run : splitSentences(run.text).map((sentence) => ({ text: sentence, isRemark: false })),
  );
}

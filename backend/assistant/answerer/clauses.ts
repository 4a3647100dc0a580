import { MONTHS } from './calendarWords.ts';
import { REMARKS, SPARE_WORDS } from './spareWords.ts';

export interface Clause {
  text: string;
  /** It only states something: "I'm at the store" */
  isRemark: boolean;
}

const ASKING = String.raw`(?:how|hows|what|whats|where|wheres|which|when|whens|why|who|whos|whose|show|is|are|am|was|were|do|does|did|have|has|can(?!['’]t)|could)`;
/** Where a statement may end, with a mark or without one: "im at the store how much is left" */
const CLAUSE_END =
  /(?<=[?!.;:,…])\s|\n|\s[-–—]\s|\s(?=(?:but|because|cause|cuz|bc|so(?= (?:i|we|how|what|which|when|where|can|is|are|do|did)\b))\s)|\s(?=(?:how|what['’]?s?|where|which|when|why)\s)/i;
/** Anything but a question may limit the one before it, as "not counting rent" does. */
const QUESTION_END = new RegExp(String.raw`(?:(?<=[?!.])\s+|(?<!\s)\s+and\s+)(?=(?:and\s+)?${ASKING}\b)`, 'i');

const ASKS = new RegExp(String.raw`\b${ASKING}\b`, 'i');

/** Said of what was told, or before something else is said. */
const OPENING = new Set([
  ...REMARKS,
  ...'also and bc because but cause cheap cuz expensive fine high just low much not please quick so'.split(' '),
]);
const SAID_IDLY = new Set([...SPARE_WORDS, ...OPENING]);

/** "I'm", "they've", "doing my taxes", "forgot to ask" */
const SUBJECT =
  '(?:i|we|s?he|they|you|it|there|(?:some|every|no)(?:body|one))(?:m|re|s|ve|d|ll)?|thats|heres|been|bought|forgot|got|had|need|wanna|(?!\\w*thing|during|pending|recurring|upcoming|missing|sav|spend|pay|park|shop|eat|din|cloth|hous|stream|bowl|advertis)\\w{2,}ing';
/** Who or what does it goes before it. */
const VERB =
  '(?:is|are|was|were|has|have)(?:nt)?|had|will|(?:feel|get|handle|keep|like|look|love|make|need|say|seem|sound|start|think|want)s?|(?!tagged)[a-z]{2,}ed|ate|bought|broke|came|died|fell|felt|forgot|found|gave|got|kept|left|lost|made|paid|ran|said|saw|sold|spent|took|told|went';
/** After one of these, a verb asks or only tells which. */
const NO_SUBJECT = `(?:${ASKING}|any|at|by|for|from|if|in|not|of|on|only|since|that|until|who|with)`;
const STATES = new RegExp(
  `^(?:(?!is |were )(?:${SUBJECT}) |(?!${NO_SUBJECT} )(?:\\S+ ){0,4}?(?!${NO_SUBJECT} )\\S+ (?:${VERB}) )`,
);
/** "Can you help me?" asks for nothing yet. */
const HELLO = /^(?:(?:can|could) you help|got a (?:minute|sec)|(?:one |another )?question)\b/;
/** It limits the question beside it: "I mean only the gym". */
const LIMITS =
  /\b(?:only|means?|meant|except|besides|without|minus|not for|apart from|other than|leave out|(?:exclud|includ|ignor|count)\w*)\b/;

const listWordsOf = (clause: string) =>
  clause
    .toLowerCase()
    .replace(/['’](?:re\b)?/g, '')
    .match(/[\p{L}\p{N}$%&]+/gu) ?? [];

function isRemark(clause: string) {
  const words = listWordsOf(clause);
  const start = words.findIndex((word) => !OPENING.has(word));
  const said = `${words.slice(start).join(' ')} `;
  const isAsked = words.length === 0 || LIMITS.test(said);
  return HELLO.test(said) || (!isAsked && (start === -1 || STATES.test(said)));
}

/** "Thank you!", "Wow, that's a lot" */
export const saysNothing = (text: string) =>
  text.split(CLAUSE_END).every(isRemark) && listWordsOf(text).every((word) => SAID_IDLY.has(word));

/** "We overspent, didn't we?", "Gas is cheaper now. Is it?" ask whether what was stated is so. */
const IS_SO =
  /(?:[.,!;]\s(?:(?:is|are|was|were|do|does|did|have|has) |(?=right|true))|[.,!;]?\s(?:is|are|was|were|do|does|did|have|has)n['’]?t )(?:(?:i|we|it|that|they|he|she)\b ?)?(?:right|true|so)?\s?\??$/i;

/** "Wasn't it less before?" asks whether it was. */
const NEGATED =
  /(?<=^(?:(?:and|but|so|wait) )?(?:is|are|was|were|do|does|did|have|has|had|could|should|would))n['’]?t(?= (?:i|we|it|that|they|s?he|my|our|the)\b)/i;

/** Who says hello first asks the same. */
const GREETING = /^(?:(?:hi|hey|hello|yo|ok|okay|um|uh|hmm|well|wow|omg|ugh)\b[\s,.!]*)+(?=\w)/i;

/** "Groceries excl. Bulk Barrel", "in Dec. and Jan." end no sentence there. */
const SHORT = new RegExp(
  String.raw`\b(vs|incl|excl|avg|approx|${MONTHS.map((name) => name.slice(0, 3)).join('|')})\.`,
  'gi',
);

/** "Found a couch for 800. Can we afford it?" asks that of the price. */
const PRICE = /(?<![\d.,])(?!20[1-3]\d\b)\d[\d,]*\d\d(?:\.\d\d)?\b/;
const ASKS_OF_PRICE =
  /^(?!.*\d).*\b(?:afford|cover|doable|enough|how long|save|(?:a|each|every|per) month|swing|would (?:that|it) (?:be )?(?:ok|okay|fine|work))\b/i;

/** "We said max 200 a week for groceries. Did we keep to that?" */
const KEPT =
  /^.*?\b(?:agreed on|at most|limit (?:is|of)|max(?:imum)?|no more than|under|up to) (\$?\d.{0,40}?)[.,;:!]\s+(.{0,20}?) (?:keep|manage|stay|stick)(?: (?:to|under|within|below))?(?: (?:it|that))?\b/i;

/** What a message asks, each question by itself, and what it only states beside that. */
export function splitClauses(message: string): Clause[] {
  const text = message
    .trim()
    .replace(GREETING, '')
    .replace(SHORT, '$1')
    .replace(NEGATED, '')
    .replace(IS_SO, '?')
    .replace(KEPT, '$2 spend at most $1');
  const runs: Clause[] = [];
  for (const clause of text.split(CLAUSE_END).filter(Boolean)) {
    const last = runs.at(-1);
    // A sentence that ends before the question only leads to it.
    const isLead = /[.!…]$/.test(clause) && !ASKS.test(clause) && runs.every((run) => run.isRemark);
    const next = { text: clause, isRemark: isRemark(clause) || (isLead && !LIMITS.test(clause)) };
    if (last?.isRemark === next.isRemark) last.text += ` ${clause}`;
    else runs.push(next);
  }
  const clauses = runs.every((run) => run.isRemark) ? [{ text, isRemark: false }] : runs;
  const [price] = PRICE.exec(joinClauses(clauses, true)) ?? [];
  const last = clauses.at(-1);
  if (price && last && ASKS_OF_PRICE.test(last.text)) last.text += ` for $${price}`;
  return clauses.flatMap((clause): Clause | Clause[] =>
    clause.isRemark ? clause : clause.text.split(QUESTION_END).map((question) => ({ text: question, isRemark: false })),
  );
}

/** All that a message asks, or all that it only states. */
export const joinClauses = (clauses: Clause[], isRemark = false) =>
  clauses.flatMap((clause) => (clause.isRemark === isRemark ? clause.text : [])).join(' ');

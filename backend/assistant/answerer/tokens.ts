import { sameAs } from '../tools/wordForms.ts';

/** One word of a question, without the punctuation around it; the text in quotation marks is one. */
export interface Token {
  /** As the vocabulary has it. */
  word: string;
  /** As it was typed. */
  typed: string;
  isQuoted: boolean;
}

/** What people type for short, and what comes to the same here: a household asks about "my" money or "our" money. */
const SAME_WORDS =
  sameAs(`i we, ive weve, my our, are r, good gud, what whatd wat wut, who whos, how howd, you u, your ur, and n,
  through thru, including incl, excluding excl, with w, without w/o, percent %, average avg, minimum min, maximum max, account acct, accounts accts,
  transactions txns, before b4, until til, christmas xmas, today tonight, tomorrow tmrw tmr, favorite fav fave, month mth mo, months mths mos, week wk, weeks wks,
  year yr, years yrs, the teh hte, each apiece, did dd, when wen, have hav, last lst, all whole entire, yesterday yest yday, interest intrest,
  monday mon, tuesday tue tues, wednesday wed, thursday thu thur thurs, friday fri, saturday sat, sunday sun, paid payed, track trak`);

/** A word as the vocabulary has it: "We’ve" is "ive". */
function toWord(typed: string) {
  const word = typed.toLowerCase().replaceAll("'", '');
  return SAME_WORDS.get(word) ?? word;
}

const TOKEN = /["“”]([^"“”]+)["“”]|[^\s"“”]+/g;
export const LEADING_MARKS = /^[^\p{L}\p{N}$&]+/u;
export const TRAILING_MARKS = /(?<![^\p{L}\p{N}%&])[^\p{L}\p{N}%&]+$/u;

const UNIT = 'week|weekend|month|quarter|year|half|spring|summer|fall|autumn|winter|christmas';
const WHICH = 'this|last|first|second|third|fourth';
/** "This month than last" means last month, and "the first quarter compared with the second" names two quarters. */
const UNSAID_UNIT = new RegExp(
  `\\b((?:${WHICH}) (${UNIT})(?: \\S+){0,8}? (?:than|vs\\.?|versus|and|or|to|with)) (?:the )?(${WHICH})(?: one)?(?=\\W*$| (?:on|for|in|at|by)\\b)`,
  'gi',
);

const MONTH = '(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*\\.?';
/** "Oct-Nov", "December 1-15", "12/1-12/15" */
const DASHED = new RegExp(
  `\\b(${MONTH}(?: \\d{1,2}(?:st|nd|rd|th)?)?|\\d{1,2}/\\d{1,2})[-–](?=\\d{1,2}\\b|${MONTH}\\b)`,
  'gi',
);

/** What is said otherwise: who "takes Max to the vet" goes there, and who "says that" something is so doesn't matter. */
const PARAPHRASES = [
  [/\b(\d{4})-(\d\d)-(\d\d)\b/g, '$2/$3/$1'],
  [/\b(early|mid|late)-(?=\w)/gi, '$1 '],
  [
    /\b(pay|paid|paying|break) (it|that|them|everything|“[^“”]{1,40}”|(?:both|my|our|the) (?:\S+ ){0,2}?\S+) (off|down)\b/gi,
    '$1 $3 $2',
  ],
  [/\b(\d+)(?=(?:days?|wks?|weeks?|mos?|months?|yrs?|years?)\b)/gi, '$1 '],
  [/\s?['’](?=\d\d\b)/g, ' 20'],
  [/\bhalf (?:a )?year\b/gi, '6 months'],
  // What Christmas costs are mostly the presents, while "at Christmas" is a time.
  [
    /(?<=\b(?:cost of|did|was(?: this)?|spen[dt] (?:on|for)) )(?:christmas|xmas)(?=\W*$| (?:compared|cost|last|less|more|this|vs)\b)|^(?:christmas|xmas)(?=,? (?:.* )?(?:cost|expensive|spending)\b)/gi,
    '$& gifts',
  ],
  [/\b(?:the )?(month|year) to date\b/gi, 'this $1'],
  [/\bytd\b/gi, 'this year'],
  [/\bq([1-4])\b/gi, '$1th quarter'],
  [/\bfrom (.{3,20}?) on(?:wards?)?(?=\W*$)/gi, 'since $1'],
  [
    /(?<=\d) (?:dollars |bucks )?(?:(?:more|extra) (a|per|each|every) (week|month|year)|(a|per|each|every) (week|month|year) (?:more|extra))\b/gi,
    ' dollars $1$3 $2$4 extra',
  ],
  [/(?<!\bthe )\bsame (?=(?:at|for|in|last|next|on|this|with) )/gi, ''],
  [/(?<=\d\d) more(?= (?:in|into|on|to|toward|towards)\b|\W*$)/gi, ' dollars extra'],
  [/\b(have|got) saved(?: up)?(?! (?:for|to|toward|towards)\b)/gi, '$1 in savings'],
  [/(?<!\bwhere )\b(do|did) (i|we) invest\b(?! in\W*$)/gi, '$1 $2 put into investments'],
  [/\bmust (i|we) pay\b/gi, 'do $1 have to pay'],
  [/\b(?:must|gotta|(?:got|need|needs|obliged|required|supposed) to) (?=(?:be )?paid?\b|pay\b)/gi, 'have to '],
  // Who buys from somebody pays them.
  [/\b(?:bought|buys?|buying) (.{0,30}?)from (me|us)\b/gi, 'pays $2 $1'],
  [/\bmy share\b/gi, '“me” share'],
  [/\bmy pay\b(?! (?:day|check|stub)| off)/gi, 'my paycheck'],
  [/, ([^,]{3,40}) (?:included|and (?:all(?: that)?|everything|so on))(?=\W*$)/gi, ' including $1'],
  [
    /\bwhich card\b(?= (?:charges|costs|has|is|do (?:i|we) owe)\b(?! (?:it|that)\b))/gi,
    'which account of the credit cards',
  ],
  // "Is the internet expensive?" is told by what it costs, while "expensive purchases" are the largest.
  [
    /^(?:is|are|was|were) (?!(?:it|that|this|these|those|they)\b)(.+) (?:cheap|costly|expensive|pricey)(?=\W*$)/i,
    'how much did $1 cost',
  ],
  [/\b(only|just) (spen[dt]|pa(?:y|id)|earn|ma[dk]e|save|cost|owe|have)(?= \$?\d)/gi, '$2 $1'],
  // "The Bulk Barrel shopping" is all that was bought there, while Sam's is a part.
  [/(?<=“[^\s“”]+ [^“”]{1,40}”) shopping\b/gi, ''],
  [/(?:\bon )?(?:“online shopping”|(?<!“.{0,20})\bshopping) (?=(?:at|from) )/gi, 'spending '],
  // "What did the monthly phone bill cost last year?" asks for all of it.
  [/(?<=\b(?:how much|what) did .{1,20}\b(?:the|our|my) )(?:dai|week|month|year)ly /gi, ''],
  [/\bstart ((?:the|this|last) (?:week|month|year)) (?:with|at)\b/gi, 'have at the start of $1'],
  // What one saves without something is what it costs.
  [/^(?:and |so )?if (.{3,60}?),? ((?:how much|what) (?:can|could|do|will|would) (?:i|we) save\b.*)$/i, '$2 if $1'],
  [
    /\b(?:(?:how much|what) (?:can|could|do|will|would) (?:i|we) save\b(.*) (?:by|if (?:i|we))|(?:what )?if (?:i|we)) (?:not|cancel\w*|cut(?:ting)?(?: (?:back|down) on)?|drop\w*|gave up|give up|giving up|quit\w*|skip\w*|stop\w*) (?:(?:buying|drinking|going to|paying for) )?(.+)/i,
    'how much does $2 usually cost$1',
  ],
  [/^(compare .+|.*\bmy (?:credit )?score) and (?=\S+s\W*$)/gi, '$1 vs '],
  [
    /^(?:when )?(?:can|could|will) (?:i|we) (?:(?:afford|be able) to )?(?:retire|stop working)\b.*/gi,
    'am i on track for retirement',
  ],
  [
    /^(?:my |our |the )?\S+ (?:asks? (?:about|for)|bet|claims|said|says|think|thinks|told me|told us) (?:that )?(?=\w)/gi,
    '',
  ],
  [
    /^(?=.*\b(?:anything|how much|list|show|things|what|which)\b)(.*?)\b(?:(?:can|could) (?:i|we) |(?:i|we) (?:can|could) )?(?:deduct|write off)(?: (?:from|on|for) (?:my |our |the )?tax(?:es)?)?\b/i,
    '$1tax deductible',
  ],
  [/(?<!“)\b(?:take|taking|took) (?!out |off |money )(?:\S+ ){1,3}?to (?=(?:the|a|an|my|our) )/gi, 'go to '],
  // Whatever it stands beside, it is said of the whole question: "who else paid us?"
  [/\bany(?:body|one) else\b/i, 'who else'],
  [/\banything else\b/i, 'what else'],
  [/\b(all|anywhere|every\w+|what|where|who) else\b(.*)/i, '$1$2 else'],
  // "Up from last month" holds it against that, and "up from May to June" is of both.
  [/^(?!.*\bto\b)(.*)\b(chang\w*|differ\w*|(?<!pick\w* )up|down) from /i, '$1$2 than '],
  // What marks say between words is said in words: "coffee, tea" lists two things, "May - June" is a range.
  [/[’‘]/g, "'"],
  [DASHED, '$1 to '],
  [new RegExp(`\\b(${MONTH} \\d{1,2}) (?:to|through) (\\d{1,2})\\b(?!/)`, 'gi'), '$1 to $2th'],
  [/(?<=\p{L}{3})\/(?=\p{L}{3})/gu, ' and '],
  [/\b(since|on|by|until|till?|before) the first(?=\W*$)/i, '$1 the 1st'],
  [UNSAID_UNIT, '$1 $3 $2'],
  [/\s[-–—]\s/g, ' to '],
  [/,(?=\s+\D)|\s(?:or|\+)(?=\s)/g, ' and'],
  [/\b(?:a )?couple (?:of )?(?=\w+s\b)/gi, 'two '],
  [/\b(?:a )?few (?=\w+s\b)/gi, 'three '],
] as const;

const spellOut = (text: string) => PARAPHRASES.reduce((said, [from, to]) => said.replace(from, to), text);

export const tokenize = (text: string): Token[] =>
  [...spellOut(text).matchAll(TOKEN)].flatMap(([whole, quoted]) => {
    const typed = quoted?.trim() ?? whole.replace(LEADING_MARKS, '').replace(TRAILING_MARKS, '');
    return typed ? { word: toWord(typed), typed, isQuoted: quoted !== undefined } : [];
  });

export const NUMBERS = 'one two three four five six seven eight nine ten eleven twelve'.split(' ');

/** A whole number, in digits or as a word up to twelve. */
export function toNumber(word: string | undefined) {
  if (word === undefined) return undefined;
  if (/^\d{1,4}$/.test(word)) return Number(word);
  const index = NUMBERS.indexOf(word);
  return index === -1 ? undefined : index + 1;
}

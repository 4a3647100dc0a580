import { uniq } from 'es-toolkit';
import type { Attempt } from './answerRequest.ts';
import type { AskedName } from './findNames.ts';

const IS = 'is|are|was|were';
/** "What does it cost?", "in there", "with that card". In "is that a lot?" it is the answer itself, and "that month" is none. */
const PRONOUN = new RegExp(
  String.raw`(?<!\b(?:all|and|and after|besides|except|like|make|than|whats?|without|(?<!out )of|${IS}) )` +
    String.raw`\b(?:both(?: of them)?|that (?:account|card|shop|store|place|goal|loan|bill)|it|them|they|there|(?:that|those)(?=\W*$| (?:at|cost|for|from|in|now|on|since|this|to|last|with)\b))\b` +
    String.raw`(?! (?:${IS}|combined|go to|take|together)\b)`,
  'i',
);

/** These are asked of an amount. */
const IS_PAID = /\b(?:afford|cover|enough|pay)\b/i;

const quote = (name: string) => `“${name.replace(/^“|”$/g, '')}”`;
const joinThem = (names: AskedName[]) => names.map(({ text }) => quote(text)).join(' and ');

/** What it may be: the one thing that the last answer came to, what that was about, or its amount. */
function listReferents(told: Attempt[], isPaid: boolean) {
  const last = told.findLast(({ answer, request }) => answer?.one ?? request?.of.length);
  const { of = [], order, by } = last?.request ?? {};
  // The mortgage is more than whoever it is paid to.
  const one = of.length > 0 && !order && !by ? undefined : last?.answer?.one;
  const { figure } = told.at(-1)?.answer ?? {};
  return uniq([
    one ? quote(one) : '',
    joinThem(of),
    ...of.map((name) => joinThem([name])).reverse(),
    isPaid && figure && !figure.unit ? `$${figure.amount}` : '',
  ]).filter(Boolean);
}

/** "What is due before that?" is asked of the day that was told. */
const THEN = /\b(?<=(?:before|until|till|by) )(?:that|then)\b/i;
const DAY =
  /\b(?:January|February|March|April|May|June|July|August|September|October|November|December) \d{1,2}\b(?:, \d{4})?/;

export function fillThen(sentence: string, told: Attempt[]) {
  const [day] = DAY.exec(told.at(-1)?.answer?.content ?? '') ?? [];
  return day && THEN.test(sentence) ? [sentence.replace(THEN, day)] : [];
}

/** A question with what was told in the place of its pronoun, to be read as if it had been asked alone. */
export function fillPronouns(sentence: string, told: Attempt[]) {
  const [pronoun = ''] = PRONOUN.exec(sentence) ?? [];
  if (!pronoun) return [];
  const isPlace = /^there$/i.test(pronoun);
  const isBare = isPlace && !/\b(?:at|from|in|on|to) there\b/i.test(sentence);
  const referents = /^both/i.test(pronoun)
    ? [joinThem(told.flatMap(({ request }) => request?.of ?? []).slice(-2))]
    : listReferents(told, !isPlace && IS_PAID.test(sentence));
  return referents.map((referent) => sentence.replace(PRONOUN, () => `${isBare ? 'at ' : ''}${referent}`));
}

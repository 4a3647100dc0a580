import { uniq } from 'es-toolkit';
import type { Attempt } from './answerRequest.ts';
import { MONTHS } from './calendarWords.ts';
import { isOfMember } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { findPeriod } from './findPeriod.ts';
import { chooseNearest, describeWhole, nameSpan, parse, whole, type Unit } from './periods.ts';
import { isRank } from './request.ts';
import type { Answer } from '../types.ts';

const IS = 'is|are|was|were';
/** "What does it cost?", "in there", "with that card". In "is that a lot?" it is the answer itself, and "that month" is none. */
const PRONOUN = new RegExp(
  String.raw`(?<!\b(?:all|and|and after|besides|except|like|make|than|whats?|without|(?<!out )of|${IS}) )` +
    String.raw`\b(?:that (?:account|card|shop|store|place|goal|loan|bill)|it|them|they|(?<!\b(?:(?:when|will|until|can)\b.* get|almost|nearly) )there|(?:that|those)(?=\W*$| (?:at|cost|each|every|for|from|in|now|on|since|this|to|last|with)\b))\b` +
    String.raw`(?! (?:${IS}|both|combined|go to|take|together)\b)`,
  'i',
);

/** These stand for an amount, whatever it was of: "Can we afford it?", "enough for all that", "How long would that last?" */
const SUM =
  /(?<=\b(?:afford|cover|can (?:i|we) pay|save|save for|enough(?: .{1,30})? for|left(?: .{1,30})? after) )(?:all (?:of )?)?(?:it|that|them|these|this|those)(?=\W*$)|\b(?:it|that|those)(?= last(?: me| us)?\W*$| fit\b| enough for \w+ (?:weeks|months|years)\b)/i;
/** "What do we pay?", "How much is that a month?" after what is owed on the car are asked of what its loan takes. */
const PAYS =
  /^(?!.*\bwhich\b).*\b(?:pay|paid|paying|payments?|often|frequently|regularly|income|salary|(?:dai|week|month|year|annual)ly|(?:a|per|each|every) (?:day|week|month|year)(?! ago))\b(?!.*\b(?:at|for|on|to|with)\b)/i;

const quote = (name: string) => `“${name.replace(/^“|”$/g, '')}”`;
const joinThem = (names: AskedName[]) => names.map(({ text }) => quote(text)).join(' and ');

/** The one thing that an answer came to. Of what was asked for by name there is only one, and "the house" is more than its address. */
export const findOne = ({ request, answer }: Attempt) =>
  request && request.of.length > 0 && !request.order && !request.by ? undefined : answer?.one;

/** What it may be: the one thing that the last answer came to, or what that was about. */
function listReferents(told: Attempt[]) {
  const last = told.findLast(({ answer, request }) => answer?.one ?? request?.of.length);
  // Whose money it is says `readFilled`.
  const named = last?.request?.of.filter((name) => !isOfMember(name)) ?? [];
  const one = last && findOne(last);
  const all = [one ? quote(one) : '', joinThem(named)];
  // The next payment on the mortgage goes to a bank, and "it" is still the mortgage.
  const isOfTime = last?.request?.order !== undefined && !isRank(last.request.order);
  return uniq(isOfTime ? all.reverse() : all).filter(Boolean);
}

/** "What is due before that?", "since then" are of the day that was told, while "the one before that" is another. */
const THEN =
  /(?<=\b(?:before|until|till|by|since) )then\b|(?<=\b(?:bills|due|enough|have|pay)\b.*\b(?:before|until|till|by) )that\b/i;
const THAT_TIME = /\b(?:in |of |during )?that (week|month|year)\b/i;
const TIME = new RegExp(String.raw`\b(?:${MONTHS.join('|')}) (?:\d{4}|\d{1,2}(?:, \d{4})?)\b`, 'i');

/** The first day or month that an answer names. */
function findTime({ one = '', detail, content }: Answer, today: string) {
  const [time = ''] = TIME.exec(`${one} ${detail ?? content}`) ?? [];
  const found = findPeriod(time.toLowerCase().replace(',', '').split(' '), 0, today);
  return found && chooseNearest({ periods: [found.period], today });
}

/** A question with the time that was told in the place of "then" or "that month". */
function fillTime(sentence: string, answer: Answer | undefined, today: string) {
  const time = answer && findTime(answer, today);
  // "What was the dearest month? What did we eat then?"
  const then = TIME.test(answer?.one ?? '') ? /\bthen(?=\W*$)/i : THEN;
  const toSpan = (unit: Unit) => describeWhole(whole(parse(time?.startDate ?? today), unit), today);
  return time
    ? sentence.replace(then, nameSpan(time, today)).replace(THAT_TIME, (_, unit: Unit) => toSpan(unit))
    : sentence;
}

/** A question with what was told in the place of its pronoun, to be read as if it had been asked alone. */
export function fillPronouns(asked: string, told: Attempt[], today: string) {
  const sentence = fillTime(asked, told.at(-1)?.answer, today);
  // The largest bill may have been told since.
  const sum = told.findLast((each) => each.request?.order !== 'most');
  const { amount = sum?.request?.limits?.min } = sum?.answer?.figure ?? {};
  if (amount && SUM.test(sentence)) return [sentence.replace(SUM, `$$${amount}`)];
  const [pronoun = ''] = PRONOUN.exec(sentence) ?? [];
  const { request, answer } = told.at(-1) ?? {};
  const lender = answer?.one ? quote(answer.one) : joinThem(request?.of ?? []);
  const isOwed = request?.about.includes('debts') || (answer?.figure?.isLevel && answer.figure.isCost);
  const isOfLoan = isOwed && PAYS.test(sentence);
  if (isOfLoan) return [`${sentence} ${lender ? `payment to ${lender}` : 'debt payments'}`];
  const filled = (pronoun ? listReferents(told) : []).map((referent) => sentence.replace(PRONOUN, () => referent));
  return filled.length === 0 && sentence !== asked ? [sentence] : filled;
}

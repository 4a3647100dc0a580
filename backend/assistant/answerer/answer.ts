import { sumBy, uniqBy } from 'es-toolkit';
import { asRefusal } from '../../frame/refusal.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import { useTool } from '../tools/defineTool.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import { MAX_SUBJECT_LENGTH, type Answer, type Answerer, type Conversation, type RunTool } from '../types.ts';
import { correctSpelling, normalize } from './correctSpelling.ts';
import { findNames } from './findNames.ts';
import { findWay } from './findWay.ts';
import { readNext } from './followUp.ts';
import { isHeeded, isUnderstood } from './heed.ts';
import { createNameIndex, type NameIndex } from './nameIndex.ts';
import { isPolite, parse, type Item, type Question } from './parse.ts';
import { describePeriod } from './periods.ts';
import { isRefusal, refuse } from './refuse.ts';
import type { Meaning } from './vocabulary.ts';
import { isAbout, readNames, type Limits, type Reading } from './subject.ts';
import { lastResorts, subjects } from './subjects/subjects.ts';

interface Helpers {
  runTool: RunTool;
  today: string;
}

interface Attempt {
  question: Question;
  answer?: Answer;
  /** A question back, where a name fits several things. */
  doubt?: Answer;
  /** The name that fits nothing. */
  unknown?: string;
}

function readLimits(items: Item[], isOfSum: boolean): Limits | undefined {
  const last = items.findLast((item) => item.kind === 'amount' && Boolean(item.isOfSum) === isOfSum);
  return last?.kind === 'amount' ? { min: last.min, max: last.max } : undefined;
}

/** What a question says besides its names. */
function toReading(
  { items, isPast, isOfFlow }: Question,
  { runTool, today }: Helpers,
): Omit<Reading, 'names' | 'excepted'> {
  const count = items.findLast(({ kind }) => kind === 'count');
  return {
    has: (...meanings) => items.some((item) => item.kind === 'meaning' && meanings.includes(item.meaning)),
    periods: items.flatMap((item) => (item.kind === 'period' ? item.period : [])),
    count: count?.kind === 'count' ? count.count : undefined,
    limits: readLimits(items, false) ?? {},
    sumLimits: readLimits(items, true),
    isPast,
    isOfFlow,
    today,
    runTool,
  };
}

function askBack({ ambiguous, choices }: { ambiguous: string; choices: string[] }): Answer {
  const name = toMarkdown(ambiguous);
  const [choice = '', another] = choices;
  // Once the chat has gone on, the question stands without its choices.
  const ask = another ? `Which “${name}” do you mean?` : `By “${name}”, do you mean ${toMarkdown(choice)}?`;
  return { content: choiceBlock(ask, choices).join('\n\n') };
}

/** The answer of the first subject that understands the question to its last word. */
async function attempt(question: Question, helpers: Helpers): Promise<Attempt> {
  const { runTool, today } = helpers;
  let unknown: string | undefined;
  let isKnown = false;
  let doubt: Answer | undefined;
  for (const subject of [...subjects, ...lastResorts]) {
    if (!isAbout(question, subject, today)) continue;
    const texts = readNames(question, subject, today);
    if (!texts) continue;
    const [names, excepted] = [
      await findNames(texts.names, subject.nameKinds ?? [], runTool, today),
      await findNames(texts.excepted, subject.nameKinds ?? [], runTool, today),
    ];
    if (!('found' in names && 'found' in excepted)) {
      // Another subject may know all of it.
      for (const each of [names, excepted]) {
        if ('ambiguous' in each) doubt ??= askBack(each);
        if ('unknown' in each) unknown ??= each.unknown;
        if ('isUnclear' in each) isKnown = true;
      }
      continue;
    }
    const calls: Record<string, unknown>[] = [];
    const heard = new Set<Meaning>();
    const reading = toReading(question, helpers);
    const answer = await subject.answer({
      ...reading,
      has: (...meanings) => {
        const found = meanings.filter((meaning) => reading.has(meaning));
        for (const meaning of found) heard.add(meaning);
        return found.length > 0;
      },
      runTool: (name, args) => {
        calls.push(args);
        return runTool(name, args);
      },
      names: names.found,
      excepted: excepted.found.matches.length > 0 ? excepted.found : undefined,
    });
    const named = [...names.found.matches, ...excepted.found.matches];
    if (answer && isUnderstood(question, subject, heard, today) && isHeeded(question, named, calls))
      return { question, answer };
  }
  return { question, doubt, unknown: isKnown ? undefined : unknown };
}

/** A tool may find that too much was asked of it. */
const tellRefusal =
  (question: Question) =>
  (error: unknown): Attempt => {
    const refusal = asRefusal(error);
    if (!refusal) throw error;
    return { question, answer: refuse(question, { reason: refusal.message }) };
  };

const SENTENCE_END =
  /(?<=[?!.])\s+|(?<!\s)\s+(?:and|,)\s+(?=(?:how|what|what's|whats|where|which|when|why|show|is|am|are|do|did)\b)|\n+/i;
const MAX_SENTENCES = 3;
/** Anything else may limit the sentence before it, as "not counting rent" does. */
const IS_QUESTION = /^(?:and\s+)?(?:how|what|what's|whats|where|which|when|why|who|show|is|are|am|do|did|can|could)\b/i;

function splitSentences(text: string) {
  const sentences = text.split(SENTENCE_END).filter(Boolean);
  const areQuestions = sentences.length <= MAX_SENTENCES && sentences.slice(1).every((each) => IS_QUESTION.test(each));
  return areQuestions ? sentences : [text];
}

/**
 * The ways to read a message: with the household's names kept whole and without, as one question or as several, and all of
 * them as they were probably meant.
 */
function listReadings(text: string, names: NameIndex) {
  const asTyped = [names.quote(text), text]
    .flatMap((each) => [[each], splitSentences(each)])
    .map((sentences) => ({ sentences, isCorrected: false }));
  const asMeant = asTyped.map(({ sentences }) => ({
    sentences: sentences.map((sentence) => names.quote(correctSpelling(sentence, names))),
    isCorrected: true,
  }));
  return uniqBy([...asTyped, ...asMeant], ({ sentences }) => sentences.map(normalize).join('\n'));
}

const REREAD = 'I read that as “';

const YES = /^\W*(?:yes|yeah|yep|yup|sure|right|correct|exactly)(?:\W+(?:please|that one))?\W*$/i;
const ONLY_CHOICE = /^```ask:choice\n.*"choices":\["((?:[^"\\]|\\.)*)"\]/;

/** "Yes" to a question back is what it offered. */
function spellOutYes({ text, answer }: Conversation['questions'][number], before: string | undefined) {
  const [, choice] = (YES.test(text) && ONLY_CHOICE.exec(before ?? '')) || [];
  return { text: choice === undefined ? text : (JSON.parse(`"${choice}"`) as string), answer };
}

/** What has been said so far, as far as it was understood. */
function readContext(questions: Conversation['questions'], names: NameIndex, today: string) {
  let current: Question | undefined;
  for (const { text, answer } of questions) {
    if (isRefusal(answer) || findWay(text)) continue;
    const isUnderstood = (sentences: string[]) => {
      const whole = readNext(current, sentences.join(' '), today, names);
      return [...subjects, ...lastResorts].some(
        (subject) => isAbout(whole, subject, today) && readNames(whole, subject, today),
      );
    };
    const isCorrected = answer?.startsWith(REREAD) ?? false;
    const readings = listReadings(text, names).filter((reading) => reading.isCorrected === isCorrected);
    const meant =
      readings.find(({ sentences }) => sentences.length === 1 && isUnderstood(sentences)) ??
      readings.find(({ sentences }) => sentences.length > 1) ??
      readings[0];
    // "Thanks" between two questions doesn't part them.
    const isThanks = parse(text, today).items.every(isPolite);
    for (const sentence of isThanks ? [] : (meant?.sentences ?? []))
      current = readNext(current, sentence, today, names);
  }
  return current;
}

/** "Spending in November 2026" tells a chat from one about October. */
function toSubject(answer: Answer | undefined, attempted: Attempt | undefined, today: string) {
  const period = attempted?.question.items.find((item) => item.kind === 'period')?.period;
  if (!answer?.subject || !period?.startDate) return answer?.subject;
  const whole = `${answer.subject} ${describePeriod(period, today).replace(/ so far$/, '')}`;
  return whole.length > MAX_SUBJECT_LENGTH ? answer.subject : whole;
}

/** Answers what it understands to the last word, with the figures of the household's own screens, and nothing else. */
export const answer: Answerer = async (conversation, { runTool, today, listNames }) => {
  const questions = conversation.questions.map((question, index, all) => spellOutYes(question, all[index - 1]?.answer));
  const asked = questions.at(-1)?.text ?? '';
  const way = findWay(asked);
  if (way) return way;
  const names = createNameIndex(await listNames());
  const before = readContext(questions.slice(0, -1), names, today);
  let best: Attempt[] = [];
  let note: string[] = [];
  const rate = (attempts: Attempt[]) => sumBy(attempts, ({ answer, doubt }) => (answer ? 2 : doubt ? 1 : 0));
  const tryIt = (question: Question) => attempt(question, { runTool, today }).catch(tellRefusal(question));
  for (const { sentences, isCorrected } of listReadings(asked, names)) {
    const attempts: Attempt[] = [];
    for (const sentence of sentences) {
      const question = readNext(attempts.at(-1)?.question ?? before, sentence, today, names);
      const attempted = await tryIt(question);
      const isAnew = question.isLeftOpen && !attempted.answer;
      attempts.push(isAnew ? await tryIt(readNext(undefined, sentence, today, names)) : attempted);
    }
    // What is refused is refused as it was typed.
    if (best.length === 0 || rate(attempts) > rate(best)) best = attempts;
    if (attempts.every((each) => each.answer)) {
      // A wrong guess at a word has to be seen.
      if (isCorrected) note = [`${REREAD}${toMarkdown(sentences.join(', '))}”.`];
      break;
    }
  }
  // One refusal says it for all.
  const told = rate(best) > 0 ? best : best.slice(0, 1);
  // What a subject can't tell anything about may be there all the same.
  const isThere = async (name: string) => (await useTool(runTool, lookUpName, { name })).data.count > 0;
  const answers: Answer[] = [];
  for (const { question, answer, doubt, unknown } of told) {
    const isUnknown = !answer && !doubt && unknown !== undefined && !(await isThere(unknown));
    answers.push(answer ?? doubt ?? refuse(question, { unknown: isUnknown ? unknown : undefined }));
  }
  return {
    ...answers[0],
    subject: toSubject(answers[0], told[0], today),
    content: [...note, ...answers.map(({ content }) => content)].join('\n\n'),
  };
};

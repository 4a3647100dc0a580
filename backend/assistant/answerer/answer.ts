import { uniqBy } from 'es-toolkit';
import { asRefusal } from '../../frame/refusal.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import type { Answer, Answerer, Conversation, RunTool } from '../types.ts';
import { correctSpelling, normalize } from './correctSpelling.ts';
import { findNames } from './findNames.ts';
import { readNext } from './followUp.ts';
import type { Question } from './parse.ts';
import { isRefusal, refuse } from './refuse.ts';
import { isAbout, readNames } from './subject.ts';
import { subjects } from './subjects/subjects.ts';

interface Helpers {
  runTool: RunTool;
  today: string;
}

interface Attempt {
  question: Question;
  answer?: Answer;
  /** The name that fits nothing. */
  unknown?: string;
}

/** The answer of the first subject that understands the question to its last word. */
async function attempt(question: Question, { runTool, today }: Helpers): Promise<Attempt> {
  let unknown: string | undefined;
  for (const subject of subjects) {
    if (!isAbout(question, subject, today)) continue;
    const texts = readNames(question, subject, today);
    if (!texts) continue;
    const names = await findNames(texts, subject.nameKinds ?? [], runTool, today);
    if ('ambiguous' in names) {
      const ask = `Which “${toMarkdown(names.ambiguous)}” do you mean?`;
      return { question, answer: { content: choiceBlock(ask, names.choices).join('\n\n') } };
    }
    if ('unknown' in names) {
      unknown ??= names.unknown;
      continue;
    }
    const last = (kind: 'count' | 'amount') => question.items.findLast((item) => item.kind === kind);
    const [count, amount] = [last('count'), last('amount')];
    const answer = await subject.answer({
      has: (...meanings) => question.items.some((item) => item.kind === 'meaning' && meanings.includes(item.meaning)),
      periods: question.items.flatMap((item) => (item.kind === 'period' ? item.period : [])),
      count: count?.kind === 'count' ? count.count : undefined,
      min: amount?.kind === 'amount' ? amount.min : undefined,
      max: amount?.kind === 'amount' ? amount.max : undefined,
      names: names.found,
      today,
      runTool,
    });
    if (answer) return { question, answer };
  }
  return { question, unknown };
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

/** The ways to read a message: as one question or as several, and both as they were probably meant. */
function listReadings(text: string) {
  const asTyped = [[text], splitSentences(text)].map((sentences) => ({ sentences, isCorrected: false }));
  const asMeant = asTyped.map(({ sentences }) => ({ sentences: sentences.map(correctSpelling), isCorrected: true }));
  return uniqBy([...asTyped, ...asMeant], ({ sentences }) => sentences.map(normalize).join('\n'));
}

const REREAD = 'I read that as “';

/** What has been said so far, as far as it was understood. */
function readContext(questions: Conversation['questions'], today: string) {
  let current: Question | undefined;
  for (const { text, answer } of questions) {
    if (isRefusal(answer)) continue;
    const meant = answer?.startsWith(REREAD) ? correctSpelling(text) : text;
    const whole = readNext(current, meant, today);
    const isOne = subjects.some((subject) => isAbout(whole, subject, today) && readNames(whole, subject, today));
    for (const sentence of isOne ? [meant] : splitSentences(meant)) current = readNext(current, sentence, today);
  }
  return current;
}

/** Answers what it understands to the last word, with the figures of the household's own screens, and nothing else. */
export const answer: Answerer = async ({ questions }, { runTool, today }) => {
  const before = readContext(questions.slice(0, -1), today);
  let last: Attempt[] = [];
  let note: string[] = [];
  for (const { sentences, isCorrected } of listReadings(questions.at(-1)?.text ?? '')) {
    const attempts: Attempt[] = [];
    for (const sentence of sentences) {
      const question = readNext(attempts.at(-1)?.question ?? before, sentence, today);
      attempts.push(await attempt(question, { runTool, today }).catch(tellRefusal(question)));
    }
    last = attempts;
    if (attempts.every((each) => each.answer)) {
      // A wrong guess at a word has to be seen.
      if (isCorrected) note = [`${REREAD}${toMarkdown(sentences.join(', '))}”.`];
      break;
    }
  }
  // One refusal says it for all.
  const told = last.some((each) => each.answer) ? last : last.slice(0, 1);
  const answers = told.map(({ question, answer, unknown }) => answer ?? refuse(question, { unknown }));
  return { ...answers[0], content: [...note, ...answers.map(({ content }) => content)].join('\n\n') };
};

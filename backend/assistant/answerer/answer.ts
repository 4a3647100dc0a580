import { uniqBy } from 'es-toolkit';
import { asRefusal } from '../../frame/refusal.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import { MAX_SUBJECT_LENGTH, type Answer, type Answerer, type Conversation, type RunTool } from '../types.ts';
import { answerRequest, findHolder, type Attempt } from './answerRequest.ts';
import { askBack, hasAskedBack, settleChoices } from './askBack.ts';
import { combine, findCombined } from './combine.ts';
import { correctSpelling, normalize } from './correctSpelling.ts';
import { findExplanation, isPolite } from './explain.ts';
import { findWay } from './findWay.ts';
import { createNameIndex, type NameIndex } from './nameIndex.ts';
import { describePeriod } from './periods.ts';
import { listRequests, type ChatHelpers } from './listRequests.ts';
import { isRefusal, refuse, refuseBecause } from './refuse.ts';
import type { Request } from './request.ts';

interface Helpers extends ChatHelpers {
  names: NameIndex;
}

const SENTENCE_END =
  /(?<=[?!.])\s+|(?<!\s)\s+(?:and|,)\s+(?=(?:how|what|what's|whats|where|which|when|why|show|is|am|are|do|did|can)\b)|\n+/i;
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

/** Looks up each name once, however often a chat speaks of it. */
function withMemory(runTool: RunTool): RunTool {
  const found = new Map<string, ReturnType<RunTool>>();
  return (name, args) => {
    if (name !== lookUpName.name) return runTool(name, args);
    const key = JSON.stringify(args);
    const known = found.get(key) ?? runTool(name, args);
    found.set(key, known);
    return known;
  };
}

/** A chat goes on from what was said lately, and to read it takes time. */
const MAX_READ_ANEW = 20;

/** The first of these that answers a sentence, with what it was told for. */
async function attempt(before: Request | undefined, sentence: string, helpers: Helpers): Promise<Attempt> {
  let doubtful: Attempt = {};
  for (const request of await listRequests(before, sentence, helpers)) {
    for (const tell of [answerRequest, combine]) {
      const attempted = await tell(request, helpers);
      if (attempted.answer) return attempted;
      if (attempted.doubt) doubtful = doubtful.doubt ? doubtful : attempted;
    }
  }
  return doubtful;
}

/** What has been said so far, as far as it was understood. */
async function readContext(questions: Conversation['questions'], helpers: Helpers) {
  let current: Request | undefined;
  for (const { text, answer, askedOn = helpers.today } of questions) {
    if (
      isRefusal(answer) ||
      (current && hasAskedBack(answer)) ||
      findWay(text) ||
      isPolite(text) ||
      findExplanation(text)
    )
      continue;
    const isCorrected = answer?.startsWith(REREAD) ?? false;
    for (const { sentences } of listReadings(text, helpers.names).filter((each) => each.isCorrected === isCorrected)) {
      let understood = current;
      for (const sentence of sentences) {
        const then = { ...helpers, today: askedOn, isFirst: true };
        const requests = await listRequests(understood, sentence, then);
        // Only what takes several looks has to be answered anew to be understood.
        understood =
          (await findHolder(requests, helpers)) ??
          (await findCombined(requests, helpers)) ??
          (await attempt(understood, sentence, then)).request;
      }
      if (!understood) continue;
      current = understood;
      break;
    }
  }
  return current;
}

/** "Spending in November 2026" tells a chat from one about October. */
function toSubject(answer: Answer | undefined, request: Request | undefined, today: string) {
  const period = request?.periods[0];
  if (!answer?.subject || !period?.startDate) return answer?.subject;
  const whole = `${answer.subject} ${describePeriod(period, today).replace(/ so far$/, '')}`;
  return whole.length > MAX_SUBJECT_LENGTH ? answer.subject : whole;
}

/** A tool may find that too much was asked of it. */
function tellRefusal(error: unknown): Attempt {
  const refusal = asRefusal(error);
  if (!refusal) throw error;
  return { answer: refuseBecause(refusal.message) };
}

/** "No, I meant November" says November in the place of what was asked. */
const CORRECTING = /^(?:(?:no|nope|sorry|oops|wait|actually)\W+)*(?:i (?:meant?|was asking about)\W+)?(?=\S)/i;

/** "Leave out the mortgage" changes nothing but what was asked. */
const LEAVING_OUT = /^(?:drop|remove|skip|ignore|forget|(?:leave|take) out) (?=\S)/i;

/** Answers what it understands to the last word, with the figures of the household's own screens, and nothing else. */
export const answer: Answerer = async (conversation, { runTool, today, listNames }) => {
  const questions = settleChoices(conversation.questions).map((question, index) =>
    index > 0
      ? { ...question, text: question.text.replace(CORRECTING, '').replace(LEAVING_OUT, 'without ') }
      : question,
  );
  const asked = questions.at(-1)?.text ?? '';
  const known = findWay(asked) ?? findExplanation(asked);
  if (known) return known;
  const helpers = {
    runTool: withMemory(runTool),
    today,
    names: createNameIndex(await listNames()),
    isFirst: questions.length === 1,
    isOpen: hasAskedBack(questions.at(-2)?.answer) || isRefusal(questions.at(-2)?.answer),
  };
  const before = await readContext(questions.slice(0, -1).slice(-MAX_READ_ANEW), helpers);
  let doubtful: Attempt | undefined;
  for (const { sentences, isCorrected } of listReadings(asked, helpers.names)) {
    const attempts: Attempt[] = [];
    for (const sentence of sentences)
      attempts.push(await attempt(attempts.at(-1)?.request ?? before, sentence, helpers).catch(tellRefusal));
    const [first] = attempts;
    if (attempts.every((each) => each.answer)) {
      // A wrong guess at a word has to be seen.
      const note = isCorrected ? [`${REREAD}${toMarkdown(sentences.join(', '))}”.`] : [];
      return {
        ...first?.answer,
        subject: toSubject(first?.answer, first?.request, today),
        content: [...note, ...attempts.map((each) => each.answer?.content)].join('\n\n'),
      };
    }
    doubtful ??= attempts.find(({ doubt }) => doubt);
  }
  if (doubtful?.doubt) return askBack(doubtful.doubt);
  const { quote } = helpers.names;
  return refuse(asked, { ...helpers, quote, attempt: async (other) => attempt(before, quote(other), helpers) });
};

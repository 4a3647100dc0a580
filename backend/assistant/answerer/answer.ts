import { uniqBy } from 'es-toolkit';
import { asRefusal } from '../../frame/refusal.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import { MAX_SUBJECT_LENGTH, type Answer, type Answerer, type RunTool } from '../types.ts';
import { answerRequest, type Attempt } from './answerRequest.ts';
import { askBack, hasAskedBack, settleChoices } from './askBack.ts';
import { joinClauses, splitClauses } from './clauses.ts';
import { combine } from './combine.ts';
import { correctSpelling, normalize } from './correctSpelling.ts';
import { findExplanation } from './explain.ts';
import { findWay } from './findWay.ts';
import { createNameIndex, type NameIndex } from './nameIndex.ts';
import { describeWhole } from './periods.ts';
import { listRequests, readSentence, type ChatHelpers } from './listRequests.ts';
import { isWhole, keepTime } from './isWhole.ts';
import { leansOnRemark, listTimes, readRemark, type Remark } from './readRemark.ts';
import { tellMore, tellOnce } from './tellMore.ts';
import { isRefusal, refuse, refuseBecause } from './refuse.ts';
import type { Request } from './request.ts';

interface Helpers extends ChatHelpers {
  names: NameIndex;
}

/** A message with the household's names kept whole, as it was typed, and as it was probably meant. */
function listReadings(text: string, names: NameIndex) {
  const asTyped = splitClauses(names.quote(text));
  const asMeant = asTyped.map((clause) => ({ ...clause, text: names.quote(correctSpelling(clause.text, names)) }));
  return uniqBy([asTyped, asMeant], (clauses) => clauses.map((clause) => normalize(clause.text)).join('\n'));
}

/** Reads everything once, however often a chat speaks of it. */
function withMemory(runTool: RunTool): RunTool {
  const found = new Map<string, ReturnType<RunTool>>();
  return (...call) => {
    const key = JSON.stringify(call);
    const known = found.get(key) ?? runTool(...call);
    found.set(key, known);
    return known;
  };
}

/** A chat goes on from what was said lately, and to read it takes time. */
const MAX_READ_ANEW = 20;

/** The first of what a sentence may ask for that has an answer. */
async function attempt(
  chat: Attempt[],
  asked: string,
  helpers: Helpers,
  { beside = [], before = [] }: { beside?: Remark[]; before?: Remark[] } = {},
): Promise<Attempt> {
  const remarks = [...before, ...beside];
  const last = chat.at(-1)?.request;
  const said = await readSentence(asked, helpers);
  const isAlone = beside.length === 0 && isWhole(asked, said, last);
  const read = said.flatMap((next) => (isAlone ? keepTime(last, next, helpers.today) : listTimes(next, remarks)));
  const leans = !isAlone && read.some(leansOnRemark);
  const { unknown } = remarks.at(-1) ?? {};
  // "And last month?" goes on from what was told before.
  const asksOfIt = unknown === 'subject' && read.some(({ about }) => about.length > 0);
  if (leans && (unknown === 'all' || asksOfIt || (unknown && /\b(?:it|that|those|them|they|pay|paid)\b/i.test(asked))))
    return {};
  const told = isAlone ? [] : leans ? [...chat, ...remarks.flatMap((remark) => remark.told)] : chat;
  const more = tellMore(told, read, helpers.today);
  if (more) return more;
  let doubtful: Attempt | undefined;
  for (const request of await listRequests(asked, told, read, helpers)) {
    for (const tell of [answerRequest, combine]) {
      const attempted = await tell(request, helpers);
      const answer = attempted.answer && tellOnce(attempted.answer, request, told.at(-1), read);
      if (answer) return { ...attempted, answer };
      if (attempted.doubt) doubtful ??= attempted;
    }
  }
  return doubtful ?? {};
}

/** What the buttons on the app's cards ask begins anew, whatever the chat was about. */
const OF_A_BUTTON = /^provide insights\b/i;

/** What a message is answered with, after what was only said: one attempt for each of its sentences. */
async function respond(chat: Attempt[], said: Remark[], text: string, helpers: Helpers) {
  const told = OF_A_BUTTON.test(text) ? [] : chat;
  let doubtful: Attempt | undefined;
  for (const [index, clauses] of listReadings(text, helpers.names).entries()) {
    const attempts: Attempt[] = [];
    const beside: Remark[] = [];
    for (const clause of clauses) {
      if (clause.isRemark) beside.push(await readRemark(clause.text, helpers));
      else
        attempts.push(
          await attempt([...told, ...attempts], clause.text, helpers, { beside, before: said }).catch(tellRefusal),
        );
    }
    if (attempts.every(({ answer }) => answer))
      return { attempts, meant: index > 0 ? joinClauses(clauses) : undefined };
    doubtful ??= attempts.find(({ doubt }) => doubt);
  }
  return { attempts: doubtful ? [doubtful] : [] };
}

/** "Spending in November 2026" tells a chat from one about October. */
function toSubject(answer: Answer | undefined, request: Request | undefined, today: string) {
  const period = request?.periods[0];
  if (!answer?.subject || !period?.startDate) return answer?.subject;
  const whole = `${answer.subject} ${describeWhole(period, today)}`;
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
const LEAVING_OUT = /^(?:drop|remove|skip|ignore|forget|(?:leave|take) out|don['’]?t count) (?=\S)/i;

/** Answers what it understands to the last word, with the figures of the household's own screens, and nothing else. */
export const answer: Answerer = async (conversation, { runTool, today, listNames }) => {
  const questions = settleChoices(conversation.questions).map((question, index) =>
    index > 0
      ? { ...question, text: question.text.replace(CORRECTING, '').replace(LEAVING_OUT, 'without ') }
      : question,
  );
  const asked = questions.pop()?.text ?? '';
  const known = findWay(asked) ?? findExplanation(asked);
  if (known) return known;
  const remember = withMemory(runTool);
  const helpers = { runTool: remember, today, names: createNameIndex(await listNames()) };
  const quietly: RunTool = async (name, args) => remember(name, args, true);
  const told: Attempt[] = [];
  let said: Remark[] = [];
  for (const { text, answer: before, askedOn = today } of questions.slice(-MAX_READ_ANEW)) {
    const then = { ...helpers, runTool: quietly, today: askedOn };
    // What no figures answered was said all the same.
    const isRefused = isRefusal(before) || hasAskedBack(before);
    const isInVain = findWay(text) ?? findExplanation(text) ?? isRefused;
    const remark = isInVain && (await readRemark(text, then));
    told.push(...(remark ? remark.told : (await respond(told, said, text, then)).attempts));
    // What wasn't understood can't be gone on from.
    const isLost = isRefused && told.every(({ request }) => !request);
    said = remark ? [...said, { ...remark, told: [], ...(isLost && { unknown: 'all' }) }] : [];
  }
  const { attempts, meant } = await respond(told, said, asked, helpers);
  const [first] = attempts;
  if (first?.doubt) return askBack(first.doubt);
  if (first) {
    // A wrong guess at a word has to be seen.
    const note = meant ? [`I read that as “${toMarkdown(meant)}”.`] : [];
    return {
      ...first.answer,
      subject: toSubject(first.answer, first.request, today),
      content: [...note, ...attempts.map((each) => each.answer?.content)].join('\n\n'),
    };
  }
  const { quote } = helpers.names;
  return refuse(joinClauses(splitClauses(asked)), {
    ...helpers,
    quote,
    attempt: async (other) => attempt(told, quote(other), helpers),
  });
};

import { sortBy } from 'es-toolkit';
import { lookUpName, type Match } from '../tools/lookUpName.ts';
import { UnknownArgument, useTool } from '../tools/defineTool.ts';
import type { Answer, RunTool } from '../types.ts';
import { toAsk, type Ask } from './ask.ts';
import { findNames, type Doubt } from './findNames.ts';
import { takesAll, type Measure } from './measures/measure.ts';
import { MEASURES } from './measures/measures.ts';
import { money } from './measures/money/money.ts';
import { joinPeriods } from './periods.ts';
import { isAmong, listParts, type Part, type Request } from './request.ts';

export interface Helpers {
  runTool: RunTool;
  today: string;
}

export interface Attempt {
  request?: Request;
  answer?: Answer;
  /** All that it was told of. */
  names?: string[];
  /** What a sentence calls that. */
  noun?: string;
  /** A name that may mean several things. */
  doubt?: Doubt;
}

/** What all names of a request stand for, whatever it is about. */
async function findMeant({ of }: Request, { runTool }: Helpers) {
  const found: Match[] = [];
  for (const { text } of of) {
    const { matches } = (await useTool(runTool, lookUpName, { name: text })).data;
    // "Alex groceries" are two names.
    if (matches.length === 0) return undefined;
    found.push(...matches);
  }
  return found;
}

const countMarks = ({ marks }: Measure, parts: Part[]) => parts.filter((part) => isAmong(part, marks)).length;

/** "Coffee in March and May" are two sums, while March and April are one. */
function splitPeriods({ periods, change, against, than, sumLimits, isChoice }: Request) {
  const [first, second, ...more] = periods;
  const isApart = sumLimits || more.length > 0 || (change && isChoice) || against;
  const joined = first && second && !isApart ? joinPeriods(first, second) : undefined;
  if (joined) return [[joined]];
  const isOne = !second || change || against || than.of.length + than.periods.length > 0;
  return isOne ? [periods] : periods.map((period) => [period]);
}

/** These may be said of nearly everything, so a name has to be known for what is asked. */
const WEAK: Part[] = ['rest left', 'tell held', 'tell when'];

/** A measure that is surely meant may know another thing of that name, but no everyday name for it. */
const isAllOf = ({ matches }: Ask, meant: Match[], isSure = false) =>
  matches.every(({ id, isUsual }) => (isSure && !isUsual) || meant.some((match) => match.id === id));

/** The names of a request as this measure knows them. */
async function findAsk(
  measure: Measure,
  request: Request,
  { runTool, today }: Helpers,
  meant: Match[] | undefined,
  isSure: boolean,
) {
  const lists = { of: request.of, except: request.except, than: request.than.of };
  const found: Partial<Record<keyof typeof lists, Match[]>> = {};
  const takesAnything =
    !request.isGuess && listParts(request, today).some((part) => measure.takesAnything?.includes(part));
  for (const key of Object.keys(lists) as (keyof typeof lists)[]) {
    const { found: names, doubt } = await findNames(lists[key], measure, runTool, today);
    if (doubt && !takesAnything) return { doubt };
    // Notes can be searched, and not left out.
    const isFound = names && !(key === 'except' && names.some(({ kind }) => kind === 'note'));
    if (!isFound && !takesAnything) return {};
    found[key] = isFound ? names : [];
  }
  const ask = toAsk(request, found as Record<keyof typeof lists, Match[]>, { runTool, today });
  // Another measure may know the name better.
  return !meant || isAllOf(ask, meant, isSure) ? { ask } : {};
}

/**
 * The measures that all of a request has a place in: those that the question points to, or else those that are usually
 * asked of these things.
 */
async function* findHolders(request: Request, helpers: Helpers) {
  const parts = listParts(request, helpers.today);
  const meant = await findMeant(request, helpers);
  // Where nothing is named, one usually asks about spending, and so does "How much on the car?"
  const { of, about, tell } = request;
  const isOfMoney =
    of.length === 0 || (about.length === 0 && tell === 'sum' && ['on', 'with'].includes(of[0]?.lead ?? ''));
  const isOwn = (measure: Measure) =>
    isOfMoney
      ? measure === money
      : measure.own?.some((own) => !meant || meant.some(({ kind }) => kind === own)) === true;
  const isSure = ({ marks }: Measure) => parts.some((part) => !WEAK.includes(part) && isAmong(part, marks));
  const candidates = sortBy(
    MEASURES.filter(
      (measure) =>
        takesAll(parts, [...measure.marks, ...measure.answers]) && (countMarks(measure, parts) > 0 || isOwn(measure)),
    ),
    [(measure) => -countMarks(measure, parts), (measure) => (isOwn(measure) ? 0 : 1)],
  );
  for (const measure of candidates) {
    const found = await findAsk(measure, request, helpers, meant, isSure(measure));
    // By a part of a shop's name something else is meant, unless one would ask that of shops.
    if (found.ask ?? (found.doubt && (!found.doubt.isPart || isSure(measure))))
      yield { measure, isMeant: !found.ask || !meant || isAllOf(found.ask, meant), ...found };
  }
}

/** What an answer was about, so that the next question stays with it. Spending and bills go together. */
const subjectOf = (measure: Measure): Request['about'] =>
  SUBJECTS.filter((about) => measure.marks.includes(`about ${about}`)).slice(0, 1);
const SUBJECTS: Request['about'] = [
  ...(['balances', 'debts', 'worth', 'equity', 'means', 'budget', 'goals', 'holdings', 'score', 'transfers'] as const),
];

/** What a measure's tools have no filter for is for another one to answer. */
function passOver(error: unknown) {
  if (error instanceof UnknownArgument) return undefined;
  throw error;
}

const TO_COME: Request['only'] = ['coming', 'due', 'unpaid', 'covered'];

/** What will be in January, or is due on Friday, is of the next one. */
function lookAhead(request: Request): Request {
  const { about, only, periods, isPast } = request;
  const isToCome = !isPast && (about.includes('means') || only.some((each) => TO_COME.includes(each)));
  return isToCome ? { ...request, periods: periods.map((period) => period.coming ?? period) } : request;
}

export async function answerRequest(asked: Request, helpers: Helpers): Promise<Attempt> {
  const request = lookAhead(asked);
  // "House value minus mortgage" is for two answers to tell.
  if (request.except.some(({ lead }) => lead === 'minus')) return {};
  let doubtful: Attempt = {};
  for await (const { measure, isMeant, ask, doubt } of findHolders(request, helpers)) {
    if (!ask) {
      if (!doubtful.doubt) doubtful = { request, doubt };
      continue;
    }
    const answers: (Answer | undefined)[] = [];
    const spans = splitPeriods(request);
    if (spans.some(({ length }) => length > 1)) continue;
    for (const periods of spans) answers.push(await measure.tell({ ...ask, periods }).catch(passOver));
    if (!answers.every((answer) => answer !== undefined)) continue;
    // What wasn't spent on groceries at the cinema was asked of the cinema alone, and nothing on Loan Repayment says
    // nothing of the loans.
    if ((request.isGuess || !isMeant) && answers.some(({ isNothing }) => isNothing)) continue;
    const about = subjectOf(measure);
    return {
      request: { ...request, about: about.length > 0 ? about : request.about },
      noun: measure.noun,
      names: ask.matches.map(({ name }) => name),
      answer: { ...answers[0], content: answers.map(({ content }) => content).join('\n\n') },
    };
  }
  return doubtful;
}

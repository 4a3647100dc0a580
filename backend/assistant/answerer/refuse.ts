import { sortBy, upperFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import { lookUpName, type NameKind } from '../tools/lookUpName.ts';
import { useTool } from '../tools/defineTool.ts';
import type { Answer, RunTool } from '../types.ts';
import type { Attempt } from './answerRequest.ts';
import { chooseExamples } from './examples.ts';
import { joinNames } from './findNames.ts';
import { MEASURES } from './measures/measures.ts';
import { readRequests } from './readRequest.ts';
import type { Request, Sayings } from './request.ts';
import { takeApart, type Phrase } from './takeApart.ts';
import { findReason } from './words.ts';

const OFFER = 'What would you like to know instead?';

/** Whether an answer was none, so that the next question doesn't follow it. */
export const isRefusal = (answer: string | undefined) => answer?.includes(OFFER) ?? false;

const REASONS = {
  judgement: "That is for you to judge: I know your household's figures, but not what is right for you.",
  future: "I can't tell what is to come, only what your household's figures say.",
  command: "I can't change anything. I only answer questions about your household's figures.",
  unknown: undefined,
};

/** What can't be done with something, by the field that asks for it. */
const DEEDS: Record<string, (noun: string, value: string) => string> = {
  by: (noun, value) => (value === 'anything' ? `split up ${noun}` : `split ${noun} by ${value}`),
  order: (noun) => `put ${noun} in order`,
  change: (noun) => `tell how ${noun} changed`,
  against: (noun) => `compare ${noun} with the usual`,
  share: (noun) => `work out a share of ${noun}`,
};

/** What can't be taken into account, in the words of the question where there are none for it. */
function describeDeed(phrase: Phrase, noun: string | undefined) {
  const [deed] = listSayings(phrase).flatMap((saying) => {
    const [field = '', value = ''] = saying.split(' ');
    return (noun && DEEDS[field]?.(noun, value)) ?? [];
  });
  return deed ?? `take “${toMarkdown(phrase.text)}” into account${noun ? ` for ${noun}` : ''}`;
}

const listSayings = ({ pieces }: Phrase) => pieces.flatMap((piece) => (piece.kind === 'sayings' ? piece.sayings : []));

const isAbout = (phrase: Phrase) => listSayings(phrase).some((each) => each.startsWith('about'));

/** "Of the" and "without" say nothing by themselves. */
const isJoining = ({ pieces }: Phrase) =>
  pieces.length > 0 &&
  pieces.every((piece) => piece.kind === 'sayings' && piece.sayings.every((each) => each.startsWith('after')));

/** "And", "at the" lead to what comes next, and go with it. */
const LEAD =
  /(?:^| )(?:and|or|at|on|for|from|in|by|to|with|without|of|during|since)(?: (?:the|a|an|my|our|any|all|some))*$/i;

interface Helpers {
  runTool: RunTool;
  today: string;
  /** Puts names in quotation marks. */
  quote: (text: string) => string;
  /** Answers another text in the place of the one that is refused. */
  attempt: (text: string) => Promise<Attempt>;
}

/** What the names of these requests stand for, up to the first that stands for nothing. */
async function lookUpNames(requests: Request[], runTool: RunTool) {
  const kinds: NameKind[] = [];
  for (const { text } of requests.flatMap(({ of, except, than }) => [...of, ...except, ...than.of])) {
    const { matches } = (await useTool(runTool, lookUpName, { name: text })).data;
    if (matches.length === 0) return { unknown: text, kinds };
    kinds.push(...matches.map(({ kind }) => kind));
  }
  return { kinds };
}

const SIDES: Partial<Record<Sayings['about'], string>> = {
  spending: 'spending',
  income: 'income',
  saving: 'what was saved',
  payments: 'payments',
};

/** What an answer was about, in the words of the question. */
const toNoun = ({ request, noun, names = [] }: Attempt) =>
  request?.about.flatMap((each) => SIDES[each] ?? [])[0] ?? (names.length > 0 ? toMarkdown(joinNames(names)) : noun);

interface Near {
  text: string;
  /** The phrase that was too much. */
  without: Phrase;
  /** Without that it isn't a whole question, and only tells what is too much. */
  isBroken?: boolean;
}

const MAX_OFFERS = 3;

const toText = (phrases: Phrase[]) => phrases.map(({ text }) => text).join(' ');

/** The same question without one of its phrases. */
function leaveOut(phrases: Phrase[], at: number, isUnknown: boolean): Near[] {
  const [before, without, after] = [phrases.slice(0, at), phrases[at], phrases.slice(at + 1)];
  if (!without || isJoining(without)) return [];
  const [start, end, [first]] = [toText(before), toText(after), without.pieces];
  const isBroken = !LEAD.test(start) && first?.kind !== 'period' && !/^(?:only|by)/.test(listSayings(without).join());
  const hasSubject = [...before, ...after].some((phrase) => isAbout(phrase) || phrase.pieces[0]?.kind === 'name');
  // "Chinese restaurants" are near to all restaurants.
  const words = isUnknown && first?.kind === 'name' ? without.text.split(' ').slice(1) : [];
  const heads = words.map((_, index) => ({
    text: `${start} ${words.slice(index).join(' ')} ${end}`,
    without,
  }));
  return [...heads, ...(hasSubject ? [{ text: `${start.replace(LEAD, '')} ${end}`, without, isBroken }] : [])];
}

/** Without what is unknown, or else without any that may be too much. */
function listNear(phrases: Phrase[], unknown: string | undefined) {
  const known = phrases.findIndex(({ text }) => text === unknown);
  if (known !== -1) return leaveOut(phrases, known, true);
  const near = phrases.flatMap((_, at) => leaveOut(phrases, at, false)).reverse();
  return sortBy(near, [({ isBroken }) => (isBroken ? 1 : 0)]);
}

/** Those of them that have an answer. */
async function findNear(near: Near[], attempt: Helpers['attempt']) {
  const found: (Near & { noun?: string })[] = [];
  for (const { text, ...each } of near) {
    if (found.length === MAX_OFFERS || (found.length > 0 && each.isBroken)) break;
    const told = await attempt(text);
    if (told.answer)
      found.push({
        ...each,
        text: upperFirst(text.trim()),
        noun: toNoun(told),
      });
  }
  return found;
}

const refuseFor = (reason: string, offers: string[]): Answer => ({
  content: [reason, ...choiceBlock(OFFER, offers)].join('\n\n'),
});

/** The measures that a question is about, by its words or by the things that it names. */
function findSubjects(phrases: Phrase[], kinds: NameKind[]) {
  const said = phrases.filter(isAbout).flatMap(listSayings);
  const pointed = MEASURES.filter(({ marks }) => said.some((each) => marks.includes(each)));
  return pointed.length > 0 ? pointed : MEASURES.filter(({ own = [] }) => own.some((kind) => kinds.includes(kind)));
}

/** Says why there is no answer, and offers questions that have one. */
export async function refuse(text: string, helpers: Helpers): Promise<Answer> {
  const { runTool, today, quote } = helpers;
  const read = readRequests(quote(text), today);
  const unplaced = 'unplaced' in read ? read.unplaced : undefined;
  const { unknown, kinds } = await lookUpNames('requests' in read ? read.requests : [], runTool);
  const phrases = takeApart(quote(text), today);
  const subjects = findSubjects(phrases, kinds);
  const isToCome = phrases.some((phrase) => listSayings(phrase).includes('only coming'));
  const known = REASONS[isToCome ? 'future' : (findReason(unplaced?.toLowerCase() ?? '') ?? 'unknown')];
  if (known) return refuseFor(known, chooseExamples([], subjects));
  const mark = /\?\s*$/.test(text) ? '?' : '';
  const near = await findNear(listNear(phrases, unplaced ?? unknown), helpers.attempt);
  // Where it is more than one, the first that is unknown, or what was said last.
  const last =
    phrases.find((phrase) => phrase.text === unplaced) ??
    phrases.slice(1).findLast((phrase) => !isJoining(phrase) && !isAbout(phrase));
  const [first = last && { without: last, noun: subjects[0]?.noun }] = near;
  const reason =
    unknown !== undefined
      ? `I found nothing called “${toMarkdown(unknown)}” in your household, so I can't answer that.`
      : first
        ? `I can't ${describeDeed(first.without, first.noun)}.`
        : "I can't answer that.";
  return refuseFor(
    reason,
    chooseExamples(
      near.flatMap((each) => (each.isBroken || !each.text.includes(' ') ? [] : `${each.text}${mark}`)),
      subjects,
    ),
  );
}

/** For what a tool refuses. */
export const refuseBecause = (reason: string) => refuseFor(reason, chooseExamples());

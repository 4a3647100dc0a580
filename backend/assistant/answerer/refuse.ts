import { partition, upperFirst } from 'es-toolkit';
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

const ARTICLES = 'a an any each i it me my our she something that the them they this those us we'.split(' ');
const PREPOSITIONS =
  `and apart as at but by compared during except excluding for from in into not of on or over per than to versus vs with without`.split(
    /\s+/,
  );

const isAllOf = (words: string[]) => (phrase: Phrase | undefined) =>
  phrase?.text
    .toLowerCase()
    .split(' ')
    .every((word) => words.includes(word)) ?? false;
const isPreposition = isAllOf(PREPOSITIONS);
const isJoining = isAllOf([...ARTICLES, ...PREPOSITIONS]);

const listSayings = ({ pieces }: Phrase) => pieces.flatMap((piece) => (piece.kind === 'sayings' ? piece.sayings : []));

const isAbout = (phrase: Phrase) => listSayings(phrase).some((each) => each.startsWith('about'));
const isOfOnly = (phrase: Phrase) => listSayings(phrase).some((each) => each.startsWith('only'));

/** "For Sam", "by month" and "unreviewed" only narrow a question, and it reads well without them. */
function isExtra(phrases: Phrase[], index: number) {
  const phrase = phrases[index];
  if (!phrase || isJoining(phrase)) return false;
  const before = phrases.slice(0, index).findLast((each) => !isAllOf(ARTICLES)(each));
  const [first = ''] = phrase.text.toLowerCase().split(' ');
  return isPreposition(before) || PREPOSITIONS.includes(first) || isOfOnly(phrase);
}

/** A text without one of its phrases, and without what joined that to the others; nothing where too little is left. */
function takeOut(text: string, phrases: Phrase[], index: number) {
  const start = phrases.findLastIndex((phrase, at) => at < index && !isJoining(phrase)) + 1;
  const left = phrases.toSpliced(start, index + 1 - start);
  const taken = phrases.slice(start, index + 1).map((phrase) => phrase.text);
  const rest = text
    .replace(taken.join(' '), ' ')
    .replace(/\s+(?=\s|[?!.,])/g, '')
    .trim();
  if (
    !left.some((phrase) => phrase.pieces[0]?.kind === 'name' || isAbout(phrase) || isOfOnly(phrase)) ||
    isJoining(left.at(-1)) ||
    rest === text
  )
    return undefined;
  return upperFirst(rest.replace(/^(?:and|or) /i, ''));
}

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
  /** Without its verb a question says what is too much, but is none to offer. */
  isBroken?: boolean;
}

const MAX_OFFERS = 3;

/** The same question without one of its phrases: the one that is unknown, or each that may be too much. */
function listNear(text: string, phrases: Phrase[], unknown: string | undefined): Near[] {
  const drop = (index: number, isBroken: boolean) => {
    const [without, rest] = [phrases[index], takeOut(text, phrases, index)];
    return without && rest ? [{ text: rest, without, isBroken }] : [];
  };
  const at = phrases.findIndex((phrase) => phrase.text === unknown);
  const without = phrases[at];
  if (without) {
    // "Chinese restaurants" are near to all restaurants.
    const words = without.text.split(' ');
    const heads = words.slice(1).map((_, index) => words.slice(index + 1).join(' '));
    return [
      ...heads.map((head) => ({ text: upperFirst(text.replace(without.text, head)), without })),
      ...drop(at, without.pieces[0]?.kind === 'name' && !isExtra(phrases, at)),
    ];
  }
  const [extra, others] = partition(
    phrases.flatMap((phrase, index) => (isJoining(phrase) ? [] : index)).reverse(),
    (index) => isExtra(phrases, index),
  );
  return [...extra.flatMap((index) => drop(index, false)), ...others.flatMap((index) => drop(index, true))];
}

/** Those of them that have an answer. */
async function findNear(near: Near[], attempt: Helpers['attempt']) {
  const found: (Near & { noun?: string })[] = [];
  for (const each of near) {
    if (found.length === MAX_OFFERS || (found.length > 0 && each.isBroken)) break;
    const told = await attempt(each.text);
    if (told.answer) found.push({ ...each, noun: toNoun(told) });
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
  const known = REASONS[findReason(unplaced?.toLowerCase() ?? '') ?? 'unknown'];
  if (known) return refuseFor(known, chooseExamples([], subjects));
  const near = await findNear(listNear(text, phrases, unplaced ?? unknown), helpers.attempt);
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
      near.flatMap((each) => (each.isBroken || !each.text.includes(' ') ? [] : each.text)),
      subjects,
    ),
  );
}

/** For what a tool refuses. */
export const refuseBecause = (reason: string) => refuseFor(reason, chooseExamples());

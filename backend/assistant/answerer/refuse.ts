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
import type { Saying } from './request.ts';
import { takeApart, type Phrase } from './takeApart.ts';

const OFFER = 'What would you like to know instead?';

/** Whether an answer was none, so that the next question doesn't follow it. */
export const isRefusal = (answer: string | undefined) => answer?.includes(OFFER) ?? false;

const TO_COME = "I can't tell what is to come, only what your household's figures say.";

/** What turns a question into one that no figures answer. */
const REASONS: Partial<Record<Saying, string>> = {
  'only coming': TO_COME,
  'never foreseen': TO_COME,
  'never judged': "That is for you to judge: I know your household's figures, but not what is right for you.",
  'never done': "I can't change anything. I only answer questions about your household's figures.",
};

/** What can't be done with something, by the field that asks for it. */
const DEEDS: Record<string, (noun: string, value: string) => string> = {
  by: (noun, value) => (value === 'anything' ? `split up ${noun}` : `split ${noun} by ${value}`),
  order: (noun) => `put ${noun} in order`,
  change: (noun) => `tell how ${noun} changed`,
  against: (noun) => `compare ${noun} with the usual`,
  share: (noun) => `work out a share of ${noun}`,
};

const listSayings = ({ pieces }: Phrase) => pieces.flatMap((piece) => (piece.kind === 'sayings' ? piece.sayings : []));

const isAbout = (phrase: Phrase) => listSayings(phrase).some((saying) => saying.startsWith('about'));

/** What can't be taken into account, in the words of the question where there are none for it. */
function describeDeed(phrase: Phrase, noun: string | undefined) {
  const [deed] = listSayings(phrase).flatMap((saying) => {
    const [field = '', value = ''] = saying.split(' ');
    return (noun && DEEDS[field]?.(noun, value)) ?? [];
  });
  return deed ?? `take “${toMarkdown(phrase.text)}” into account${noun ? ` for ${noun}` : ''}`;
}

/** What an answer was about, in the words of the question. */
const describeSubject = ({ request, names = [], noun }: Attempt) =>
  request?.about.find((each) => SIDES.includes(each)) ?? (joinNames(names.map(toMarkdown)) || noun);
const SIDES = ['spending', 'income', 'payments'];

/** "And", "at the" lead to what comes next, and go with it. */
const LEAD =
  /(?:^| )(?:and|or|at|on|for|from|in|by|to|with|without|of|during|since)(?: (?:the|a|an|my|our|any|all|some))*$/i;

/** The question without one of its phrases, or with the end of a name: "Chinese restaurants" are near to all restaurants. */
function shorten(phrases: Phrase[], without: Phrase) {
  const at = phrases.indexOf(without);
  const [before, after] = [phrases.slice(0, at), phrases.slice(at + 1)];
  const [start = '', end = ''] = [before, after].map((part) => part.map(({ text }) => text).join(' '));
  const [piece] = without.pieces;
  const words = piece?.kind === 'name' ? without.text.split(' ').slice(1) : [];
  const hasSubject = [...before, ...after].some((each) => isAbout(each) || each.pieces[0]?.kind === 'name');
  return [
    ...words.map((_, index) => ({ text: `${start} ${words.slice(index).join(' ')} ${end}`, isWhole: true })),
    // "Did we spend on groceries" only tells that "more" was too much.
    ...(hasSubject
      ? [{ text: `${start.replace(LEAD, '')} ${end}`, isWhole: LEAD.test(start) || piece?.kind === 'period' }]
      : []),
  ].map(({ text, isWhole }) => ({ text: upperFirst(text.trim()), isWhole, without }));
}

const refuseFor = (reason: string, offers: string[]): Answer => ({
  content: [reason, ...choiceBlock(OFFER, offers)].join('\n\n'),
});

interface Helpers {
  runTool: RunTool;
  today: string;
  /** Puts names in quotation marks. */
  quote: (text: string) => string;
  /** Answers another text in the place of the one that is refused. */
  attempt: (text: string) => Promise<Attempt>;
}

/** Says why there is no answer, and offers questions that have one. */
export async function refuse(text: string, { runTool, today, quote, attempt }: Helpers): Promise<Answer> {
  const phrases = takeApart(quote(text), today);
  const read = readRequests(quote(text), today);
  const unplaced = 'unplaced' in read ? read.unplaced : undefined;
  const names = phrases.filter(({ pieces }) => pieces[0]?.kind === 'name');
  const kinds: NameKind[] = [];
  let unknown: Phrase | undefined;
  for (const name of unplaced === undefined ? names : []) {
    const { matches } = (await useTool(runTool, lookUpName, { name: name.text })).data;
    if (matches.length === 0) unknown ??= name;
    kinds.push(...matches.map(({ kind }) => kind));
  }
  // What the question is about, by its words or by the things that it names
  const said = phrases.flatMap(listSayings);
  const about = said.filter((saying) => saying.startsWith('about'));
  const pointed = MEASURES.filter(({ marks }) => about.some((each) => marks.includes(each)));
  const subjects =
    pointed.length > 0 ? pointed : MEASURES.filter(({ own = [] }) => own.some((kind) => kinds.includes(kind)));
  const [known] = said.flatMap((saying) => REASONS[saying] ?? []);
  if (known) return refuseFor(known, chooseExamples([], subjects));

  // Where nothing is unknown, it may be any, and rather one that was said last.
  const first = unknown ?? phrases.find((phrase) => phrase.text === unplaced);
  const suspects = first
    ? [first]
    : phrases.filter((each) => {
        const saying = listSayings(each);
        return each.pieces[0]?.kind !== 'sayings' || saying.some((one) => !one.startsWith('after'));
      });
  const shorter = suspects.reverse().flatMap((each) => shorten(phrases, each));
  let near: ((typeof shorter)[number] & Attempt) | undefined;
  for (const each of sortBy(shorter, [({ isWhole }) => !isWhole])) {
    const told = near ? {} : await attempt(each.text);
    if (told.answer) near = { ...each, ...told };
  }
  const without = near?.without ?? suspects[0];
  const noun = near ? describeSubject(near) : subjects[0]?.noun;
  const reason = unknown
    ? `I found nothing called “${toMarkdown(unknown.text)}” in your household, so I can't answer that.`
    : without
      ? `I can't ${describeDeed(without, noun)}.`
      : "I can't answer that.";
  const offers = near?.isWhole && near.text.includes(' ') ? [`${near.text}${/\?\s*$/.test(text) ? '?' : ''}`] : [];
  return refuseFor(reason, chooseExamples(offers, subjects));
}

/** For what a tool refuses. */
export const refuseBecause = (reason: string) => refuseFor(reason, chooseExamples());

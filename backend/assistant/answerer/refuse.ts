import { sortBy, upperFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import { lookUpName } from '../tools/lookUpName.ts';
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

const listSayings = ({ pieces }: Phrase) => pieces.flatMap((piece) => (piece.kind === 'sayings' ? piece.sayings : []));

/** "And", "at the" lead to what comes next, and go with it. */
const LEAD =
  /(?:^| )(?:and|or|at|on|for|from|in|by|to|with|without|of|during|since)(?: (?:the|a|an|my|our|any|all|some))*$/i;

/** The question without one of its phrases, or with the end of a name: "Chinese restaurants" are near to all restaurants. */
function shorten(phrases: Phrase[], without: Phrase) {
  const at = phrases.indexOf(without);
  const [start = '', end = ''] = [phrases.slice(0, at), phrases.slice(at + 1)].map((part) =>
    part.map(({ text }) => text).join(' '),
  );
  const kind = without.pieces[0]?.kind;
  const words = kind === 'name' ? without.text.split(' ').slice(1) : [];
  return [
    ...words.map((_, index) => ({ text: `${start} ${words.slice(index).join(' ')} ${end}`, isWhole: true })),
    // "Did we spend on groceries" only tells that "more" was too much.
    { text: `${start.replace(LEAD, '')} ${end}`, isWhole: LEAD.test(start) || kind === 'period' },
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
  const said = phrases.flatMap(listSayings);
  const subjects = MEASURES.filter(({ marks }) =>
    said.some((saying) => saying.startsWith('about') && marks.includes(saying)),
  );
  const [known] = said.flatMap((saying) => REASONS[saying] ?? []);
  if (known) return refuseFor(known, chooseExamples([], subjects));

  const read = readRequests(quote(text), today);
  const unplaced = phrases.find((phrase) => 'unplaced' in read && phrase.text === read.unplaced);
  let unknown: Phrase | undefined;
  for (const name of phrases.filter(({ pieces }) => !unplaced && pieces[0]?.kind === 'name')) {
    const { matches } = (await useTool(runTool, lookUpName, { name: name.text })).data;
    if (matches.length === 0) unknown ??= name;
  }
  // Where nothing is unknown, it may be any, and rather one that was said last.
  const first = unknown ?? unplaced;
  const suspects = first ? [first] : phrases.toReversed();
  const shorter = suspects.flatMap((each) => shorten(phrases, each));
  let near: ((typeof shorter)[number] & Attempt) | undefined;
  for (const each of sortBy(shorter, [({ isWhole }) => !isWhole])) {
    const told = near ? {} : await attempt(each.text);
    if (told.answer) near = { ...each, ...told };
  }
  const noun = near ? joinNames((near.names ?? []).map(toMarkdown)) || near.noun : subjects[0]?.noun;
  const without = toMarkdown((near?.without ?? suspects[0])?.text ?? text);
  const reason = unknown
    ? `I found nothing called “${toMarkdown(unknown.text)}” in your household, so I can't answer that.`
    : `I can't take “${without}” into account${noun ? ` for ${noun}` : ''}.`;
  const offers = near?.isWhole ? [`${near.text}${text.trim().endsWith('?') ? '?' : ''}`] : [];
  return refuseFor(reason, chooseExamples(offers, subjects));
}

/** For what a tool refuses. */
export const refuseBecause = (reason: string) => refuseFor(reason, chooseExamples());

import { toMarkdown } from '../../notifications/markdown.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import type { Answer, Conversation } from '../types.ts';
import { normalize } from './correctSpelling.ts';

type Question = Conversation['questions'][number];

/** Asks which of several things a name stands for. */
export function askBack({ ambiguous, choices }: { ambiguous: string; choices: string[] }): Answer {
  const name = toMarkdown(ambiguous);
  const [choice = '', another] = choices;
  // Once the chat has gone on, the question stands without its choices.
  const ask = another ? `Which “${name}” do you mean?` : `By “${name}”, do you mean ${toMarkdown(choice)}?`;
  return { content: choiceBlock(ask, choices).join('\n\n') };
}

const ASKED_BACK = /^```ask:choice\n(.*)\n```/;
const AMBIGUOUS = /“([^“”]+)”/;
const YES = /^\W*(?:yes|yeah|yep|yup|sure|right|correct|exactly)(?:\W+(?:please|that one))?\W*$/i;

export const hasAskedBack = (answer = '') => ASKED_BACK.test(answer);

/** The question before, with the name that was chosen in the place of the one that left it open. */
function fillIn({ text, answer = '' }: Question, reply: string) {
  const [, block] = ASKED_BACK.exec(answer) ?? [];
  if (!block) return undefined;
  const { question, choices } = JSON.parse(block) as { question: string; choices: string[] };
  const open = AMBIGUOUS.exec(question)?.[1]?.replaceAll('\\', '') ?? '';
  const [only, another] = choices;
  const choice =
    choices.find((each) => normalize(each) === normalize(reply)) ?? ((another ?? !YES.test(reply)) ? undefined : only);
  const start = text.toLowerCase().indexOf(open.toLowerCase());
  if (!choice || start === -1) return choice;
  // In quotation marks, no part of a name says something else.
  return `${text.slice(0, start)}“${choice}”${text.slice(start + open.length)}`;
}

/** A chat in which each question back is settled by the choice that followed it. */
export function settleChoices(questions: Question[]) {
  const settled: Question[] = [];
  for (const question of questions) {
    const before = settled.at(-1);
    const text = before && fillIn(before, question.text);
    if (text) settled.pop();
    settled.push({ ...question, text: text ?? question.text });
  }
  return settled;
}

import { toMarkdown } from '../../notifications/markdown.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import type { Answer } from '../types.ts';
import { chooseExamples } from './examples.ts';
import type { Question } from './parse.ts';
import type { Meaning } from './vocabulary.ts';

const OFFER = 'What would you like to know instead?';

/** Whether an answer was none, so that the next question doesn't follow it. */
export const isRefusal = (answer: string | undefined) => answer?.includes(OFFER) ?? false;

const REASONS: Partial<Record<Meaning, string>> = {
  judgement: "That is for you to judge: I know your household's figures, but not what is right for you.",
  future: "I can't tell what is to come, only what your household's figures say.",
  command: "I can't change anything. I only answer questions about your household's figures.",
};

function explain({ items }: Question, unknown: string | undefined) {
  const meanings = items.flatMap((item) => (item.kind === 'meaning' ? item.meaning : []));
  const reason = meanings.map((meaning) => REASONS[meaning]).find(Boolean);
  if (reason) return reason;
  if (unknown) return `I found nothing called “${toMarkdown(unknown)}” in your household, so I can't answer that.`;
  return items.some(({ kind }) => kind !== 'name')
    ? "I can't answer that."
    : "I didn't understand that. I answer questions in English about your household's money.";
}

/** Says why there is no answer, and offers questions that have one. */
export const refuse = (question: Question, { unknown, reason }: { unknown?: string; reason?: string }): Answer => ({
  content: [reason ?? explain(question, unknown), ...choiceBlock(OFFER, chooseExamples(question.items))].join('\n\n'),
});

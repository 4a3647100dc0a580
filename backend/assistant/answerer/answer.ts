import { toMarkdown } from '../../notifications/markdown.ts';
import { toWords } from '../tools/names.ts';
import { choiceBlock } from '../blocks/blocks.ts';
import type { Answer, Answerer, Conversation } from '../types.ts';
import { EXAMPLES } from './examples.ts';
import { findNames } from './findNames.ts';
import { parse, type Item, type Question } from './parse.ts';
import { isAbout, readNames } from './subject.ts';
import { subjects } from './subjects/subjects.ts';

const cannotAnswer = (reason: string): Answer => ({
  content: [reason, ...choiceBlock('What would you like to know instead?', EXAMPLES)].join('\n\n'),
});

/** "Coffee Shops" says more closely what "coffee" was. */
const isMoreExact = (name: string, than: string) => {
  const words = toWords(name);
  return toWords(than).every((word) => words.includes(word));
};

/** Lays what is new over what was asked before. */
function followUp(before: Question, next: Question, hasOwnSubject: boolean): Question {
  const has = (kind: Item['kind']) => next.items.some((item) => item.kind === kind);
  const isSplit = (item: Item) => item.kind === 'meaning' && /^by[A-Z]|^where$/.test(item.meaning);
  const isCompared = next.items.some((item) => item.kind === 'meaning' && item.meaning === 'compare');
  const names = next.items.filter((item) => item.kind === 'name');
  const isReplaced = (item: Item) => {
    if (item.kind === 'meaning') return isSplit(item) && next.items.some(isSplit);
    if (item.kind === 'period') return has('period') && !isCompared;
    if (item.kind !== 'name' || names.length === 0) return has(item.kind);
    const closer = before.items.filter(
      (each) => each.kind === 'name' && names.some((name) => isMoreExact(name.text, each.text)),
    );
    return closer.length === 0 || closer.includes(item);
  };
  const kept = before.items.filter((item) => !isReplaced(item) && (!hasOwnSubject || item.kind === 'period'));
  // Words of two questions are never neighbours.
  const shift = 1 + Math.max(0, ...before.items.map(({ to }) => to));
  return {
    items: [...kept, ...next.items.map((item) => ({ ...item, from: item.from + shift, to: item.to + shift }))],
    isFollowUp: true,
  };
}

/** The last question, with what those before it have already said. */
function readConversation({ questions }: Conversation, today: string) {
  let current: Question | undefined;
  for (const { text } of questions) {
    const next = parse(text, today);
    const hasSubject = subjects.some((subject) => isAbout(next, subject, today));
    current = current && (next.isFollowUp || !hasSubject) ? followUp(current, next, hasSubject) : next;
  }
  return current;
}

/** Answers what it understands to the last word, with the figures of the household's own screens, and nothing else. */
export const answer: Answerer = async (conversation, { runTool, today }) => {
  const question = readConversation(conversation, today);
  let unknown: string | undefined;
  for (const subject of question ? subjects : []) {
    if (!question || !isAbout(question, subject, today)) continue;
    const texts = readNames(question, subject, today);
    if (!texts) continue;
    const names = await findNames(texts, subject.nameKinds ?? [], runTool, today);
    if ('ambiguous' in names) {
      const ask = `Which “${toMarkdown(names.ambiguous)}” do you mean?`;
      return { content: choiceBlock(ask, names.choices).join('\n\n') };
    }
    if ('unknown' in names) {
      unknown ??= names.unknown;
      continue;
    }
    const last = (kind: 'count' | 'amount') => question.items.findLast((item) => item.kind === kind);
    const [count, amount] = [last('count'), last('amount')];
    const answered = await subject.answer({
      has: (...meanings) => question.items.some((item) => item.kind === 'meaning' && meanings.includes(item.meaning)),
      periods: question.items.flatMap((item) => (item.kind === 'period' ? item.period : [])),
      count: count?.kind === 'count' ? count.count : undefined,
      min: amount?.kind === 'amount' ? amount.min : undefined,
      max: amount?.kind === 'amount' ? amount.max : undefined,
      names: names.found,
      today,
      runTool,
    });
    if (answered) return answered;
  }
  return cannotAnswer(
    unknown ? `I don't know “${toMarkdown(unknown)}”, so I can't answer that.` : "I can't answer that.",
  );
};

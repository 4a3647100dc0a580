import type { Item } from './parse.ts';
import type { Meaning } from './vocabulary.ts';

// Questions without a household's names, so that anybody can ask them.

/** Offered to whoever asked about one of these. */
export const EXAMPLES_ABOUT: [question: string, topics: Meaning[]][] = [
  ['How much is left in my budget?', ['budget', 'remaining', 'judgement']],
  ['How much did I save last month?', ['cashFlow', 'judgement', 'future']],
  ['What bills do I have coming up?', ['recurring', 'upcoming', 'subscriptions', 'when', 'next', 'future']],
  ['How are my savings goals doing?', ['goals', 'college']],
  ['How much money do I have?', ['balance', 'have', 'worth', 'equity']],
  ['How much do I owe?', ['owed', 'ira']],
  ['How much do I earn each month?', ['income']],
  ['What is my credit score?', ['creditScore']],
];

export const EXAMPLES = [
  'Where did my money go last month?',
  'What are my 10 largest expenses of the last 3 months?',
  'How has my net worth changed this year?',
];

/** Three questions, those nearest to what was asked first. */
export function chooseExamples(items: Item[] = []) {
  const isAsked = (topic: Meaning) => items.some((item) => item.kind === 'meaning' && item.meaning === topic);
  const near = EXAMPLES_ABOUT.filter(([, topics]) => topics.some(isAsked)).map(([question]) => question);
  return [...near, ...EXAMPLES].slice(0, EXAMPLES.length);
}

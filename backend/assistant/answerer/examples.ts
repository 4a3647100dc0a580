import type { Measure } from './measures/measure.ts';
import { MEASURES } from './measures/measures.ts';

/** One of each of the usual subjects. */
export const EXAMPLES = [
  'Where did my money go last month?',
  'What are my 10 largest expenses of the last 3 months?',
  'How has my net worth changed this year?',
];

export const ALL_EXAMPLES = MEASURES.flatMap(({ examples }) => examples);

/** Three questions, those nearest to what was asked first. */
export const chooseExamples = (near: string[] = [], measures: Measure[] = []) =>
  [...new Set([...near, ...measures.flatMap(({ examples }) => examples), ...EXAMPLES])].slice(0, EXAMPLES.length);

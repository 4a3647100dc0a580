import { partition } from 'es-toolkit';
import type { NameKind } from '../tools/lookUpName.ts';
import type { Answer, RunTool } from '../types.ts';
import type { Item, Question } from './parse.ts';
import type { Period } from './periods.ts';
import type { AskedName, Names } from './findNames.ts';
import type { Meaning } from './vocabulary.ts';

/** What a question may hold besides words with a meaning. */
export type Part =
  Meaning | 'name' | 'excepted' | 'period' | 'secondPeriod' | 'later' | 'count' | 'amount' | 'sumLimit';

export interface Limits {
  min?: number;
  max?: number;
}

/** A question as one subject understands it. */
export interface Reading {
  has: (...meanings: Meaning[]) => boolean;
  /** In the order asked. */
  periods: Period[];
  count?: number;
  /** For each transaction. */
  limits: Limits;
  /** For what they add up to: "Did I spend more than $500?" */
  sumLimits?: Limits;
  names: Names;
  /** What isn't to be counted. */
  excepted?: Names;
  /** Whether it asks about what is over. */
  isPast?: boolean;
  /** "How much went to savings?" asks for no balance. */
  isOfFlow?: boolean;
  today: string;
  runTool: RunTool;
}

export interface Subject {
  /** A question is about this if it has all parts of one of these. */
  about: Part[][];
  /** What else it may hold. Anything more, and it isn't answered. */
  also: Part[];
  /** Of that, what the answer tells anyway. Anything else that it hasn't looked at makes it no answer. */
  told?: Part[];
  /** The records that it can be narrowed down to. */
  nameKinds?: NameKind[];
  /** Gives nothing where it turns out not to know the answer. */
  answer: (reading: Reading) => Promise<Answer | undefined>;
}

function toPart(item: Item, index: number, items: Item[], today: string): Part {
  if (item.kind === 'meaning') return item.meaning;
  if (item.kind === 'name') return item.isExcepted ? 'excepted' : 'name';
  if (item.kind === 'amount') return item.isOfSum ? 'sumLimit' : 'amount';
  if (item.kind !== 'period') return item.kind;
  if ((item.period.startDate ?? '') > today) return 'later';
  return items.findIndex(({ kind }) => kind === 'period') < index ? 'secondPeriod' : 'period';
}

export const partsOf = ({ items }: Question, today: string) =>
  items.map((item, index) => toPart(item, index, items, today));

export const isAbout = (question: Question, { about }: Subject, today: string) => {
  const parts = partsOf(question, today);
  return about.some((needed) => needed.every((part) => parts.includes(part)));
};

/** Words that also name a category or a kind of account, as in "my subscriptions spending". */
const NAMES_TOO: Part[] = ['name', 'subscriptions', 'ira', 'flexible'];

/** The names in a question, if this subject understands all the rest. */
export function readNames(question: Question, { about, also, nameKinds = [] }: Subject, today: string) {
  // That something was paid is said by words of its own too.
  const understood = new Set<Part>([...about.flat(), ...also, 'wasPaid', 'havePaid']);
  const names: (AskedName & { from: number; to: number; isExcepted: boolean })[] = [];
  for (const [index, part] of partsOf(question, today).entries()) {
    const item = question.items[index];
    const isExcepted = part === 'excepted' && understood.has(part);
    if (!item || (part !== 'name' && !isExcepted && understood.has(part))) continue;
    if (nameKinds.length === 0 || !(isExcepted || NAMES_TOO.includes(part))) return undefined;
    const last = names.at(-1);
    if (last?.to === item.from) Object.assign(last, { to: item.to, text: `${last.text} ${item.text}` });
    else names.push({ ...item, isExcepted, isListed: item.kind === 'name' && item.isListed });
  }
  const [excepted, counted] = partition(names, (name) => name.isExcepted);
  return { names: counted, excepted };
}

import { uniq } from 'es-toolkit';
import type { Answer } from '../../types.ts';
import type { NameKind } from '../../tools/lookUpName.ts';
import type { Ask } from '../ask.ts';
import { isAmong, type Part } from '../request.ts';

/** Something that can be asked about, with all that its answers can take into account. */
export interface Measure {
  /** What a sentence calls it. */
  noun: string;
  /** Questions without a household's names, so that anybody can ask them. */
  examples: string[];
  /** What points to it: "budget", "planned", or what is left. */
  marks: Part[];
  /** What it can be narrowed to by name. Where several kinds of thing have one name, the first is meant. */
  names: NameKind[];
  /** Of these, what it is asked of where nothing else is said: an account has a balance. */
  own?: NameKind[];
  /** What else may be asked of it. */
  answers: Part[];
  /** With one of these, what is named may be anything: "Can we afford a bike?" */
  takesAnything?: Part[];
  /** Gives nothing where it turns out not to be what was meant. */
  tell: (ask: Ask) => Promise<Answer | undefined>;
}

/** One of the ways to answer, with all of a request that this one takes into account. */
export interface Way<Given extends Ask = Ask> {
  /** It is for a request with one of these; without any, for all that it can answer. */
  asks?: Part[];
  answers: Part[];
  tell: (ask: Given) => Promise<Answer | undefined>;
}

/** What can be asked of all that there is more or less of from day to day. */
export const OVER_TIME: Part[] = ['tell when', 'period', 'than', 'change'];

/** Of single payments one may speak anywhere: "Is anything left?" */
export const takesAll = (parts: Part[], taken: Part[]) =>
  parts.every((part) => part === 'by payment' || isAmong(part, taken));

/** A measure that answers in the first of these ways that has a place for every part of the request. */
export function inWays<Given extends Ask>(shared: Part[], ways: Way<Given>[]) {
  const listTaken = ({ asks = [], answers }: Way<Given>) => [...asks, ...answers, ...shared];
  return {
    answers: uniq(ways.flatMap(listTaken)),
    async tell(ask: Given) {
      for (const way of ways) {
        const isAsked = !way.asks || ask.parts.some((part) => isAmong(part, way.asks ?? []));
        const answer = isAsked && takesAll(ask.parts, listTaken(way)) ? await way.tell(ask) : undefined;
        if (answer) return answer;
      }
      return undefined;
    },
  };
}

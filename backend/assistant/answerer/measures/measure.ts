import type { Answer } from '../../types.ts';
import type { NameKind } from '../../tools/lookUpName.ts';
import type { Ask } from '../ask.ts';
import type { Part } from '../request.ts';

/** Something that can be asked about, with all that its answers can take into account. */
export interface Measure {
  /** What a sentence calls it. */
  noun: string;
  /** Questions without a household's names, so that anybody can ask them. */
  examples: string[];
  /** What points to it: "budget", "planned", or what is left. */
  marks: Part[];
  /** What it can be narrowed to by name. */
  names: NameKind[];
  /** Of these, what it is asked of where nothing else is said: an account has a balance. */
  own?: NameKind[];
  /** What else may be asked of it. */
  answers: Part[];
  /** "Can we afford a bike?" names what no household has. */
  takesAnything?: boolean;
  /** Gives nothing where it turns out not to be what was meant. */
  tell: (ask: Ask) => Promise<Answer | undefined>;
}

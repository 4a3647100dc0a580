import type { Entry } from '@common/rules/statements/reading';
import { isWhole } from '@common/rules/statements/splits';

const SHOWN_PER_SIDE = 3;

/** Collects a few rows of money in and of money out, each of another name, by which a person sees what will come in. */
export function createExamples() {
  const [ins, outs] = [new Map<string, Entry>(), new Map<string, Entry>()];
  return {
    add(entry: Entry) {
      const side = entry.cents > 0 ? ins : outs;
      const name = entry.merchant || entry.statement;
      if (side.size < SHOWN_PER_SIDE && entry.cents !== 0 && !isWhole(entry) && !side.has(name)) side.set(name, entry);
    },
    /** As they stand in the file. */
    list: () => [...ins.values(), ...outs.values()].sort((one, other) => one.line - other.line),
  };
}

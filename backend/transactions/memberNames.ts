import { findMeaning } from '../../common/rules/statements/bankWords.ts';
import type { Scope } from '../frame/context.ts';
import { listMembers } from '../household/members.ts';

/**
 * The words of a name, whose apostrophes join them: "Sam's Club" isn't Sam, and "O'Brien" is "OBRIEN" at many banks.
 */
const toWords = (text: string) =>
  text
    .toLowerCase()
    .replace(/['’]/g, '')
    .match(/\p{L}+/gu) ?? [];

const findMatch = (names: ReadonlySet<string>) => (word: string) =>
  names.has(word) || (word.length === 1 && [...names].some((name) => name.startsWith(word)));

/**
 * Gives the test whether somebody whom a bank names is a member of the household. "Mrs A Morgan" is Alex Morgan, but
 * "Alex Johnson" isn't.
 */
export async function createMemberTest(scope: Scope) {
  const members = (await listMembers(scope)).map(
    ({ name, displayName }) => new Set(toWords(`${name} ${displayName ?? ''}`)),
  );
  return (name: string) => {
    // What follows may be a reference.
    const words = toWords(name).filter((word) => findMeaning(word) !== 'filler');
    const named = words.slice(0, 2);
    return members.some((names) => named.some((word) => names.has(word)) && named.every(findMatch(names)));
  };
}

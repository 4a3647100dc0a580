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

/** Whether one word is the other, or short for it: "Alex" and "Alexander" */
const isShortFor = (one: string, other: string) => one.startsWith(other) || other.startsWith(one);

/**
 * Gives the test whether somebody whom a bank names is a member of the household. "Mrs A Morgan", "Alexander J Morgan"
 * and "Alex" are Alex Morgan, but "Alex Johnson", "Alexandra" and "Morgan" aren't.
 */
export async function createMemberTest(scope: Scope) {
  const members = (await listMembers(scope)).map(({ name, displayName }) => {
    const names = [name, displayName ?? ''].map((each) => toWords(each).filter((word) => word.length > 1));
    return { firstNames: names.map(([first]) => first), words: [...new Set(names.flat())] };
  });
  return (name: string) => {
    // What follows may be a reference.
    const [first, ...rest] = toWords(name).filter((word) => findMeaning(word) !== 'filler');
    if (!first) return false;
    const second = rest[0]?.length === 1 ? (rest[1] ?? rest[0]) : rest[0];
    if (!second) return members.some(({ firstNames }) => firstNames.includes(first));
    const isNamed = (words: readonly string[], same: string, other: string) =>
      words.includes(same) && words.some((word) => word !== same && isShortFor(word, other));
    return members.some(({ words }) => isNamed(words, first, second) || isNamed(words, second, first));
  };
}

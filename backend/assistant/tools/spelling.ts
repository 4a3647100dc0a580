/** How many slips of a finger lie between two words: a letter too many, too few or wrong, or two swapped. */
export function countSlips(typed: string, meant: string) {
  let beforeLast: number[] = [];
  let last = Array.from({ length: meant.length + 1 }, (_, index) => index);
  for (let row = 1; row <= typed.length; row += 1) {
    const current = [row];
    for (let column = 1; column <= meant.length; column += 1) {
      const isSame = typed[row - 1] === meant[column - 1];
      const isSwapped = typed[row - 1] === meant[column - 2] && typed[row - 2] === meant[column - 1];
      current[column] = Math.min(
        (last[column] ?? 0) + 1,
        (current[column - 1] ?? 0) + 1,
        (last[column - 1] ?? 0) + (isSame ? 0 : 1),
        isSwapped ? (beforeLast[column - 2] ?? 0) + 1 : Infinity,
      );
    }
    [beforeLast, last] = [last, current];
  }
  return last[meant.length] ?? 0;
}

const slipsAllowed = ({ length }: string) => (length < 10 ? 1 : 2);

/** Short words are one letter away from too many others: "data" isn't "date", but "moth" may be "month". */
const isSlip = (typed: string, meant: string) =>
  typed.length > 3 &&
  (typed.length > 4 || typed.length !== meant.length) &&
  countSlips(typed, meant) <= slipsAllowed(typed);

const sortLetters = (word: string) => [...word].sort().join('');

/** "Teh" and "hwo" are too short for anything but two letters in the wrong order. */
export const isSwap = (typed: string, meant: string) =>
  typed.length > 2 && countSlips(typed, meant) === 1 && sortLetters(typed) === sortLetters(meant);

/** "Spnd" and "mch" leave out the vowels. */
const isWithoutVowels = (typed: string, meant: string) =>
  typed.length > 1 && !/[aeiou]/.test(typed) && meant.replace(/(?!^)[aeiou]/g, '') === typed;

/** Whether someone who typed this probably meant that. People rarely miss a word's first letter. */
export const isProbably = (typed: string, meant: string) =>
  typed === meant ||
  (typed[0] === meant[0] &&
    (isWithoutVowels(typed, meant) ||
      (Math.abs(typed.length - meant.length) <= 2 && (isSlip(typed, meant) || isSwap(typed, meant)))));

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

/** Words of their own, however near they are to others: whoever writes "party" means no "part". */
const OTHER_WORDS = new Set(
  `act agent area arena atom ball band bark bear beast bell belt bench blank block boat booth boring brake branch
  bread brook brother brush bunch butter camp campus cancer cello chance chase chuck clarity coast cold concept
  county court crash diving ear east eastern empire expert farm father fear feast fight flood flour flower form
  found garbage goat grain grant grape grave guest hard hardest healing heart horse hunting independent king lady land layer
  leaf lease leaving letter litter lover loving maid mama marker match meat meditation metal mine mixed monkey
  mother mouth neat nest newer niece noon older packed paint painter painting palace party patrol peace petty pie
  pier pilot pipe plain planet plant plate playing poker poster precious pride prime print printer printing prize
  quiet quilt race racing radio realm relocation requirement ruin salmon sand saying scale score seat seed sending
  shame shape shark sharp sheet ship shipping shirt shock shoe short shot sick singing site slide sock solar solid
  space spare speed spell stack staff stage star staying stick stole stone stopped stopping storage storm string
  style suit tablet tale tall team tent thick thin tie tile tire tone tool town toy trail tree truck vague visa
  whale wheat white winner worse wound writer`.split(/\s+/),
);
const isOther = (typed: string) => OTHER_WORDS.has(typed) || OTHER_WORDS.has(typed.replace(/s$/, ''));

/** Whether someone who typed this probably meant that. People rarely miss a word's first letter. */
export const isProbably = (typed: string, meant: string) =>
  typed === meant ||
  (typed[0] === meant[0] &&
    !isOther(typed) &&
    (isWithoutVowels(typed, meant) ||
      (Math.abs(typed.length - meant.length) <= 2 && (isSlip(typed, meant) || isSwap(typed, meant)))));

import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { recognizeMerchant } from '../merchants/merchants.ts';

/** Words that tell no place from another. */
const FILLERS = new Set('the and of at inc llc ltd co corp company store stores shop'.split(' '));
const SAME = 0.6;
const DIFFERENT = 0.25;
/** A receipt's own words give way to a merchant's name only where there is hardly a doubt. */
const FITTING = 0.75;

function toWords(name: string) {
  const words = toNameKey(name)
    .normalize('NFD')
    .replace(/[\u0300-\u036f'’]/g, '')
    .split(/[^\p{L}\d]+/u)
    .filter((word) => /\p{L}/u.test(word));
  const telling = words.filter((word) => !FILLERS.has(word));
  return telling.length > 0 ? telling : words;
}

const toPairs = (text: string) => Array.from({ length: text.length - 1 }, (_, index) => text.slice(index, index + 2));

/** The share of letter pairs that two texts have in common, which bears a misread letter or a shortened word. */
function compareLetters(a: string, b: string) {
  const [ofA, ofB] = [toPairs(a), toPairs(b)];
  const total = ofA.length + ofB.length;
  const common = ofA.filter((pair) => {
    const index = ofB.indexOf(pair);
    if (index >= 0) ofB.splice(index, 1);
    return index >= 0;
  });
  return total > 0 ? (2 * common.length) / total : 0;
}

/** Whether two words are one, of which either may be shortened: "MKT" is "Market", but "hos" is no "Hollis". */
function isSameWord(a: string, b: string) {
  const [short, long] = a.length < b.length ? [a, b] : [b, a];
  let found = 0;
  for (const letter of long) if (letter === short[found]) found++;
  const [hasLetters, hasEnds] = [found === short.length, short[0] === long[0] && short.at(-1) === long.at(-1)];
  // Vowels go first.
  const isShortened = short.length > 4 || (short.length > 1 && !/.[aeiou]/.test(short));
  return short === long || (isShortened && hasLetters && hasEnds);
}

/**
 * How alike the names of two places are, from 0 to 1: "GREENLEAF MKT #102" is Greenleaf Market. One may say more than
 * the other, as long as they begin alike: Corner Market is neither Circuit Corner nor Corner Cafe.
 */
function compareNames(a: string, b: string) {
  const [wordsA, wordsB] = [toWords(a), toWords(b)];
  const [shorter, longer] = wordsA.length < wordsB.length ? [wordsA, wordsB] : [wordsB, wordsA];
  if (!shorter[0] || !longer[0]) return 0;
  const isContained = shorter.every((word) => longer.some((other) => isSameWord(word, other)));
  // Something shortened says too little to stand for several words.
  const isTelling =
    shorter.length === longer.length || shorter.some((word) => word.length > 4 || longer.includes(word));
  if (isContained && isTelling && isSameWord(shorter[0], longer[0])) return 1;
  return compareLetters(wordsA.join(''), wordsB.join(''));
}

export function judgeNames(name: string, others: string[]): 'same' | 'different' | 'unclear' {
  const likeness = Math.max(...others.map((other) => compareNames(name, other)));
  if (likeness >= SAME) return 'same';
  return likeness < DIFFERENT ? 'different' : 'unclear';
}

/** The household's own name for the place that a receipt names, or else the receipt's. */
export async function toHouseholdName(scope: Scope, name: string) {
  const known = await recognizeMerchant(scope, name);
  if (known && !known.deletedAt) return known.name;
  const merchants = await scope.db.selectFrom('merchant').select('name').where('deletedAt', 'is', null).execute();
  const fitting = merchants
    .map((merchant) => ({ ...merchant, likeness: compareNames(name, merchant.name) }))
    .filter(({ likeness }) => likeness >= FITTING)
    // Of several that hold the same words, the one with the fewest others.
    .sort((a, b) => b.likeness - a.likeness || compareLetters(b.name, name) - compareLetters(a.name, name));
  return fitting[0]?.name ?? name;
}

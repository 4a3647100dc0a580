import { isOfService, readName } from '../../common/rules/statements/bankTexts.ts';

const WORD = /\p{L}[\p{L}.'’&]*/gu;
const VOWEL = /[aeiouy]/i;
/** "U.S.", "AT&T" and "ATM", which are said letter by letter. */
const INITIALS = /^((\p{L}\.){2,}|\p{L}{1,2}&\p{L}{1,2}|ATM)$/u;
const SHORT = 4;

function toUsualCase(word: string) {
  // Nobody can say "CVS" as a word.
  if ((/^[a-z]+$/i.test(word) && !VOWEL.test(word)) || INITIALS.test(word)) return word;
  return word.slice(0, 1) + word.slice(1).toLowerCase();
}

const isAllCapitals = (name: string) => name === name.toUpperCase();

/** A name as people write it. Many banks only have capitals, which is also how some short names are written. */
const writeAsName = (name: string) =>
  isAllCapitals(name) && name.length > SHORT ? name.replace(WORD, toUsualCase) : name;

/** Whether a name has a code or a long number of a bank in it. People write short ones themselves: "Flat 1204", "Taxes 2024". */
const hasLongReference = (name: string) => /(?=\p{L}{0,5}\d)[\p{L}\d]{6}/u.test(name) && readName(name).hasReference;

/** What to call a merchant that a bank or another app names so, in a statement's line or a column of its own. */
export function toMerchantName(merchant: string, statement: string) {
  const isPassedOn = isOfService(merchant) && !readName(statement).isNobody;
  // Capitals and references come from a bank as well, whatever their column is called.
  const isOfBank =
    isPassedOn || !merchant || merchant === statement || isAllCapitals(merchant) || hasLongReference(merchant);
  const text = (!isPassedOn && merchant) || statement;
  return writeAsName((isOfBank && readName(text).name.replace(/\s+/g, ' ')) || text);
}

import { readAmounts } from './amounts.ts';

/** Lines at the top that name no shop. */
const NO_NAME = [
  /\d{3}[-. )]+\d{3}[-. ]\d{4}|\b(tel|phone|fax|ph)\b[.:]?/i,
  /https?:|www\b|\.com\b|@/i,
  /\b[A-Z]{2}\.? \d{5}\b/,
  /^\W*\d[\w-]* .*\b(st|street|ave|avenue|rd|road|blvd|boulevard|dr|drive|ln|lane|hwy|highway|pkwy|parkway|way|plaza|court|ct|sq|square)\b/i,
  /\b(receipt|invoice|welcome|order|table|server|cashier|register|store\s*(#|no|\d)|open|hours|guest|date|check|customer copy|merchant copy|duplicate|reprint|thank)\b/i,
  /^\W*((from|to|sent|subject|cc|fwd?|re):|(hi|hello|dear)\b.*,)/i,
];
/** The shop that wrote a forwarded mail. */
const SENDER = /^\W*from:["'\s]*([^"'<\s][^"'<]*)(?:["']["'\s]*)?<\S+@/i;
const GREETING =
  /^\W*(?:welcome to|thank(?:s| you) for (?:shopping|dining|eating|visiting|choosing|stopping)(?: with| at| by)?)\s+(?:us\b)?/i;
/** "#77", "Store 212", "No. 4" */
const BRANCH = /(?<![\s,-])[\s,-]*(?:#\s?\d+|\b(?:store|no\.?|nr\.?|unit)\s*#?\d+)\s*$/i;
const HEADER_LINES = 6;

/** "GREENLEAF MARKET" is "Greenleaf Market"; a name with small letters stays as the shop writes it. */
function toName(text: string) {
  const name = text
    .replace(BRANCH, '')
    .replace(/^[^\p{L}\d]+/u, '')
    .replace(/(?<![^\p{L}\d.!)'])[^\p{L}\d.!)']+$/u, '')
    .replace(/\s+/g, ' ');
  const [small, capital] = [/\p{Ll}/gu, /\p{Lu}/gu].map((letter) => name.match(letter)?.length ?? 0) as [
    number,
    number,
  ];
  if (small >= capital) return name;
  return name.toLowerCase().replace(/(?<![\p{L}\d'’])\p{L}/gu, (letter) => letter.toUpperCase());
}

const isName = (line: string) =>
  (line.match(/\p{L}/gu)?.length ?? 0) >= 3 &&
  (line.match(/[\p{L} &'’.-]/gu)?.length ?? 0) > line.length * 0.7 &&
  readAmounts(line).length === 0 &&
  !NO_NAME.some((pattern) => pattern.test(line));

/** The shop's name, which stands at the top, or in what it wishes its customers. */
export function findMerchant(lines: string[]) {
  const sender = lines.map((line) => SENDER.exec(line)?.[1]).find(Boolean);
  const greeted = lines.flatMap((line) => (GREETING.test(line) ? line.replace(GREETING, '') : []));
  const name = sender ?? lines.slice(0, HEADER_LINES).find(isName) ?? greeted.find(isName);
  return name && toName(name);
}

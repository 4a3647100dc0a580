import { maxBy } from 'es-toolkit';
import { readAmounts } from './amounts.ts';

/** Where the shop stands, and how to reach it. Its name is mostly right above. */
const ADDRESS = [
  /\d{3}[-. )]+\d{3}[-. ]\d{4}|\b(tel|phone|fax|ph)\b[.:]?/i,
  /\b[A-Z]{2}\.? ?\d{5}\b|,\s?[A-Z]{2}\.?$|[\p{L},] ?\d{5}(-\d{4})?$/u,
  /^\W*\d.*\b(st|street|ave|avenue|rd|road|blvd|boulevard|dr|drive|ln|lane|hwy|highway|pkwy|parkway|way|plaza|court|ct|sq|square)\b/i,
  /^\W*(no|lot|unit|suite|ste|p\.?o\.? box)\b\W*\w*\d/i,
];
/** Other lines at the top that name no shop. */
const NO_NAME = [
  /https?:|www\b|\.com\b|@/i,
  /\b(receipt|invoice|welcome|order|table|server|cashier|register|store\s*(#|no|\d)|open|hours|guests?|date|check|customer copy|merchant copy|duplicate|reprint|thanks?|dine.?in|member|arriving|reg\.?|slip|qty)\b/i,
  /^\W*((from|to|sent|subject|cc|fwd?|re):|(hi|hello|dear)\b.*,)/i,
];
/** What stands above columns or sums: "Work  Amount". */
const HEADING =
  /^\W*((and|of|the|my|total|credits?|charges?|payments?|balance|amounts?|parts?|labou?r|materials?|services?|items?|description|summary|details|folio|transactions?|tax|tips?|gratuity|suggest(ed|ions?))\b\W*)+$/i;
/** An invoice names who gets it like who wrote it, on the same line or on the next. */
const CUSTOMER =
  /^\W*((bill|billed|invoiced?|sold|ship|shipped|prepared|issued) (to|for)|customer|client|patient|guest|job site)\b\W*/i;
/** Between what stands side by side. */
const COLUMN = /\s{2,}/;
/** The shop that wrote a forwarded mail. */
const SENDER = /^\W*from:["'\s]*([^"'<\s][^"'<]*)(?:["']["'\s]*)?<\S+@/i;
const GREETING =
  /^\W*(?:welcome to|make checks payable to|(?:your )?order from|thank(?:s| you) for (?:shopping|dining|eating|visiting|choosing|stopping)(?: with| at| by)?)\s+(?:us\b)?/i;
/** "#77", "(81497-P)", "Store 212", "No. 4", "Check 8228", "1100375" */
const BRANCH =
  /(?<![\s,-])[\s,-]*(?:#\s?\d+|\((?=[^()\d]*\d)[^()]*\)|(?<=\s)(?:0\d{2,}|\d{5,})|\b(?:store|no\.?|nr\.?|unit|check|chk)\s*#?\d+)\s*$/i;
/** "www.goldenbun.com" */
const SITE = /(?<![a-z\d-])([a-z\d-]{4,})\s?\.\s?(?:com|net|org)\b/gi;
const HEADER_LINES = 10;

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

/** "12501 Grove, Lot 4", and a line that goes on below. */
const isPartOfAddress = (line: string) => line.endsWith(',') || /\d{3}/.test(line.slice(0, line.lastIndexOf(',') + 1));

const isAddress = (line: string) => ADDRESS.some((pattern) => pattern.test(line)) || isPartOfAddress(line);

function isName(line: string) {
  const name = line.replace(BRANCH, '');
  return (
    /\p{L}(.*\p{L}){3}|^\W*\p{Lu}{3}\W*$/u.test(name) &&
    (name.match(/[\p{L} &'’.-]/gu)?.length ?? 0) > name.length * 0.7 &&
    readAmounts(name).length === 0 &&
    !isAddress(name) &&
    !NO_NAME.some((pattern) => pattern.test(name))
  );
}

const toLetters = (text: string) => text.toLowerCase().replace(/[^\p{L}\d]/gu, '');

function leaveOutCustomer(lines: string[]) {
  let labels: number[] = [];
  return lines.map((line) => {
    const columns = line.split(COLUMN);
    const others = columns.filter((text, column) => !labels.includes(column) && !CUSTOMER.test(text));
    labels = columns.flatMap((text, column) => (CUSTOMER.test(text) && !text.replace(CUSTOMER, '') ? column : []));
    return others;
  });
}

/** The name at the top: the first one above the address, unless another is better attested. */
function findInHeader(lines: string[]) {
  const firstPrice = lines.findIndex((line) => readAmounts(line).some(({ mayBeTime }) => !mayBeTime));
  const header = lines.slice(0, Math.min(HEADER_LINES, firstPrice === -1 ? HEADER_LINES : firstPrice));
  const address = header.findIndex(isAddress);
  const names = leaveOutCustomer(header).flatMap((columns, index) =>
    (columns.some((text) => HEADING.test(text)) ? [] : columns.filter(isName)).map((line) => ({
      line,
      index,
      letters: toLetters(line.replace(BRANCH, '')),
    })),
  );
  const above = names.filter(({ index }) => index < address);
  const sites = lines.flatMap((line) => [...line.matchAll(SITE)].map(([, name]) => toLetters(name!)));
  return maxBy(above.length > 0 ? above : names, ({ index, letters }) => {
    const isSite = sites.some((site) => letters.includes(site) || (letters.length > 4 && site.includes(letters)));
    const isEchoed = letters.length > 4 && lines.some((line, at) => at !== index && toLetters(line).includes(letters));
    // The plain name below a logo says what could be read of that as well.
    const holdsOthers = names.some((other) => other.letters !== letters && letters.includes(other.letters));
    return 8 * Number(holdsOthers) + 4 * (Number(isSite) + Number(isEchoed)) - index;
  })?.line;
}

/** The shop's name, which stands at the top, or in what it wishes its customers. */
export function findMerchant(lines: string[]) {
  const sender = lines.map((line) => SENDER.exec(line)?.[1]).find(Boolean);
  const greeted = lines.flatMap((line) => (GREETING.test(line) ? line.replace(GREETING, '') : []));
  const name = sender ?? findInHeader(lines) ?? greeted.find(isName);
  return name && toName(name);
}

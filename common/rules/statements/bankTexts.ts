import { findMeaning, PHRASES, type Meaning } from './bankWords.ts';

/** What a bank's text is made of: words of the list, other words, and what stands between them. */
interface Piece {
  start: number;
  end: number;
  kind: Meaning | 'name' | 'short' | 'few' | 'number' | 'star' | 'sign' | 'gap';
}

const MONTH = 'jan|feb|mar|apr|may|jun|jul|aug|sept?|oct|nov|dec';
const PIECES = new RegExp(
  [
    // A gap: between lines or columns, before a place, or before what the payer wrote
    String.raw`(?<gap>\s*[\r\n]+\s*|\s{3,}|\s[,*]\s+|(?<!:)//|\sfor (?="))`,
    String.raw`(?<time>(?<![\p{L}\d])(?:\d\d?[ -]?(?:${MONTH})(?:[ -]?\d{2,4})?|(?:${MONTH})[ -]?\d\d(?:,? ?\d{4}|\d\d)?|\d\d?:\d\d(?::\d\d)?(?: ?[ap]m?)?)(?![\p{L}\d]))`,
    String.raw`#\s\d+`,
    String.raw`(?<star>\*+(?!\d{4}))`,
    String.raw`[[{][^\]}\s]*[\]}]|(?:${PHRASES.join('|')})(?![\p{L}&'])|\**(?:(?!//)[^\s*:])+(?::+(?!/))?|:+`,
  ].join('|'),
  'giu',
);
/** What joins a day, a time, an amount or a long number to a name. */
const JOINT =
  /(?<=\p{L}\d*)[-/,](?=\d\d[-./]\d\d(?!\d)|\d+\.\d\d(?!\d))|(?<=\p{L}{2})-(?=\d{4})|(?<=\d{4})-(?=\p{L}{2})|(?<=[\p{L}\d])-(?=\d\d:\d\d)/gu;
const EDGES = /^[^\p{L}\d]+|(?<=[\p{L}\d])[^\p{L}\d]+$/gu;
/** A day, or what hides a card's number. */
const REFERENCE = /^(x{3,}|\d\d?\/\d\d|\d\d[.-]\d\d|\d\d?([/.-])\d\d?\2(\d{4}|\d\d))$/i;

/** "O2", "Pier1" and "1-800-FLOWERS" are names; "S466223760601111", "V4Z8X9" and "T-1234" aren't. */
function isCode(word: string) {
  const bare = word.replace(/[^\p{L}\d]/gu, '');
  const digits = bare.replace(/\D/g, '').length;
  return (digits > 3 && !/^\d{1,4}\D{5,}$/.test(bare)) || (bare.match(/\d+|\D+/g)?.length ?? 0) > 3;
}

function toKind(text: string): Piece['kind'] {
  const word = text.replace(EDGES, '');
  if (!word) return 'sign';
  if (/^[[{]|[:#]$|#\s?[\p{L}\d]/u.test(text) || REFERENCE.test(word)) return 'reference';
  if (!/\d/.test(word)) return findMeaning(word) ?? 'name';
  if (/\p{L}/u.test(word)) return isCode(word) ? 'reference' : 'name';
  const { length } = word.replace(/\D/g, '');
  return length < 3 ? 'short' : length < 4 ? 'few' : length < 6 ? 'number' : 'reference';
}

const MAX_LENGTH = 500;

/** Takes a bank's text apart, word by word. */
const readPieces = (text: string): Piece[] =>
  [...text.replace(JOINT, ' ').matchAll(PIECES)].map(({ 0: found, index, groups = {} }) => ({
    start: index,
    end: index + found.length,
    kind: groups.gap ? 'gap' : groups.star ? 'star' : groups.time ? 'reference' : toKind(found),
  }));

/** Pieces that are the bank's even alone. Of others, it takes two. */
const STRONG = new Set<Piece['kind']>(['sure', 'reference', 'star']);
/** Pieces at which a name ends. */
const ENDING = new Set<Piece['kind']>(['reference', 'number', 'few', 'gap']);
/** Pieces that no name begins with. */
const CLOSING = new Set<Piece['kind']>(['sure', 'done', 'star', ...ENDING]);
/** Pieces that no name ends with before a reference. */
const LEADING = new Set<Piece['kind']>(['sure', 'label', 'toward', 'star', 'sign']);
/** Pieces that no name ends with where nothing follows it: "TESCO )))" */
const TRAILING = new Set<Piece['kind']>(['sure', 'sign']);

const isWord = (piece?: Piece) => piece?.kind === 'name' || piece?.kind === 'filler';
/** Whether a name begins with this number, as "365 Market" does. */
const isFirst = ({ kind }: Piece, next?: Piece) => (kind === 'short' || kind === 'few') && isWord(next);

/**
 * What leads to whoever was paid, wherever it stands: "NAME:", or a "to" after the bank's word and its number, as in
 * "ANZ PAYMENT 181846 TO MAPLE COURT".
 */
const findLead = (text: string, pieces: readonly Piece[]) =>
  pieces.findIndex(({ start, end }, index) => {
    const [word, number] = [pieces[index - 2]?.kind, pieces[index - 1]?.kind];
    const isLed = (word === 'sure' || word === 'done') && (number === 'reference' || number === 'number');
    const lead = text.slice(start, end).toLowerCase();
    return (lead === 'name:' || (isLed && lead === 'to')) && pieces.slice(index + 1).some(isWord);
  });

/** Finds where the name begins: after the last of the bank's words that can't begin one. Most count only beside another one. */
function findStart(text: string, pieces: readonly Piece[]) {
  const lead = findLead(text, pieces);
  if (lead >= 0) return lead + 1;
  let [start, count, wasDone] = [0, 0, false];
  for (const [index, piece] of pieces.entries()) {
    const { kind } = piece;
    if (kind === 'place') return undefined;
    if (kind === 'sign') continue;
    const next = pieces[index + 1];
    // "SQ *" and the like take payments for others.
    const isService = next?.kind === 'star' && piece.end - piece.start < 4;
    if ((isWord(piece) && !isService) || isFirst(piece, next)) return count > 1 ? start : 0;
    count += STRONG.has(kind) ? 2 : 1;
    if (CLOSING.has(kind) || (kind === 'toward' && wasDone)) start = index + 1;
    wasDone = kind === 'sure' || kind === 'done';
  }
  return undefined;
}

/** Whether an order's number begins here, which follows a star: "AMZN Mktp US*2K4AB1" */
function isOrder(text: string, pieces: readonly Piece[], index: number) {
  const next = pieces[index + 1];
  return (
    index > 0 && pieces[index]!.kind === 'star' && next !== undefined && /\d/.test(text.slice(next.start, next.end))
  );
}

/** Cuts out the first words, up to a gap or a reference, without what leads up to that. */
function cutWords(text: string, all: readonly Piece[]) {
  const first = all.findIndex(
    (piece, index) => !(ENDING.has(piece.kind) || piece.kind === 'sign') || isFirst(piece, all[index + 1]),
  );
  const pieces = first < 0 ? [] : all.slice(first);
  const end = pieces.findIndex(({ kind }, index) => (index > 0 && ENDING.has(kind)) || isOrder(text, pieces, index));
  const words = end < 0 ? pieces : pieces.slice(0, end);
  const idle = end < 0 ? TRAILING : LEADING;
  while (words.length > 1 && idle.has(words.at(-1)!.kind)) words.pop();
  return text.slice(words[0]?.start, words.at(-1)?.end ?? 0).replace(/(?<![\s,;/-])[\s,;/-]+$/, '');
}

/**
 * Reads who was paid from a bank's text: what is left without the bank's own words and references. Where nothing is, as for
 * "Check 1042" and "Transfer to Savings", the words stay.
 */
export function readName(statement: string) {
  const text = statement.slice(0, MAX_LENGTH).trim();
  const pieces = readPieces(text);
  const start = findStart(text, pieces);
  const named = start === undefined ? pieces.filter(({ kind }) => kind !== 'gap') : pieces.slice(start);
  const hasReference = pieces.some(
    ({ kind }, index) => kind === 'reference' || kind === 'number' || isOrder(text, pieces, index),
  );
  return { name: cutWords(text, named), isNobody: start === undefined, hasReference };
}

/** Whether a name is the whole one of a service such as "PayPal Europe S.a.r.l.", which passed on what was paid. */
export const isOfService = (name: string) =>
  /\s/.test(name.trim()) && findMeaning(name.trim().split(/\s/, 1)[0] ?? '') === 'service';

/** The words of a text without its references, and without the bank's own where only names are wanted. */
export function listWords(statement: string, { areNames = false } = {}) {
  const text = statement.slice(0, MAX_LENGTH);
  return readPieces(text).flatMap(({ start, end, kind }) => {
    const isWanted = areNames ? kind === 'name' || kind === 'matter' || kind === 'service' : kind !== 'reference';
    return isWanted ? (text.slice(start, end).match(/\p{L}{3,}|\p{Lo}+/gu) ?? []) : [];
  });
}

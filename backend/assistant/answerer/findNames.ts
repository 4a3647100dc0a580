import { remove } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { lookUpName, type Match, type NameKind } from '../tools/lookUpName.ts';
import { useTool } from '../tools/defineTool.ts';
import type { RunTool } from '../types.ts';
import { takeApart } from './takeApart.ts';

type Filter =
  | 'categories'
  | 'merchants'
  | 'tags'
  | 'accounts'
  | 'types'
  | 'members'
  | 'businesses'
  | 'goals'
  | 'securities'
  | 'kinds';

const FILTERS: Record<NameKind, Filter> = {
  category: 'categories',
  group: 'categories',
  merchant: 'merchants',
  tag: 'tags',
  account: 'accounts',
  accountType: 'types',
  member: 'members',
  business: 'businesses',
  goal: 'goals',
  security: 'securities',
  holdingKind: 'kinds',
};

/** How a sentence says it: "on Groceries at Bulk Barrel". */
const LEADS: Record<NameKind, string> = {
  category: 'on',
  group: 'on',
  merchant: 'at',
  tag: 'tagged',
  account: 'with',
  accountType: 'in',
  member: 'by',
  business: 'for',
  goal: 'for',
  security: 'in',
  holdingKind: 'in',
};

export interface Names {
  matches: Match[];
  /** The ids for the tools. */
  filters: Partial<Record<Filter, string[]>>;
  /** Markdown for a sentence, with a blank before it; empty without names. */
  phrase: string;
  /** Plain text. */
  title: string;
}

export interface AskedName {
  text: string;
  /** What it may stand for, whatever is asked of it. */
  kinds?: NameKind[];
  /** The word before it, such as "at" or "from". */
  lead?: string;
  /** What is left of a longer name, and so no part of a shop's. */
  isSplitOff?: boolean;
  /** With the name before it: both count, not only what they have in common. */
  isListed?: boolean;
  /** Who was paid, or bought something for. */
  isOtherSide?: boolean;
}

type FoundNames =
  | { found: Names }
  | { unknown: string }
  /** Each is known, but not what they ask for together. */
  | { isUnclear: true }
  /** What the name may mean, in words that name it as the member's next message. */
  | { ambiguous: string; choices: string[]; isPart?: boolean };

export const joinNames = (names: string[]) => new Intl.ListFormat('en-US').format(names);

export function describeNames(matches: Match[], leads: Partial<Record<NameKind, string>> = {}) {
  const byLead = Map.groupBy(matches, ({ kind }) => leads[kind] ?? LEADS[kind]);
  return [...byLead]
    .map(([lead, ofLead]) => ` ${lead} ${joinNames(ofLead.map(({ name }) => toMarkdown(name)))}`)
    .join('');
}

/** Whether a text names this and nothing else by its name. */
export function isPlainName(name: string, text: string, today: string) {
  const names = takeApart(text, today).filter(({ pieces }) => pieces[0]?.kind === 'name');
  return names.length === 1 && names[0]?.text === name;
}

const SPOKEN_KINDS: Partial<Record<NameKind, string>> = { accountType: 'account' };

/** A record's name so that it is found again: with its kind where others have the same, in quotes where it reads as words. */
export function toChoice({ kind, name }: Match, matches: Match[], today: string) {
  const isShared = matches.some((match) => match.name === name && match.kind !== kind);
  const quoted = isPlainName(name, name, today) ? name : `“${name}”`;
  return isShared ? `The ${SPOKEN_KINDS[kind] ?? kind} ${quoted}` : quoted;
}

/** "Sam's coffee" is what both say together. */
const OWNED = /^(\p{L}+)['’]s\s+(\S.*)$/u;

/** "Alex groceries", "coffee Sam", "the Reelhouse subscription" */
const splitOffWord = (text: string) => {
  const words = text.split(/\s+/);
  return [
    { word: words[0] ?? '', rest: words.slice(1).join(' ') },
    { word: words.at(-1) ?? '', rest: words.slice(0, -1).join(' ') },
  ].filter(({ rest }) => rest && !/^(?:and|&)\s|\s(?:and|&)$/i.test(rest));
};

/** "Coffee and groceries" may be one name, or two. */
const splitAtAnd = (text: string) => text.split(/(?<!\s)(?:\s+(?:and|&))+\s+/i);

/** The ids for the tools. */
function toNameFilters(matches: Match[]) {
  const filters: Names['filters'] = {};
  for (const { kind, id } of matches) (filters[FILTERS[kind]] ??= []).push(id);
  return filters;
}

export const toNames = (matches: Match[]): Names => ({
  matches,
  filters: toNameFilters(matches),
  phrase: describeNames(matches),
  title: joinNames(matches.map(({ name }) => name)),
});

/** Looks up each of these names, and tells of the first that fits nothing, or too much. */
export async function findNames(
  asked: AskedName[],
  { names: kinds, isInOrder }: { names: NameKind[]; isInOrder?: boolean },
  runTool: RunTool,
  today: string,
): Promise<FoundNames> {
  const matches: Match[] = [];
  const lookUp = async (name: string, lead?: string) => {
    // "With cash" is from the accounts of that type, while "the house" is also what was spent on it.
    const allowed: NameKind[] =
      (lead === 'with' || /^cash$/i.test(name)) && kinds.includes('account')
        ? ['accountType', 'account', 'member']
        : kinds;
    const find = async (among: NameKind[]) => (await useTool(runTool, lookUpName, { name, kinds: among })).data.matches;
    const fitting = await find(allowed);
    const found = fitting.length > 0 || allowed === kinds ? fitting : await find(kinds);
    // "The studio" is the business as well as its account, and whatever the business has is there.
    const business = found.filter(({ kind }) => kind === 'business');
    if (business.length === 1 && found.every(({ kind }) => kind === 'business' || kind === 'account')) return business;
    const first = isInOrder && kinds.find((kind) => found.some((match) => match.kind === kind));
    return first ? found.filter(({ kind }) => kind === first) : found;
  };
  async function splitOffName(text: string) {
    for (const split of splitOffWord(text)) {
      const [match, ...others] = await lookUp(split.word);
      if (match && !match.isPart && others.length === 0) return split;
    }
    return undefined;
  }
  const queue = [...asked];
  for (const { text, lead, isListed, isOtherSide, isSplitOff } of queue) {
    const whole = await lookUp(text, lead);
    const [, owner, thing] = (whole.length === 0 && OWNED.exec(text)) || [];
    if (owner && thing) {
      queue.push({ text: owner, isListed }, { text: thing });
      continue;
    }
    const owned = whole.length === 0 ? await splitOffName(text) : undefined;
    if (owned) {
      queue.push({ text: owned.word, isListed }, { text: owned.rest, isSplitOff: true });
      continue;
    }
    const parts = whole.length > 0 ? [text] : splitAtAnd(text);
    const found: Match[] = [];
    for (const part of parts) {
      const fitting = whole.length > 0 ? whole : parts.length > 1 ? await lookUp(part) : [];
      const [match] = fitting;
      if (!match || (match.isPart && isSplitOff)) return { unknown: part };
      // "Pizza" is the one shop with that word in its name, which the answer tells in full.
      // "On all cards" is on each of them.
      const areAll = /s$/i.test(part) && fitting.every(({ kind }) => kind === 'account');
      if (!areAll && (fitting.length > 1 || (match.isPart && !match.isOnly))) {
        const choices = fitting.map((each) => toChoice(each, fitting, today));
        return { ambiguous: part, choices, isPart: match.isPart };
      }
      found.push(...(areAll ? fitting : [match]));
    }
    // "Cash in the bank" says the same twice, and "kids daycare" is a part of what the kids cost.
    const isWithin = (inner: Match, outer: Match) => inner.id === outer.id || inner.groupId === outer.id;
    if (found.every((outer) => matches.some((inner) => isWithin(inner, outer)))) continue;
    remove(matches, (outer) => !isListed && found.some((inner) => isWithin(inner, outer)));
    // What was bought for Sam isn't what Sam spent.
    if (isOtherSide && found.some(({ kind }) => kind === 'member')) return { isUnclear: true };
    // What a shop and a category have in common isn't what "and" asks for.
    const isAlike = new Set(found.map(({ kind }) => FILTERS[kind])).size <= 1;
    const hasSameKind = matches.some((match) => found.some(({ kind }) => FILTERS[kind] === FILTERS[match.kind]));
    // Of the same kind, two names count together only where "and" says so; of different kinds, "and" asks for two sums.
    // "Groceries: Sam or Alex?" is about what each of them spent on it.
    const isOfSomebody = !hasSameKind && found.every(({ kind }) => kind === 'member');
    const isApart = matches.length > 0 && !isOfSomebody && hasSameKind !== Boolean(isListed);
    if (!isAlike || isApart) return { isUnclear: true };
    matches.push(...found);
  }
  return { found: toNames(matches) };
}

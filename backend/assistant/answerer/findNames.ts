import { remove, uniqBy, without } from 'es-toolkit';
import { DEBT_TYPES } from '../../../common/rules/accountTypes.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import { lookUpName, type Match, type NameKind } from '../tools/lookUpName.ts';
import { useTool } from '../tools/defineTool.ts';
import type { RunTool } from '../types.ts';
import { takeApart } from './takeApart.ts';

/** For each kind of thing the filter of the tools, and how a sentence says it: "on Groceries at Bulk Barrel". */
const KINDS = {
  category: ['categories', 'on'],
  group: ['categories', 'on'],
  merchant: ['merchants', 'at'],
  tag: ['tags', 'tagged'],
  account: ['accounts', 'with'],
  accountType: ['types', 'in'],
  member: ['members', 'by'],
  business: ['businesses', 'for'],
  goal: ['goals', 'for'],
  security: ['securities', 'in'],
  holdingKind: ['kinds', 'in'],
  note: ['search', 'with'],
} as const satisfies Record<NameKind, [filter: string, lead: string]>;
const filterOf = ({ kind }: Match) => KINDS[kind][0];

/** The ids for the tools. */
export function toFilters(matches: Match[]) {
  const filters: Partial<Record<(typeof KINDS)[NameKind][0], string[]>> = {};
  for (const match of matches) (filters[filterOf(match)] ??= []).push(match.id);
  return filters;
}

export interface AskedName {
  text: string;
  /** What it may stand for, whatever is asked of it. */
  kinds?: NameKind[];
  /** The word before it, such as "at" or "from". */
  lead?: string;
  /** With the name before it: both count, not only what they have in common. */
  isListed?: boolean;
  /** "A coffee" */
  isOne?: boolean;
  /** Who was paid, or bought something for. */
  isOtherSide?: boolean;
}

/** What a name may mean, in words that name it as the member's next message. */
export interface Doubt {
  ambiguous: string;
  choices: string[];
}

export const joinNames = (names: string[]) => new Intl.ListFormat('en-US').format(names);

export function describeNames(matches: Match[], leads: Partial<Record<NameKind, string>> = {}) {
  const byLead = Map.groupBy(matches, ({ kind }) => leads[kind] ?? KINDS[kind][1]);
  return [...byLead]
    .map(([lead, ofLead]) => ` ${lead} ${joinNames(ofLead.map(({ name }) => toMarkdown(name)))}`)
    .join('');
}

/** Whether a text names this and nothing else by its name. */
export function isPlainName(name: string, text: string, today: string) {
  const names = takeApart(text, today).filter(({ pieces }) => pieces[0]?.kind === 'name');
  return names.length === 1 && names[0]?.text === name;
}

/** Where money is, or whose it is. */
const PLACES: NameKind[] = ['accountType', 'account', 'member'];

/** Whether it is one of these, or in a group that is. */
const isWithin = ({ id, groupId }: Match, others: Match[]) =>
  others.some((each) => each.id === id || each.id === groupId);

/** What these names stand for; nothing where one is unknown, or where they ask for nothing together. */
export async function findNames(
  asked: AskedName[],
  { names: kinds }: { names: NameKind[] },
  runTool: RunTool,
): Promise<{ found?: Match[]; doubt?: Doubt }> {
  const matches: Match[] = [];
  // "With cash" is from the accounts of that type, and "interest on savings" of the things that one may get there.
  async function lookUp(name: string, lead = '') {
    const hasPlaces = kinds.includes('account');
    // "The student loans" are paid like bills, and yet they are accounts.
    const { matches: meant } = (await useTool(runTool, lookUpName, { name })).data;
    const isLoan = meant.length > 0 && meant.every(({ kind, type }) => PLACES.includes(kind) && type === 'loan');
    const isPlace = hasPlaces && (lead === 'with' || /^cash$/i.test(name) || isLoan);
    const mayBePlace = hasPlaces && matches.length > 0;
    const orders = isPlace ? [PLACES, kinds] : mayBePlace ? [kinds, PLACES] : [kinds];
    const tries = [];
    for (const among of orders) tries.push((await useTool(runTool, lookUpName, { name, kinds: among })).data.matches);
    const isSure = (found: Match[]) => found.some(({ isPart }) => !isPart);
    const found = tries.find(isSure) ?? tries.find(({ length }) => length > 0) ?? [];
    const first = [...kinds, ...PLACES].find((kind) => found.some((match) => match.kind === kind));
    return found.filter(({ kind }) => kind === first);
  }
  for (const { text, lead, isListed, isOtherSide } of asked) {
    const found = await lookUp(text, lead);
    const [match] = found;
    if (!match) return {};
    // What is paid to a bank, or spent at it, is in no account there, unless it pays a card or a loan.
    const isReceiver = ['pay', 'paid'].includes(lead ?? '') && !DEBT_TYPES.includes(match.type ?? '');
    if (match.isBank && (isReceiver || (lead === 'at' && kinds.includes('merchant')))) return {};
    // "On the cards" is on each of them, and "supplies" are those for the office, too. The answer names them all.
    if (found.some(({ isPart }) => isPart))
      return { doubt: { ambiguous: text, choices: found.map(({ name }) => name) } };
    // What a shop paid Sam is all that came from it, while what was bought for Sam isn't what Sam spent.
    if (isOtherSide && match.kind === 'member') {
      if (['pay', 'paid'].includes(lead ?? '') && matches.some(({ kind }) => kind === 'merchant')) continue;
      return {};
    }
    const before = remove(matches, (other) => filterOf(other) === filterOf(match));
    // "Coffee and restaurants" are both, as far as one isn't a part of the other. Of "petrol for the car" only that is meant
    // which is of either. "With the card" and "with Beacon Mobile" say how and where.
    const isCounted = isListed || (lead === 'with' && filterOf(match) === 'categories');
    // "The car including repairs" means those of the car, and not of the house.
    const known = isListed ? found.filter((each) => isWithin(each, before)) : [];
    const all = uniqBy([...before, ...(known.length > 0 ? known : found)], ({ id }) => id);
    const joint = all.filter((each) =>
      isCounted ? !isWithin(each, without(all, each)) : isWithin(each, before) && isWithin(each, found),
    );
    // What is paid, and what pays for it: "enough in savings to pay off the car"
    const isPaid = asked.some((name) => ['pay', 'off', 'cover'].includes(name.lead ?? ''));
    // Of different kinds, "and" asks for two sums.
    const isApart = before.length > 0 ? joint.length === 0 : matches.length > 0 && isCounted;
    const isOfAccounts =
      isCounted && [...matches, ...all].every(({ kind }) => kind === 'account' || kind === 'accountType');
    if (isApart && !isPaid && !isOfAccounts) return {};
    matches.push(...(joint.length > 0 ? joint : all));
  }
  return { found: matches };
}

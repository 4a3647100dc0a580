import { isUndefined, omitBy } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { listBalances } from '../tools/accounts.ts';
import { useTool } from '../tools/defineTool.ts';
import type { Match, NameKind } from '../tools/lookUpName.ts';
import { ANYONE, type FilterArguments } from '../tools/transactionFilters.ts';
import type { RunTool } from '../types.ts';
import { isOfMember } from './continueRequest.ts';
import { findNames, joinNames, toFilters, type Doubt } from './findNames.ts';
import type { Period } from './periods.ts';
import { listDays, listParts, type Part, type Request } from './request.ts';

/** A request whose names have been found. */
export interface Ask extends Omit<Request, 'of' | 'except' | 'than' | 'whole'> {
  /** What it is narrowed to by name. */
  matches: Match[];
  /** What is left out. */
  excepted: Match[];
  /** The words before those names: what goes "to" an account is moved. */
  leads: string[];
  /** All that narrows it, for the tools. */
  filters: ReturnType<typeof toFilters> & Omit<FilterArguments, 'startDate' | 'endDate'>;
  /** The part of it that isn't a name, for a sentence: " apart from Mortgage on weekends". */
  without: string;
  than: { matches: Match[]; periods: Period[] };
  /** All that it has to answer. */
  parts: Part[];
  today: string;
  runTool: RunTool;
}

/** Who pays, and with what. */
const PAYERS: NameKind[] = ['member', 'business', 'account', 'accountType'];

/** "Weekends", "Fridays" */
export const describeDays = (days: string) => days.replace(/^(?!week)./, (letter) => letter.toUpperCase());

/** All that narrows a request, put together from what a measure knows by its names. */
export async function findAsk(
  measure: { names: NameKind[]; takesAnything?: Part[] },
  request: Request,
  { runTool, today }: Pick<Ask, 'runTool' | 'today'>,
): Promise<{ ask?: Ask; doubt?: Doubt }> {
  const parts = listParts(request, today);
  const takesAnything = parts.some((part) => measure.takesAnything?.includes(part));
  const lists = { of: request.of, except: request.except, than: request.than.of };
  const matches: Record<keyof typeof lists, Match[]> = { of: [], except: [], than: [] };
  for (const key of Object.keys(lists) as (keyof typeof lists)[]) {
    const { found, doubt } = await findNames(lists[key], measure, runTool);
    // Notes can be searched, and not left out.
    if (found && !(key === 'except' && found.some(({ kind }) => kind === 'note'))) matches[key] = found;
    // Nothing is free for one member alone.
    else if (!takesAnything || lists[key].some(isOfMember)) return { doubt };
    else {
      // A couch needn't be known, while the savings that are to pay for it are.
      const payers = lists[key].filter(({ lead }) => lead === 'in');
      matches[key] = (await findNames(payers, measure, runTool)).found ?? [];
    }
  }
  const { only, limits } = request;
  const [days] = listDays(request);
  const { of, except: excepted, than } = matches;
  const named = toFilters(of);
  // "The 401(k) and Sam's IRA" are both, and none of them is looked for in the other.
  if (named.types && named.accounts && request.of.some(({ isListed }) => isListed)) {
    const { accounts } = (await useTool(runTool, listBalances, { types: named.types })).data;
    named.accounts.push(...accounts.map(({ id }) => id));
    delete named.types;
  }
  // What recurs is no purchase, unless it was asked for by name.
  const isUnbilled = only.includes('unbilled') || (request.isBought && of.every(({ kind }) => PAYERS.includes(kind)));
  const leftOut = [...excepted.map(({ name }) => toMarkdown(name)), ...(isUnbilled ? ['bills'] : [])];
  const needsReview = only.includes('unreviewed') || undefined;
  const reviewer = only.includes('unassigned') ? ANYONE : named.members?.[0];
  const ask: Ask = {
    ...request,
    runTool,
    today,
    parts,
    matches: of,
    excepted,
    leads: request.of.flatMap(({ lead }) => lead ?? []),
    // A tool refuses what it has no filter for.
    filters: omitBy(
      {
        ...named,
        except: excepted.length > 0 ? excepted.map(({ id }) => id) : undefined,
        days,
        minAmount: limits?.min,
        maxAmount: limits?.max,
        isFlexible: only.includes('flexible') || undefined,
        isRecurring: isUnbilled ? false : undefined,
        isRepeated: only.includes('repeated') || undefined,
        isNew: only.includes('new') || undefined,
        isPending: only.includes('pending') || undefined,
        // "Review by Sam" is asked of Sam, whoever has paid.
        ...(needsReview && { needsReview, reviewer, members: undefined }),
      },
      isUndefined,
    ),
    without: [
      leftOut.length > 0 && ` apart from ${joinNames(leftOut)}`,
      only.includes('new') && ' at a place that is new to you',
      only.includes('repeated') && ' charged twice within 3 days',
      only.includes('flexible') && ' in flexible categories',
      days && ` on ${describeDays(days)}`,
      needsReview && ` waiting for a review${reviewer === ANYONE ? ' that anyone can do' : ''}`,
    ]
      .filter(Boolean)
      .join(''),
    than: { matches: than, periods: request.than.periods },
  };
  return { ask };
}

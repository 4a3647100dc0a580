import { countBy, memoize, sum, sumBy } from 'es-toolkit';
import type { Category } from '../categories/categories.ts';
import type { Ledger } from './ledger.ts';
import { shareOut } from './shares.ts';

/** What comes to a budget from another, month by month. */
export interface Share {
  /** Where its plan changes. */
  months: string[];
  plannedIn: (month: string) => number;
  /** What is to be planned besides, once the month's deleted spending comes back. */
  goneIn: (month: string) => number;
  carriedInto: (month: string) => number;
}

/** By the category that goes: the one that takes its place. */
export type Successors = ReadonlyMap<string, string>;

/**
 * Hands on the money of each budget some of whose categories have another one now. Where it was the money of several, each takes
 * a share along: by its own plan, or if none had one, by what it usually takes. What is set apart for a category or a group in a
 * flexible budget goes the same way.
 */
export function handOver(
  before: Ledger,
  after: Ledger,
  successors: Successors,
  usualOf: (category: Category) => number,
) {
  const shares = new Map<string, Share[]>();
  /** The budgets whose money was shared out, some of it perhaps to themselves. */
  const sources = new Set<string>();
  const give = (key: string, share: Share) => shares.set(key, [...(shares.get(key) ?? []), share]);

  function placeNow({ id, type }: Category, isPayer: boolean) {
    const heir = after.categories.get(successors.get(id) ?? id);
    if (heir?.type !== type) return undefined;
    if (isPayer) return after.payerOf.get(heir.id);
    const key = after.budgetOf.get(heir.id);
    return key && !after.payers.has(key) ? key : undefined;
  }

  for (const [key, { members }] of before.budgets) {
    const isPayer = before.payers.has(key);
    const stays = after.budgets.has(key) && after.payers.has(key) === isPayer;
    // What is no longer in the budget leaves its share of a common one behind.
    const takers = Map.groupBy(members, (member) => placeNow(member, isPayer) ?? (stays ? key : ''));
    takers.delete('');
    const [takerKeys, parts] = [[...takers.keys()], [...takers.values()]];
    if (takerKeys.every((taker) => taker === key)) continue;

    sources.add(key);
    const sizes = countBy(members, ({ groupId }) => groupId);
    /** What each would have by now if they had never shared a budget. */
    const ownOf = (read: (key: string, month: string) => number, month: string) =>
      parts.map((part) =>
        Math.round(
          sumBy(part, ({ id, groupId }) =>
            key !== groupId && before.budgets.has(groupId)
              ? read(groupId, month) / (sizes[groupId] ?? 1)
              : read(id, month),
          ),
        ),
      );
    const rollsOver = before.rollovers.get(key)?.some(({ endMonth }) => !endMonth);
    const splitIn = memoize((month: string) => {
      const [planned, carried] = [before.plannedIn(key, month), before.carriedInto(key, month)];
      const gone = before.goneIn(key, month);
      const own = {
        planned: ownOf(before.plannedIn, month),
        carried: ownOf(before.carriedInto, month),
        gone: ownOf(before.goneIn, month),
      };
      // A budget that begins anew each month has nothing left of the funds that it took over. They have gone on beside it.
      const outlasts = month === before.month && !rollsOver && carried === 0;
      if (parts.length === 1) {
        return { planned: [planned], carried: outlasts ? own.carried : [carried], gone: [gone] };
      }
      if (sum(own.planned) + sum(own.carried) === planned + carried) return own;
      const weights = sum(own.planned) > 0 ? own.planned : parts.map((part) => sumBy(part, usualOf));
      return {
        planned: shareOut(planned, weights),
        carried: outlasts
          ? own.carried.map((cents, index) => (takerKeys[index] === key ? 0 : cents))
          : shareOut(carried, sum(own.carried) > 0 ? own.carried : weights),
        gone: shareOut(gone, sum(own.gone) > 0 ? own.gone : weights),
      };
    });
    const months = before.changesOf([key, ...members.flatMap(({ id, groupId }) => [id, groupId])]);
    for (const [index, taker] of takerKeys.entries()) {
      give(taker, {
        months,
        plannedIn: (month) => splitIn(month).planned[index] ?? 0,
        carriedInto: (month) => splitIn(month).carried[index] ?? 0,
        goneIn: (month) => splitIn(month).gone[index] ?? 0,
      });
    }
  }
  return { shares, sources };
}

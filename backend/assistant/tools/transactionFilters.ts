import { difference } from 'es-toolkit';
import { listCategories } from '../../categories/categories.ts';
import type { Scope } from '../../frame/context.ts';
import type { MatchFilters } from '../../transactions/filters.ts';
import { day, listOf, oneOf } from './defineTool.ts';

/** The id that stands for money that belongs to the whole household. */
export const SHARED = 'shared';

/** What narrows transactions down. Every tool that reads them takes these. */
export const filterParameters = {
  startDate: day('The first day; absent for all time'),
  endDate: day('The last day; absent for all time'),
  categories: listOf('Ids of categories or of whole groups of categories'),
  merchants: listOf('Ids of merchants'),
  tags: listOf('Ids of tags'),
  accounts: listOf('Ids of accounts'),
  members: listOf(`Ids of household members, or "${SHARED}" for what belongs to all of them`),
  businesses: listOf('Ids of businesses'),
  exceptCategories: listOf('Ids of categories, or of whole groups, to leave out'),
  exceptMerchants: listOf('Ids of merchants to leave out'),
  days: oneOf('Only Saturdays and Sundays, or only the other days', ['weekends', 'weekdays']),
};

interface FilterArguments {
  startDate?: string;
  endDate?: string;
  categories?: string[];
  merchants?: string[];
  tags?: string[];
  accounts?: string[];
  members?: string[];
  businesses?: string[];
  exceptCategories?: string[];
  exceptMerchants?: string[];
  days?: 'weekends' | 'weekdays';
}

/** A group of categories stands for its categories. One without any stays an id that nothing matches. */
export async function toCategoryIds(scope: Scope, ids: string[]) {
  const categories = await listCategories(scope);
  return ids.flatMap((id) => {
    const members = categories.filter(({ groupId }) => groupId === id);
    return members.length > 0 ? members.map((category) => category.id) : id;
  });
}

/** The categories to look at; absent for all. */
async function chooseCategories(scope: Scope, wanted: string[] = [], unwanted: string[] = []) {
  if (unwanted.length === 0) return wanted.length > 0 ? toCategoryIds(scope, wanted) : undefined;
  const all = wanted.length > 0 ? wanted : (await listCategories(scope)).map(({ id }) => id);
  const left = difference(await toCategoryIds(scope, all), await toCategoryIds(scope, unwanted));
  // No ids at all would stand for every category.
  return left.length > 0 ? left : ['none'];
}

export const toOwnershipSet = (members: string[]) => ({
  userIds: members.filter((id) => id !== SHARED),
  includeJointlyOwned: members.includes(SHARED),
});

export async function toFilters(scope: Scope, args: FilterArguments): Promise<MatchFilters> {
  const { startDate, endDate, categories, merchants, tags, accounts, members, businesses, days } = args;
  return {
    startDate,
    endDate,
    merchants,
    exceptMerchants: args.exceptMerchants,
    tags,
    accounts,
    categories: await chooseCategories(scope, categories, args.exceptCategories),
    ownershipSet: members && toOwnershipSet(members),
    isOnWeekend: days && days === 'weekends',
    businessEntitySet: businesses?.length ? { businessEntityIds: businesses } : undefined,
  };
}

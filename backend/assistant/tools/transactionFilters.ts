import { listCategories } from '../../categories/categories.ts';
import type { Scope } from '../../frame/context.ts';
import type { TransactionFilterInput } from '../../generated/resolvers.ts';
import { day, listOf } from './defineTool.ts';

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
}

/** A group of categories stands for its categories. One without any stays an id that nothing matches. */
export async function toCategoryIds(scope: Scope, ids: string[]) {
  const categories = await listCategories(scope);
  return ids.flatMap((id) => {
    const members = categories.filter(({ groupId }) => groupId === id);
    return members.length > 0 ? members.map((category) => category.id) : id;
  });
}

export const toOwnershipSet = (members: string[]) => ({
  userIds: members.filter((id) => id !== SHARED),
  includeJointlyOwned: members.includes(SHARED),
});

export async function toFilters(scope: Scope, args: FilterArguments): Promise<TransactionFilterInput> {
  const { startDate, endDate, categories, merchants, tags, accounts, members, businesses } = args;
  return {
    startDate,
    endDate,
    merchants,
    tags,
    accounts,
    categories: categories?.length ? await toCategoryIds(scope, categories) : undefined,
    ownershipSet: members && toOwnershipSet(members),
    businessEntitySet: businesses?.length ? { businessEntityIds: businesses } : undefined,
  };
}

import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type { Row } from '../frame/tables.ts';
import type { QueryCategoriesArgs, QueryCategoryArgs, QueryCategoryGroupArgs } from '../generated/resolvers.ts';
import {
  listCategories,
  listCategoryGroups,
  loadCategoriesOfGroup,
  loadCategory,
  loadCategoryGroup,
} from './categories.ts';
import { DEFAULT_GROUPS, PROTECTED_CATEGORIES, type DefaultGroup } from './defaults.ts';

type Category = Row<'category'>;

const DEFAULT_NAMES = new Map<string | null, string>(
  DEFAULT_GROUPS.flatMap(({ categories }: DefaultGroup) => categories.map(([key, name]) => [key, name] as const)),
);

const asAsked = (categories: Category[], { includeDisabledSystemCategories }: QueryCategoriesArgs) =>
  categories.filter(({ isDisabled }) => !isDisabled || includeDisabledSystemCategories);

/** Rollovers belong to budgets, which a household can't make yet. */
const rolloverPeriod = () => null;

export const resolvers = {
  Query: {
    categories: async (_: unknown, args: QueryCategoriesArgs, context: Context) =>
      asAsked(await listCategories(context), args),
    category: (_: unknown, { id }: QueryCategoryArgs, context: Context) => loadCategory(context, id),
    categoryGroups: (_: unknown, _args: unknown, context: Context) => listCategoryGroups(context),
    categoryGroup: (_: unknown, { id }: QueryCategoryGroupArgs, context: Context) => loadCategoryGroup(context, id),
  },

  Category: {
    group: ({ groupId }: Category, _: unknown, context: Context) => loadCategoryGroup(context, groupId),
    isSystemCategory: ({ systemCategory }: Category) => systemCategory !== null,
    isProtected: ({ systemCategory }: Category) => PROTECTED_CATEGORIES.has(systemCategory),
    systemCategoryDisplayName: ({ systemCategory }: Category) => DEFAULT_NAMES.get(systemCategory) ?? null,
    rolloverPeriod,
  },

  CategoryGroup: {
    categories: async ({ id }: Row<'categoryGroup'>, args: QueryCategoriesArgs, context: Context) =>
      asAsked(await loadCategoriesOfGroup(context, id), args),
    rolloverPeriod,
  },
} satisfies Resolvers;

/*
 * Answers the GraphQL queries on categories and their groups, the mutation that moves a group, and
 * the fields of both types that a loaded row does not hold in the form asked for. The resolvers
 * take ids from their arguments or their parent and hand them, with the context, to the loaders.
 * Lists of categories pass through one filter for disabled ones, whether asked for at the root or
 * within a group.
 */
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type {
  MutationUpdateCategoryGroupOrderArgs,
  QueryCategoriesArgs,
  QueryCategoryArgs,
  QueryCategoryDeletionInfoArgs,
  QueryCategoryGroupArgs,
} from '../generated/resolvers.ts';
import {
  listCategories,
  listCategoryGroups,
  loadCategoriesOfGroup,
  loadCategory,
  loadCategoryGroup,
  type Category,
  type CategoryGroup,
} from './categories.ts';
import { DEFAULT_NAMES, PROTECTED_CATEGORIES } from './defaults.ts';
import { readDeletionInfo } from './deletion.ts';
import { moveCategoryGroup } from './groups.ts';

/**
 * The flag lets through any disabled category, whether or not it has a systemCategory. Null or
 * left out, it counts as false.
 */
const asAsked = (categories: Category[], { includeDisabledSystemCategories }: QueryCategoriesArgs) =>
  categories.filter(({ isDisabled }) => !isDisabled || includeDisabledSystemCategories);

export const resolvers = {
  Query: {
    categories: async (_: unknown, args: QueryCategoriesArgs, context: Context) =>
      asAsked(await listCategories(context), args),
    category: (_: unknown, { id }: QueryCategoryArgs, context: Context) => loadCategory(context, id),
    categoryDeletionInfo: (_: unknown, { id }: QueryCategoryDeletionInfoArgs, context: Context) =>
      readDeletionInfo(context, id),
    categoryGroups: (_: unknown, _args: unknown, context: Context) => listCategoryGroups(context),
    categoryGroup: (_: unknown, { id }: QueryCategoryGroupArgs, context: Context) => loadCategoryGroup(context, id),
  },

  Mutation: {
    updateCategoryGroupOrder: async (
      _: unknown,
      { id, order }: MutationUpdateCategoryGroupOrderArgs,
      context: Context,
    ) => ({ categoryGroups: await moveCategoryGroup(context, id, order) }),
  },

  Category: {
    group: ({ groupId }: Category, _: unknown, context: Context) => loadCategoryGroup(context, groupId),
    isSystemCategory: ({ systemCategory }: Category) => systemCategory !== null,
    isProtected: ({ systemCategory }: Category) => PROTECTED_CATEGORIES.has(systemCategory),
    // A key that the map lacks gives undefined, which is turned into null.
    systemCategoryDisplayName: ({ systemCategory }: Category) => DEFAULT_NAMES.get(systemCategory) ?? null,
    // Loaded categories carry the worked-out value, in which the group's setting wins while the
    // group is budgeted as a whole.
    budgetVariability: ({ variability }: Category) => variability,
  },

  CategoryGroup: {
    categories: async ({ id }: CategoryGroup, args: QueryCategoriesArgs, context: Context) =>
      asAsked(await loadCategoriesOfGroup(context, id), args),
  },
} satisfies Resolvers;

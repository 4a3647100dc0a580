/*
 * Gathers the GraphQL documents that read categories: three generated ones under new names, and
 * one query written here.
 */
import { gql } from '@/lib/graphQl/gql';

export {
  CategoryFieldsFragmentDoc as CATEGORY_FIELDS_FRAGMENT,
  Mobile_GetCategoriesDocument as CATEGORIES_QUERY,
  Mobile_GetCategoryGroupsWithCategoriesDocument as GET_CATEGORY_GROUPS_WITH_CATEGORIES,
} from '@common/generated/graphql';

export const GET_CATEGORIES = gql(`
  query GetCategories {
    categories {
      ...CategoryFields
    }
  }
`);

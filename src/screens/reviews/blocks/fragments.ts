/*
 * Builds the selection for a page's blocks in three layers: the fields of each block type, a link
 * with its blocks, and a page's block with its children and links. Fields of a single type are
 * asked for beside its component, as in `TextBlock`, and are spread here by name. A new type has
 * to join `AllBlockFields`, or its fields won't be requested.
 */
import { gql } from '@/lib/graphQl/gql';

// What these ask for decides how deep blocks nest: a link's blocks have no links, and a group in a group no children.

export const allBlockFieldsFragment = gql(`
  fragment AllBlockFields on AllBlockTypes {
    ...PageTitleBlockFields
    ...TextBlockFields
    ...HorizontalBarChartBlockFields
    ...PieChartBlockFields
    ...SparklineRowBlockFields
    ...MerchantsListBlockFields
    ...TransactionsListBlockFields
    ...AccountsListBlockFields
    ...NetWorthChartBlockFields
    ...StackedBarChartBlockFields
    ...ShareableBlockFields
    ...InfoBlockFields
    ...GroupBlockFields
  }
`);

/**
 * Bars and slices spread this too, so their links have the same shape as a block's.
 */
export const blockLinkFragment = gql(`
  fragment BlockLinkFields on Block {
    link {
      title
      blocks {
        ...AllBlockFields
      }
    }
  }
`);

/**
 * A stacked bar's links are a list for each point, with their fields written out; keep these in
 * step with `BlockLinkFields`.
 */
export const blockFieldsFragment = gql(`
  fragment BlockFields on AllBlockTypes {
    ...AllBlockFields
    ...BlockLinkFields
    ... on GroupBlock {
      children {
        ...AllBlockFields
        ...BlockLinkFields
      }
    }
    ... on ShareableBlock {
      children {
        ...AllBlockFields
        ...BlockLinkFields
      }
    }
    ... on HorizontalBarChartBlock {
      bars {
        ...BlockLinkFields
      }
    }
    ... on PieChartBlock {
      slices {
        ...BlockLinkFields
      }
    }
    ... on StackedBarChartBlock {
      data {
        links {
          title
          blocks {
            ...AllBlockFields
          }
        }
      }
    }
  }
`);

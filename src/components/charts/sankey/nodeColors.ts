/*
 * Gives Sankey nodes their colours by writing to the nodes themselves. Plain diagrams colour the
 * fixed nodes and the groups first, and the nodes left over then take the colour of a neighbour.
 * Business diagrams choose a palette by the kind of node instead. In both, a node that already has
 * a colour keeps it.
 */
import { sortBy } from 'es-toolkit';
import { CategoryGroupType } from '@common/generated/graphql';
import { BusinessEntitySankeyNodeType as Kind } from '@common/lib/sankey/businessEntityNodes';
import { INCOME_NODE_ID, NodeType, SAVINGS_NODE_ID, SHORTFALL_NODE_ID } from '@common/lib/sankey/sankeyData';
import type { PaletteKey } from '@/theme/palettes';
import type { BaseTheme } from '@/theme/Theme';
import type { SankeyLink, SankeyNode } from './graph';

const EXPENSE_COLORS = ['orange9', 'indigo9', 'red9', 'purple9', 'pink9', 'yellow9'] as const;
const INCOME_COLORS = ['blue9', 'indigo9', 'pink9', 'lime9'] as const;
const BUSINESS_EXPENSE_COLORS = ['orange9', 'red9', 'purple9', 'yellow9'] as const;

const COLORS_BY_KIND: Record<Kind, readonly PaletteKey[]> = {
  [Kind.HouseholdIncome]: ['green9'],
  [Kind.Savings]: ['green9'],
  [Kind.BusinessEntity]: ['blue9'],
  [Kind.EntityIncomeCategory]: INCOME_COLORS,
  [Kind.HouseholdIncomeCategory]: INCOME_COLORS,
  [Kind.EntityExpenseCategory]: BUSINESS_EXPENSE_COLORS,
  [Kind.HouseholdExpenseCategory]: BUSINESS_EXPENSE_COLORS,
};

/**
 * Starts over at the end of the palette: with six colours, turn 7 takes the one at index 1. An
 * empty palette has no entry for any turn and gives gray.
 */
const inTurn = (palette: readonly PaletteKey[], turn: number) => palette[turn % palette.length] ?? 'gray9';

/** Groups take colours in turn, and their categories inherit them unless `assignColorToCategories` is set. */
export function assignNodeColors(
  nodes: readonly SankeyNode[],
  links: readonly SankeyLink[],
  theme: BaseTheme,
  assignColorToCategories = false,
) {
  const byDepth = sortBy(nodes, ['depth']);

  // The turn is the node's position among all nodes, so those coloured by another rule use up
  // turns as well. An expense group at position 3 gets `purple9`.
  byDepth.forEach((node, position) => {
    if (node.id === INCOME_NODE_ID || node.id === SAVINGS_NODE_ID) {
      node.color ??= theme.color.green9;
    } else if (node.id === SHORTFALL_NODE_ID) {
      node.color ??= theme.color.gray9;
    } else if (assignColorToCategories || node.type === NodeType.CategoryGroup) {
      const palette = node.categoryGroupType === CategoryGroupType.EXPENSE ? EXPENSE_COLORS : INCOME_COLORS;
      node.color ??= theme.color[inTurn(palette, position)];
    }
  });

  // Needs the first pass to be complete. The first link that reaches the node is tried, then the
  // first that leaves it. Going by depth means that a source has had its turn before its targets
  // ask for its colour. If neither neighbour has one, the colour stays unset.
  for (const node of byDepth) {
    node.color ??=
      links.find(({ target }) => target === node)?.source.color ??
      links.find(({ source }) => source === node)?.target.color;
  }
}

/** Colours by kind. Income and expense categories each take their palette in turn. */
export function assignBusinessEntitySankeyNodeColors(nodes: readonly SankeyNode[], colors: BaseTheme['color']) {
  // Turns are counted by palette array, so kinds that share an array share its count. An entity
  // expense followed by a household expense gets `orange9` and then `red9`.
  const turns = new Map<readonly PaletteKey[], number>();
  for (const node of nodes.filter(({ color }) => !color)) {
    // A node without a kind gets an empty palette, and so gray.
    const palette = node.businessEntityNodeType ? COLORS_BY_KIND[node.businessEntityNodeType] : [];
    const turn = turns.get(palette) ?? 0;
    turns.set(palette, turn + 1);
    node.color = colors[inTurn(palette, turn)];
  }
}

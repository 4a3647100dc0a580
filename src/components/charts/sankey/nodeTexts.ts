/*
 * Turns a laid-out node into the short strings drawn beside it, and into one line for a screen
 * reader. What the strings say depends on the kind of node and on whether amounts are hidden; a
 * business also gets two lines about its result. The spoken line is built from the same figures,
 * so hiding amounts affects both alike.
 */
import {
  getBusinessEntitySecondaryAmount,
  getBusinessEntitySecondaryLabel,
} from '@common/lib/sankey/businessEntityNodes';
import { SAVINGS_NODE_ID, SHORTFALL_NODE_ID } from '@common/lib/sankey/sankeyData';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercentTwoDecimals } from '@/lib/privacy/formatNumbers';
import { isBusinessEntityNode, type SankeyNode } from './graph';

const MAX_LABEL_LENGTH = 18;
/**
 * `slice` counts UTF-16 units, so the cut can fall inside an emoji. The half left at the end would
 * show as a broken character.
 */
const HALF_EMOJI_AT_END = /[\uD800-\uDBFF]$/;

const truncate = (label: string) =>
  label.length > MAX_LABEL_LENGTH ? `${label.slice(0, MAX_LABEL_LENGTH).replace(HALF_EMOJI_AT_END, '')}…` : label;

/** Whether a share would read 100.00%. */
const isFullSharePercent = (percent?: number) => percent !== undefined && percent >= 0.99995;

function getSankeyNodePrimaryText(figures: {
  value: number;
  percent?: number;
  omitPercent?: boolean;
  hideAmounts?: boolean;
  formatCurrency: (amount: number) => string;
  formatPercent: (fraction: number) => string;
}) {
  const { value, percent, omitPercent, hideAmounts, formatPercent } = figures;
  // Hidden amounts win over `omitPercent`: a business that otherwise reads $1,500.00 alone then
  // reads 100.00%.
  if (hideAmounts) return percent === undefined ? '' : formatPercent(percent);
  const amount = figures.formatCurrency(value);
  return omitPercent ? amount : `${amount} (${formatPercent(percent ?? 0)})`;
}

function getSankeyNodeBusinessEntitySecondary({
  isBusinessEntity,
  rawValue = 0,
  isLossMaking,
  hideAmounts,
}: {
  isBusinessEntity: boolean;
  rawValue?: number;
  isLossMaking?: boolean;
  hideAmounts?: boolean;
}): { label?: string; amount?: number } {
  // The label goes together with the amount, so hiding amounts leaves no line about the result.
  if (!isBusinessEntity || hideAmounts) return {};
  const result = { rawValue, isLossMaking };
  return { label: getBusinessEntitySecondaryLabel(result), amount: getBusinessEntitySecondaryAmount(result) };
}

/** The four lines beside a node. Those that it does not have are empty. */
export function getNodeTexts(node: SankeyNode, hideAmounts: boolean) {
  const { value, percent, rawValue, isLossMaking } = node;
  const isBusinessEntity = isBusinessEntityNode(node);
  const isRest = node.id === SAVINGS_NODE_ID || node.id === SHORTFALL_NODE_ID;
  const hasFigures = Boolean(node.categoryGroupType) || isRest || isBusinessEntity;
  // A business shows no share beside its amount. Other nodes of a business diagram drop theirs
  // only when it would read 100.00%: 0.99995 goes, 0.9999 stays.
  const omitPercent = isBusinessEntity || (Boolean(node.businessEntityNodeType) && isFullSharePercent(percent));
  const secondary = getSankeyNodeBusinessEntitySecondary({ isBusinessEntity, rawValue, isLossMaking, hideAmounts });

  return {
    label: truncate(node.label),
    figures: hasFigures
      ? getSankeyNodePrimaryText({
          value,
          percent,
          omitPercent,
          hideAmounts,
          formatCurrency,
          formatPercent: formatPercentTwoDecimals,
        })
      : '',
    resultLabel: secondary.label ?? '',
    result: secondary.amount === undefined ? '' : formatCurrency(secondary.amount),
  };
}

/** A node's texts as a screen reader says them. Only the middle of the flow has no label. */
export function describeNode(node: SankeyNode, hideAmounts: boolean) {
  const { figures, resultLabel, result } = getNodeTexts(node, hideAmounts);
  // Takes the node's own label, not the truncated one, since speech has no width to fit.
  return [node.label || 'Total', figures, resultLabel, result].filter(Boolean).join(', ');
}

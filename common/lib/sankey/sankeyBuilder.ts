import { sumCurrencyAmounts } from '../money';
import type { SankeyLinkData, SankeyNodeData } from './sankeyData';

/** Collects nodes and links, in the order in which they first come. What comes again is added up. */
export function createSankeyBuilder() {
  const nodes = new Map<string, SankeyNodeData>();
  const links = new Map<string, SankeyLinkData>();

  return {
    addNode(node: SankeyNodeData) {
      const known = nodes.get(node.id);
      if (!known) return nodes.set(node.id, { ...node });
      known.value = sumCurrencyAmounts([known.value, node.value]);
      if (known.rawValue !== undefined) known.rawValue = sumCurrencyAmounts([known.rawValue, node.rawValue]);
    },

    /** Leads an amount along a chain of nodes. Nothing flows for an amount of 0 or less. */
    addFlow(path: readonly string[], value: number) {
      if (value <= 0) return;
      for (const [index, target] of path.entries()) {
        const source = path[index - 1];
        if (source === undefined) continue;
        const key = `${source}→${target}`;
        links.set(key, { source, target, value: sumCurrencyAmounts([links.get(key)?.value, value]) });
      }
    },

    build: () => ({ nodes: [...nodes.values()], links: [...links.values()] }),
  };
}

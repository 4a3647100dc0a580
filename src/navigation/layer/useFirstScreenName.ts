import { readTree } from './container';
import { getItem, useLayerValue } from './items';
import { firstScreenOf, stackOf } from './tree';

/** The route name of the screen at the bottom of a stack; nothing while there is no such stack. */
export function useFirstScreenName(stackId: string) {
  return useLayerValue(() => {
    const first = stackOf(readTree(), stackId)?.routes[0];
    return first && getItem(firstScreenOf(first))?.name;
  });
}

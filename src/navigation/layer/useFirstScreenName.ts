import { readTree } from './container';
import { getItem, useLayerValue } from './items';
import { firstScreenOf, frontOf, stackOf } from './tree';

/** The route name of the screen at the bottom of a stack; nothing while there is no such stack. */
export function useFirstScreenName(stackId: string) {
  return useLayerValue(() => {
    const first = stackOf(readTree(), stackId)?.routes[0];
    return first && getItem(firstScreenOf(first))?.name;
  });
}

/** The route name of the screen on top of a stack. */
export function useTopScreenName(stackId: string) {
  return useLayerValue(() => getItem(frontOf(stackOf(readTree(), stackId)?.routes.at(-1)) ?? '')?.name);
}

import type { BlockComponent, BlockName } from './types';

type Registry = { [Name in BlockName]: BlockComponent };

const components = new Map<string, BlockComponent>();

/** Blocks draw other blocks, so the components come to the registry, which imports none of them. */
export function registerBlocks(blocks: Registry) {
  for (const [name, component] of Object.entries(blocks)) components.set(name, component);
}

/** The component of a block's type; nothing for a type that this version of the app doesn't know. */
export const getComponentForBlock = ({ __typename }: { __typename?: string }) => components.get(__typename ?? '');

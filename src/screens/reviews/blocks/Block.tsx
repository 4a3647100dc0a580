import { createElement, memo } from 'react';
import { BlockLink } from './BlockLink';
import { getComponentForBlock } from './registry';
import type { BlockProps, BlockRecord } from './types';
import { UnknownBlock } from './UnknownBlock';

/** Draws a block of any type. */
export const Block = memo(function Block({ data, index }: BlockProps<BlockRecord>) {
  const Component = getComponentForBlock(data);
  if (!Component) return <UnknownBlock />;
  // The name under which the component was registered is that of its data.
  return <BlockLink data={data}>{createElement(Component, { data: data as never, index })}</BlockLink>;
});

import { isEqual } from 'es-toolkit';
import { memo, type ComponentType, type FunctionComponent } from 'react';
import type { AssistantResponseState } from '@common/generated/graphql';
import type { BlockDefinition } from '../blocks/blockDefinitions';
import type { MessageBlock } from './messageBlocks';

/** Where blocks are drawn. */
export const RenderContext = { Assistant: 'assistant', Recap: 'recap' } as const;
export type RenderContext = (typeof RenderContext)[keyof typeof RenderContext];

interface Surroundings {
  messageType?: string;
  /** The neighbours drawn in the same group. Look only at their kind: a change of their data redraws nothing. */
  previousBlockInGroup?: MessageBlock;
  nextBlockInGroup?: MessageBlock;
  renderContext?: RenderContext;
  assistantResponseState?: AssistantResponseState;
}

export interface BlockRendererProps<Data> extends Surroundings {
  data: Data;
  /** More of the block may be on its way. */
  incomplete: boolean;
}

export interface BlockRendererEntry {
  block: BlockDefinition;
  render: ComponentType<BlockRendererProps<unknown>>;
}

const withoutNeighbours = <Data,>({ previousBlockInGroup, nextBlockInGroup, ...props }: BlockRendererProps<Data>) => ({
  ...props,
  neighbours: [previousBlockInGroup?.type, nextBlockInGroup?.type],
});

/** Ties a component to the definition whose data it draws. A streamed answer redraws only the blocks that changed. */
export const makeBlockRenderer =
  <Data,>(block: BlockDefinition<Data>) =>
  (component: FunctionComponent<BlockRendererProps<Data>>): BlockRendererEntry => ({
    block,
    render: memo(component, (before, after) =>
      isEqual(withoutNeighbours(before), withoutNeighbours(after)),
    ) as unknown as BlockRendererEntry['render'],
  });

export type BlockRenderers = ReadonlyMap<string, BlockRendererEntry>;

/** Of two entries for one type, the later counts. */
export const indexBlockRenderersByType = (entries: readonly BlockRendererEntry[]): BlockRenderers =>
  new Map(entries.map((entry) => [entry.block.type, entry]));

type Props = Surroundings & { block: MessageBlock; blockRenderers: BlockRenderers };

/** Draws one block of an answer, or nothing for a type without a renderer. */
export function BlockRenderer({
  block: { type, data, incomplete },
  blockRenderers,
  renderContext = RenderContext.Assistant,
  ...surroundings
}: Props) {
  const Renderer = blockRenderers.get(type)?.render;
  return Renderer && <Renderer {...surroundings} data={data} incomplete={incomplete} renderContext={renderContext} />;
}

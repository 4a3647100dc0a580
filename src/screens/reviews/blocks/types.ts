import type { FunctionComponent } from 'react';
import type { AllBlockFieldsFragment, BlockFieldsFragment, BlockLinkFieldsFragment } from '@common/generated/graphql';

/** A block as a page has it, or as a link or a group does, where less of it was asked for. */
export type BlockRecord = BlockFieldsFragment | AllBlockFieldsFragment;

export type BlockName = NonNullable<BlockFieldsFragment['__typename']>;

export type BlockOf<Name extends BlockName> = Extract<BlockFieldsFragment, { __typename?: Name }>;

/** What a press on a block, a bar, a slice or a segment opens. */
export type Link = NonNullable<BlockLinkFieldsFragment['link']>;

/** `index` is the block's place in its list, by which it is told when to appear. */
export interface BlockProps<Data> {
  data: Data;
  index: number;
}

export type BlockComponent<Data = never> = FunctionComponent<BlockProps<Data>> & {
  fragments?: object;
  /** The block scrolls by itself, so the page around it must not. */
  DISABLE_PARENT_SCROLLING?: boolean;
};

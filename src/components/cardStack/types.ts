import type { IconName } from '@/components/kit/media/Icon';
import type { LiteralColor } from '@/theme/colors';

export type SwipeDirection = 'left' | 'right';

/** The callbacks get the card that left, which is no longer the first of `data` if another came back meanwhile. */
export type SwipeAction<Item> = {
  /** Shown on the card while it is dragged towards this side. */
  title: string;
  icon: IconName;
  color: LiteralColor;
  /** The decision was taken. The owner takes the item off `data`. */
  handler: (item: Item) => void;
  /** The owner puts the item back on top of `data`. */
  undo?: () => void;
  /** The card left through `programmaticAction`, without a decision. */
  programmatic?: (item: Item) => void;
};

export type CardStackHandle = {
  /** Does what a swipe does. */
  confirmAction: (direction: SwipeDirection) => void;
  /** The next new top card flies in from this side. */
  undoAction: (direction: SwipeDirection) => void;
  programmaticAction: (direction: SwipeDirection) => void;
  /** Settles the top card, unless it is on its way out. */
  resetGestureState: () => void;
};

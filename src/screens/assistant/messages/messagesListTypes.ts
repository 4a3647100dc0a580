import type { ReactNode, Ref } from 'react';
import type { Message } from '../thread/threadMessages';

export interface MessagesListHandle {
  scrollToEnd: () => void;
  /** To be called as the member sends a message, wherever they were reading. */
  followAnswer: () => void;
}

export interface MessagesListProps {
  /** Oldest first. The list is made for one thread: give it the thread as its key. */
  messages: readonly Message[];
  /** Over the oldest group. */
  header?: ReactNode;
  /** Under the newest group. */
  footer?: ReactNode;
  /** True while the newest end is out of sight. */
  onScrolledAwayChange: (isAway: boolean) => void;
  /** Where the member stopped reading: the newest group that was in sight, counted from the newest. */
  initialIndex: number;
  onIndexChange: (index: number) => void;
  ref?: Ref<MessagesListHandle>;
}

/** Nearer to the end than this, the list keeps to it. */
export const END_PX = 80;

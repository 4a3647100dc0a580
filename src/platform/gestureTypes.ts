import type { ReactElement } from 'react';

export interface Drag {
  /** From the area's left edge. */
  x: number;
  /** From where the drag was recognised. */
  translationX: number;
  /** In points a second. */
  velocityX: number;
}

export interface SidewaysDragProps {
  /** How far a finger goes sideways before it counts as a drag. Of nested areas, the first to count keeps the drag. */
  startsAfter: number;
  /** How far it may go up or down before that; beyond this, the touch is left to the list around the area. */
  givesUpAfter: number;
  /** The handlers are worklets, and phones run them on the UI thread. */
  hasWorklets?: boolean;
  onStart: (drag: Drag) => void;
  onMove: (drag: Drag) => void;
  onEnd: (drag: Drag) => void;
  /** One `View`. */
  children: ReactElement;
}

export interface LongPressAreaProps {
  onLongPress: () => void;
  children: ReactElement;
}

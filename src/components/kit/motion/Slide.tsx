import type { ComponentProps } from 'react';
import { BlockAnimation, type BlockTransform } from './BlockAnimation';

export const SlideDirection = { Up: 'up', Down: 'down', Left: 'left', Right: 'right' } as const;
export type SlideDirection = (typeof SlideDirection)[keyof typeof SlideDirection];

const DISTANCE = 50;

const ANIMATIONS: Record<SlideDirection, BlockTransform[]> = {
  up: [{ translateY: [DISTANCE, 0] }],
  down: [{ translateY: [-DISTANCE, 0] }],
  left: [{ translateX: [DISTANCE, 0] }],
  right: [{ translateX: [-DISTANCE, 0] }],
};

type Props = Omit<ComponentProps<typeof BlockAnimation>, 'animation'> & {
  /** Where the children move to, not where they come from. */
  direction?: SlideDirection;
};

/** Slides its children into their place while they fade in, once. */
export function Slide({ direction = SlideDirection.Up, ...props }: Props) {
  return <BlockAnimation {...props} animation={ANIMATIONS[direction]} />;
}

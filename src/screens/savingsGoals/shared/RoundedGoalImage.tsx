/*
 * Wraps `GoalImage` as a small clipped icon without the gradient.
 */
import type { GoalPicture } from '@common/lib/savingsGoals/goalImageUri';
import { cn } from '@/theme/classNames';
import { GoalImage } from './GoalImage';

/**
 * These classes set the box on screen. The `size` prop stops here, and `GoalImage` is given
 * "small" for each of them.
 */
const SIZES = { sm: 'size-4', md: 'size-5', lg: 'size-6' };
const SHAPES = { circle: 'rounded-full', square: 'rounded-xs' };

type Props = GoalPicture & { size?: keyof typeof SIZES; shape?: keyof typeof SHAPES; className?: string };

/** A goal's picture in a row or a form field. */
export function RoundedGoalImage({ size = 'sm', shape = 'circle', className, ...picture }: Props) {
  return (
    <GoalImage
      {...picture}
      size="small"
      showGradient={false}
      className={cn('shrink-0 overflow-hidden bg-background-secondary', SIZES[size], SHAPES[shape], className)}
    />
  );
}

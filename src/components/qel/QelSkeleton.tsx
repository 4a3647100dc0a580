/*
 * Holds the place of content that is still loading with a box and a moving sheen, and fades the
 * content in when it is ready. The circle and text forms only add classes to the same root.
 */
import type { ViewProps } from 'react-native';
import Animated, { type CSSAnimationProperties } from '@/platform/motion';
import { cn } from '@/theme/classNames';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { QelView } from './QelView';
import { Sheen } from './Sheen';

/**
 * Runs once, when the content replaces the placeholder; the two are different components, so the
 * switch mounts the content anew.
 */
const FADE_IN = {
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDuration: 100,
} satisfies CSSAnimationProperties;

export type QelSkeletonProps = ViewProps & {
  /** False shows the children. Left out, the skeleton always shows and takes the size of its hidden children. */
  isLoading?: boolean;
};

function QelSkeletonRoot({ isLoading, className, style, children, ...props }: QelSkeletonProps) {
  // Stays above the early return, because React needs the same hooks to run in every render.
  const sheenColor = useCSSColorVariable('background.secondaryHover');

  // Compares with `false` itself because undefined is a mode of its own, in which the hidden
  // children set the size. With true, the children aren't rendered at all.
  if (isLoading === false) {
    return (
      <Animated.View className={className} style={[FADE_IN, style]} {...props}>
        {children}
      </Animated.View>
    );
  }

  return (
    <QelView
      aria-hidden
      className={cn('shrink-0 overflow-hidden rounded-default bg-background-secondary', className)}
      style={style}
      {...props}
    >
      {isLoading === undefined && children != null && <QelView className="opacity-0">{children}</QelView>}
      <Sheen color={sheenColor} />
    </QelView>
  );
}

/**
 * The shape's classes go on the loaded content too, so that stays square and round as well.
 */
function QelSkeletonCircle({ className, ...props }: QelSkeletonProps) {
  return <QelSkeletonRoot className={cn('aspect-square rounded-full', className)} {...props} />;
}

function QelSkeletonText({ className, ...props }: QelSkeletonProps) {
  return <QelSkeletonRoot className={cn('self-start rounded-sm', className)} {...props} />;
}

/** A grey placeholder for content that is loading, sized by its classes: `<QelSkeleton className="h-4 w-40" />`. */
export const QelSkeleton = Object.assign(QelSkeletonRoot, {
  Root: QelSkeletonRoot,
  Circle: QelSkeletonCircle,
  Text: QelSkeletonText,
});

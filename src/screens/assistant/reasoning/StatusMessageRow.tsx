/*
 * Draws a step as a marker beside its text. An active step gets a spinner, a shimmering title and
 * pulsing dots; any other gets a check mark and plain text. Subtext, if there is any, sits below
 * the title and folds only while the step is active, since the accordion folds finished rows as a
 * group.
 */
import { View } from 'react-native';
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { Icon } from '@/components/kit/media/Icon';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import type { Maybe } from '@common/lib/guards';
import { ShimmerText } from './ShimmerText';

export interface StatusStep {
  /**
   * Must be unique within a reply, as the accordion uses it as the row key.
   */
  id: string;
  content?: Maybe<string>;
  /**
   * Null, undefined and an empty text all leave the subtext out.
   */
  contentSubtext?: Maybe<string>;
}

/**
 * One pulse takes 1200 ms, 600 each way. The 'backwards' fill holds a dot at opacity 0 during its
 * delay; without it the later dots would show at full strength before their turn.
 */
const DOT_PULSE = {
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDuration: 600,
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
  animationFillMode: 'backwards',
} satisfies CSSAnimationProperties;

/**
 * The dots start 0, 200 and 400 ms after they mount, so the glow runs from left to right. They are
 * hidden from screen readers, for which the spinner's label already says that the step is in
 * progress.
 */
function AnimatedEllipsis() {
  return (
    <View aria-hidden className="flex-row">
      {[0, 1, 2].map((position) => (
        <Animated.View key={position} style={[DOT_PULSE, { animationDelay: position * 200 }]}>
          <QelText size="sm" weight="medium">
            .
          </QelText>
        </Animated.View>
      ))}
    </View>
  );
}

interface Props {
  message: StatusStep;
  /** Under way. */
  isActive: boolean;
  /** The answer isn't complete. */
  isLoading: boolean;
  /**
   * Matters for an active row alone; the others show their subtext either way.
   */
  isOpen: boolean;
}

/** One step on the way to an answer. */
export function StatusMessageRow({ message: { content, contentSubtext }, isActive, isLoading, isOpen }: Props) {
  return (
    <View className="flex-row gap-xs">
      <View className="h-5 w-4 items-center justify-center">
        {isActive ? (
          <QelSpinner size="xs" accessibilityLabel="In progress" />
        ) : (
          <Icon name="check-circle" size={16} color="content.secondary" />
        )}
      </View>
      <View className="flex-1">
        {isActive ? (
          <View className="flex-row">
            <ShimmerText colors={['content.primary', 'content.secondary']}>{content ?? ''}</ShimmerText>
            <AnimatedEllipsis />
          </View>
        ) : (
          <QelText size="sm" color={isLoading ? 'secondary' : 'primary'}>
            {content}
          </QelText>
        )}
        {!!contentSubtext && (
          <ExpandableView mode="persistent" expanded={isOpen || !isActive}>
            <QelText size="sm" color="secondary">
              {contentSubtext}
            </QelText>
          </ExpandableView>
        )}
      </View>
    </View>
  );
}

/*
 * Draws the steps of a reply in one of two layouts, chosen by isLoading. While loading, a glowing
 * box shows the active step with the completed ones folded above it; afterwards a small button
 * folds and unfolds the whole list. Both layouts share one open state, so a list opened during
 * loading is still open when the reply is done. On every render the progress also goes to the
 * tracking hook, which keeps the caller's ref up to date.
 */
import { useState, type ReactNode, type RefObject } from 'react';
import { View } from 'react-native';
import Animated, { type CSSTransitionProperties } from 'react-native-reanimated';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { PulsingGlow, RotatingBorderGradient } from './GlowingBox';
import type { ReasoningState } from './reasoningState';
import { StatusMessageRow, type StatusStep } from './StatusMessageRow';
import { useTrackReasoningSummary } from './useTrackReasoningSummary';

/**
 * A CSS transition: Reanimated turns the icon by itself when the transform in the style changes,
 * so Chevron needs no animation state of its own.
 */
const TURN = {
  transitionProperty: 'transform',
  transitionDuration: 350,
  transitionTimingFunction: 'ease-in-out',
} satisfies CSSTransitionProperties;

function Chevron({ isOpen }: { isOpen: boolean }) {
  return (
    <Animated.View style={[TURN, { transform: [{ rotate: isOpen ? '180deg' : '0deg' }] }]}>
      <Icon name="chevron-down" size={16} />
    </Animated.View>
  );
}

/** The look of what is under way. */
function ActiveBox({ children }: { children: ReactNode }) {
  return (
    <PulsingGlow>
      <RotatingBorderGradient>{children}</RotatingBorderGradient>
    </PulsingGlow>
  );
}

interface Props {
  completedMessages: readonly StatusStep[];
  /**
   * Still holds the last step once loading is over; it is then listed after the completed ones
   * with the same check mark.
   */
  activeMessage: StatusStep;
  /** The answer isn't complete. */
  isLoading: boolean;
  hasAssistantMessages: boolean;
  threadId?: string;
  messageId?: string;
  /**
   * Owned by the caller. The component doesn't read it, but passes it to useTrackReasoningSummary,
   * which writes it.
   */
  reasoningStateRef: RefObject<ReasoningState | null>;
}

/** The steps that lead to an answer: live while it is made, afterwards folded under "Thought". */
export function StatusAccordion({ completedMessages, activeMessage, reasoningStateRef, ...progress }: Props) {
  const { isLoading } = progress;
  const [isOpen, setIsOpen] = useState(false);
  // The active step counts too: two completed steps and one active make a stepCount of 3. Ids must
  // differ across both props, because they become the row keys.
  const steps = [...completedMessages, activeMessage];
  // Stands above the branch on isLoading, since hooks must run in the same order on every render
  // and the end of loading is itself something the hook reports.
  useTrackReasoningSummary(reasoningStateRef, { ...progress, stepCount: steps.length });

  const toggle = () => setIsOpen(!isOpen);

  // Folded, the box shows the title of the active step alone; opened, it adds that step's subtext
  // and the completed steps above. The whole box takes the press, not just the chevron.
  if (isLoading) {
    return (
      <ActiveBox>
        <QelPressable
          aria-expanded={isOpen}
          onPress={toggle}
          className="flex-row items-start gap-sm p-sm active:opacity-70"
        >
          <View className="flex-1">
            {completedMessages.length > 0 && (
              <ExpandableView mode="persistent" expanded={isOpen}>
                <View className="gap-sm pb-sm">
                  {completedMessages.map((message) => (
                    <StatusMessageRow key={message.id} message={message} isActive={false} isLoading isOpen={isOpen} />
                  ))}
                </View>
              </ExpandableView>
            )}
            <StatusMessageRow key={activeMessage.id} message={activeMessage} isActive isLoading isOpen={isOpen} />
          </View>
          <View className="h-5 justify-center">
            <Chevron isOpen={isOpen} />
          </View>
        </QelPressable>
      </ActiveBox>
    );
  }

  // Rows are all inactive and open here, because folding is left to the ExpandableView around
  // them.
  return (
    <View className="gap-xs">
      <QelPressable
        useMinimumArea
        aria-expanded={isOpen}
        onPress={toggle}
        className="flex-row items-center gap-2xs self-start rounded-md py-2xs active:opacity-70"
      >
        <Icon name="info" size={16} color="content.secondary" />
        <QelText size="sm" color="secondary">
          Thought
        </QelText>
        <Chevron isOpen={isOpen} />
      </QelPressable>
      <ExpandableView expanded={isOpen}>
        <View className="gap-sm border-l border-divider-primary pl-sm">
          {steps.map((message) => (
            <StatusMessageRow key={message.id} message={message} isActive={false} isLoading={false} isOpen />
          ))}
          <StatusMessageRow message={DONE} isActive={false} isLoading={false} isOpen />
        </View>
      </ExpandableView>
    </View>
  );
}

/**
 * Added while drawing and not part of steps, so it doesn't raise the stepCount that is tracked:
 * three steps give four rows but a count of 3.
 */
const DONE: StatusStep = { id: 'done', content: 'Done' };

/** Holds the place of the first step. */
export function StatusAccordionSkeleton() {
  // Uses the same box and padding as the loading accordion, so little changes on screen when the
  // first step takes its place.
  return (
    <ActiveBox>
      <View className="flex-row items-center gap-xs p-sm" role="status" aria-label="Working on an answer">
        <QelSpinner size="xs" />
        <View className="h-5 w-[45%] justify-center">
          <QelSkeleton.Text className="h-3.5 w-full" />
        </View>
      </View>
    </ActiveBox>
  );
}

/*
 * Draws a softly blinking block inside a message group of its own, framed as other assistant
 * messages are.
 */
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import { MessageListGroupContextProvider } from '../MessageListGroupContext';
import { MessageListGroupBase } from './MessageListGroupBase';

/**
 * Each pass takes 500 ms and the next runs backwards, so a full blink lasts one second and never
 * jumps.
 */
const BLINK = {
  animationName: { from: { opacity: 1 }, to: { opacity: 0.5 } },
  animationDuration: 500,
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
} satisfies CSSAnimationProperties;

/** Stands where the answer will begin. */
export function AssistantCursor() {
  // The frame reads its position from context, and as the first group it gets no top margin.
  return (
    <MessageListGroupContextProvider isFirstGroup isLastGroup isCancelled={false}>
      <MessageListGroupBase type="AssistantStatusMessage">
        <Animated.View aria-hidden className="mb-default h-6 w-4 rounded-xs bg-background-tertiary" style={BLINK} />
      </MessageListGroupBase>
    </MessageListGroupContextProvider>
  );
}

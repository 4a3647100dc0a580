import { useEffect, useState } from 'react';
import { type LayoutChangeEvent } from 'react-native';
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import { QelText } from '@/components/qel/QelText';
import { ASSISTANT_WELCOME_MESSAGES } from '@common/constants/assistant';

const STEP_MS = 3000;
const FADE_MS = 200;
/** How long the last line is read before it makes room for the prompts. */
const LAST_LINE_MS = 1000;
const SLIDE_MS = 400;
const TOP_PX = 16;
/** The lines stand a little above the middle. */
const OFFSET_PX = -90;
const LAST_STEP = ASSISTANT_WELCOME_MESSAGES.length - 1;

const LINE = { animationDuration: STEP_MS, animationTimingFunction: 'linear', animationFillMode: 'both' } as const;
const edge = `${(100 * FADE_MS) / STEP_MS}%` as const;
const end = `${100 - (100 * FADE_MS) / STEP_MS}%` as const;

const getFade = (step: number) =>
  ({
    ...LINE,
    animationName: {
      from: { opacity: step === 0 ? 1 : 0 },
      [edge]: { opacity: 1 },
      [end]: { opacity: 1 },
      to: { opacity: step === LAST_STEP ? 1 : 0 },
    },
  }) satisfies CSSAnimationProperties;

interface Props {
  /** True while the first line shows. */
  onFirstMessageChange: (isFirst: boolean) => void;
  /** Runs when the last line has reached the top, where it stays. */
  onAnimationComplete: () => void;
}

/** Introduces the assistant, a line at a time. */
export function AssistantWelcomeFlow({ onFirstMessageChange, onAnimationComplete }: Props) {
  const [step, setStep] = useState(0);
  const [top, setTop] = useState(0);
  const [hasSlid, setHasSlid] = useState(false);
  const isLast = step === LAST_STEP;

  useEffect(() => {
    onFirstMessageChange(step === 0);
    return () => onFirstMessageChange(false);
  }, [step, onFirstMessageChange]);

  useEffect(() => {
    const timer = isLast
      ? setTimeout(() => setHasSlid(true), FADE_MS + LAST_LINE_MS)
      : setTimeout(() => setStep(step + 1), STEP_MS);
    return () => clearTimeout(timer);
  }, [step, isLast]);

  useEffect(() => {
    if (!hasSlid) return;
    const timer = setTimeout(onAnimationComplete, SLIDE_MS);
    return () => clearTimeout(timer);
  }, [hasSlid, onAnimationComplete]);

  const { message, maxWidth } = ASSISTANT_WELCOME_MESSAGES[step] ?? ASSISTANT_WELCOME_MESSAGES[4];
  return (
    <Animated.View
      className="w-full items-center px-default"
      onLayout={({ nativeEvent }: LayoutChangeEvent) => setTop(nativeEvent.layout.y)}
      style={{
        transform: [{ translateY: hasSlid ? TOP_PX - top : OFFSET_PX }],
        transitionProperty: 'transform',
        transitionDuration: SLIDE_MS,
        transitionTimingFunction: 'ease-in-out',
      }}
    >
      <Animated.View key={step} aria-live="polite" style={[{ maxWidth }, getFade(step)]}>
        <WelcomeLine>{message}</WelcomeLine>
      </Animated.View>
    </Animated.View>
  );
}

export function WelcomeLine({ children }: { children: string }) {
  return (
    <QelText role="heading" aria-level={2} size="xl" weight="medium" className="text-center">
      {children}
    </QelText>
  );
}

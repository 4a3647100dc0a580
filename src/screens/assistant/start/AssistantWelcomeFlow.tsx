/*
 * Plays a list of messages one after another, each for three seconds with a fade at its ends, and
 * stops at the last. The step drives everything: it picks the line, sets the timer for the next
 * one and tells the parent whether the first line is showing. WelcomeLine also works alone and
 * then shows the invitation.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { ASSISTANT_WELCOME_MESSAGES, LEARNING_MESSAGE } from '@common/constants/assistant';
import { Common_GetAssistantAnswererDocument } from '@common/generated/graphql';

const STEP_MS = 3000;
const FADE_MS = 200;
/**
 * The default text of WelcomeLine, and the fallback when step has no line.
 */
const INVITATION = ASSISTANT_WELCOME_MESSAGES[4];

const LINE = { animationDuration: STEP_MS, animationTimingFunction: 'linear', animationFillMode: 'both' } as const;
/**
 * A fade of 200 ms in 3000 is about 6.67 %, so a line is fully visible from 6.67 % to 93.33 % of
 * its time.
 */
const edge = `${(100 * FADE_MS) / STEP_MS}%` as const;
const end = `${100 - (100 * FADE_MS) / STEP_MS}%` as const;

/**
 * Opacity runs 0, 1, 1, 0 for a line in the middle. The first starts at 1 and the last ends at 1,
 * where the fill mode 'both' then holds it.
 */
const getFade = (isFirst: boolean, isLast: boolean) =>
  ({
    ...LINE,
    animationName: {
      from: { opacity: isFirst ? 1 : 0 },
      [edge]: { opacity: 1 },
      [end]: { opacity: 1 },
      to: { opacity: isLast ? 1 : 0 },
    },
  }) satisfies CSSAnimationProperties;

interface Props {
  /** True while the first line shows. */
  onFirstMessageChange: (isFirst: boolean) => void;
}

/** Introduces the assistant, a line at a time. The last one stays. */
export function AssistantWelcomeFlow({ onFirstMessageChange }: Props) {
  const { data } = useQuery(Common_GetAssistantAnswererDocument);
  // All lines stay in until the query has answered, so the list can get shorter while it plays.
  const lines = ASSISTANT_WELCOME_MESSAGES.filter((line) => !data?.isAssistantLocal || line !== LEARNING_MESSAGE);
  const [step, setStep] = useState(0);
  // Uses >= because a shortened list can leave step beyond its end.
  const isLast = step >= lines.length - 1;

  useEffect(() => {
    onFirstMessageChange(step === 0);
    // Keeps the parent from being stuck on true when the flow unmounts during the first line.
    return () => onFirstMessageChange(false);
  }, [step, onFirstMessageChange]);

  useEffect(() => {
    if (isLast) return;
    // Lasts exactly as long as the animation, so the next line arrives when this one has faded
    // out.
    const timer = setTimeout(() => setStep(step + 1), STEP_MS);
    return () => clearTimeout(timer);
  }, [step, isLast]);

  // The message also serves as the key of the view below: a new text mounts a new view, which
  // starts the fade afresh.
  const { message, maxWidth } = lines[step] ?? INVITATION;
  return (
    // Room for the longest line, so that nothing below moves.
    <View className="min-h-24 items-center justify-center">
      <Animated.View key={message} aria-live="polite" style={[{ maxWidth }, getFade(step === 0, isLast)]}>
        <WelcomeLine>{message}</WelcomeLine>
      </Animated.View>
    </View>
  );
}

export function WelcomeLine({ children = INVITATION.message }: { children?: string }) {
  return (
    <QelText role="heading" aria-level={2} size="xl" weight="medium" className="text-center">
      {children}
    </QelText>
  );
}

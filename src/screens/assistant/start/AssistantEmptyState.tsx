/*
 * Lays out the start of a new chat: a welcome above a column of suggested questions. Pressing a
 * question sends its text as a message through the screen context, which also learns from the
 * welcome whether its first line is showing. The questions come from useSmartPrompts, with a
 * skeleton in their place until the first data is in. While the user is rate limited the cards
 * stay visible but can't be pressed.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import Animated, { useReducedMotion, type CSSAnimationProperties } from 'react-native-reanimated';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { track } from '@/lib/analytics/analytics';
import { useIsAssistantRateLimited } from '@/screens/aiFeatures/useIsAssistantRateLimited';
import { AssistantEventNames } from '@common/constants/analytics';
import { useAssistantScreenContext } from '../AssistantScreenContext';
import { AssistantWelcomeFlow, WelcomeLine } from './AssistantWelcomeFlow';
import { getTriggerSource } from './getTriggerSource';
import { PromptsSkeleton } from './Skeletons';
import { SmartPromptCard } from './SmartPromptCard';
import { useSmartPrompts, useSmartPromptTracking, type SmartPrompt } from './useSmartPrompts';

/**
 * Serves both the request and the skeleton, so there are as many placeholders as questions asked
 * for.
 */
const PROMPT_COUNT = 5;

/**
 * Plays once and ends at full opacity with no offset, which is also the resting style, so nothing
 * jumps when it is over.
 */
const RISE = {
  animationName: {
    from: { opacity: 0, transform: [{ translateY: 8 }] },
    to: { opacity: 1, transform: [{ translateY: 0 }] },
  },
  animationDuration: 240,
  animationTimingFunction: 'ease-out',
} satisfies CSSAnimationProperties;

function Prompts() {
  const { source, sendMessage } = useAssistantScreenContext();
  const { isRateLimited } = useIsAssistantRateLimited();
  const { prompts, isUsingSmartPrompts, isLoadingInitialData } = useSmartPrompts(PROMPT_COUNT);
  const { trackImpressions, trackClick } = useSmartPromptTracking();

  useEffect(() => {
    // The server knows nothing of the fixed ones.
    if (isUsingSmartPrompts) trackImpressions(prompts);
  }, [isUsingSmartPrompts, prompts, trackImpressions]);

  // A smart prompt is reported twice, through its own tracking and through the general event; a
  // fixed one through the general event alone. The position counts from zero, so the second card
  // reports 1.
  function ask(prompt: SmartPrompt, position: number) {
    if (isUsingSmartPrompts) trackClick(prompt);
    track(AssistantEventNames.AssistantPromptClicked, { position, is_smart_prompt: isUsingSmartPrompts });
    sendMessage({
      content: prompt.promptText ?? '',
      fromRecommendedPrompt: true,
      triggerSource: getTriggerSource(source),
    });
  }

  // Must stay below the hooks: returning before them would change how many run from one render to
  // the next.
  if (isLoadingInitialData) return <PromptsSkeleton count={PROMPT_COUNT} />;
  return (
    <View className="gap-sm">
      {prompts.map((prompt, position) => (
        <SmartPromptCard key={prompt.id} {...{ prompt, position }} onPress={ask} disabled={isRateLimited} />
      ))}
    </View>
  );
}

/** A new chat: questions to press, below an introduction for a person new to the assistant. */
export function AssistantEmptyState({ isNewUser }: { isNewUser: boolean }) {
  const { setIsFirstWelcomeMessage } = useAssistantScreenContext();
  const isMotionReduced = useReducedMotion();
  // Decided once, at mount. If isNewUser turned false during the introduction, reading the prop
  // directly would cut it short.
  const [isWelcoming] = useState(isNewUser && !isMotionReduced);

  // With "handled" a card takes the first tap while the keyboard is open; by default that tap
  // would merely close the keyboard.
  return (
    <ScrollView className="flex-1" contentContainerClassName="grow" keyboardShouldPersistTaps="handled">
      <View className="w-full max-w-form grow gap-xl self-center p-default">
        {isWelcoming ? <AssistantWelcomeFlow onFirstMessageChange={setIsFirstWelcomeMessage} /> : <WelcomeLine />}
        <Animated.View style={!isMotionReduced && RISE}>
          <Prompts />
        </Animated.View>
      </View>
    </ScrollView>
  );
}

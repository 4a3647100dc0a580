import { useRef } from 'react';
import { noop } from 'es-toolkit';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { ASSISTANT_SMART_PROMPT_SUGGESTIONS } from '@common/constants/assistant';
import {
  Common_GetSmartPromptsDocument,
  Common_RecordSmartPromptClickDocument,
  Common_RecordSmartPromptImpressionsDocument,
  type Common_GetSmartPromptsQuery,
} from '@common/generated/graphql';

export type SmartPrompt = Pick<
  NonNullable<Common_GetSmartPromptsQuery['smartPrompts']>[number],
  'id' | 'promptText' | 'promptSegments'
>;

/** Fewer from the server look like a fault beside the fixed ones. */
const MIN_COUNT = 3;

const FIXED_PROMPTS: readonly SmartPrompt[] = ASSISTANT_SMART_PROMPT_SUGGESTIONS.map(({ prompt }, index) => ({
  id: `hardcoded-${index}`,
  promptText: prompt,
}));

/** The questions that a new chat offers: the household's own, or else fixed ones. */
export function useSmartPrompts(limit = 5, enabled = true) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetSmartPromptsDocument, {
    variables: { limit },
    skip: !enabled,
  });
  const own = enabled ? (data?.smartPrompts ?? []) : [];
  const isUsingSmartPrompts = own.length >= MIN_COUNT;
  return {
    prompts: isUsingSmartPrompts ? own : FIXED_PROMPTS.slice(0, limit),
    isUsingSmartPrompts,
    isLoadingInitialData: enabled && isLoadingInitialData,
    error: enabled ? error : undefined,
    refetch,
  };
}

/** Tells the server which of its prompts were shown, each once, and which were pressed. Nobody waits for it. */
export function useSmartPromptTracking() {
  const recordImpressions = useWrite(Common_RecordSmartPromptImpressionsDocument);
  const recordClick = useWrite(Common_RecordSmartPromptClickDocument);
  const reported = useRef(new Set<string>());

  const trackImpressions = useStableCallback((prompts: readonly SmartPrompt[]) => {
    const promptIds = prompts.map(({ id }) => id).filter((id) => !reported.current.has(id));
    if (promptIds.length === 0) return;
    for (const id of promptIds) reported.current.add(id);
    recordImpressions({ promptIds }).catch(noop);
  });
  const trackClick = useStableCallback(({ id }: SmartPrompt) => void recordClick({ promptId: id }).catch(noop));

  return { trackImpressions, trackClick };
}

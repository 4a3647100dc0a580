/*
 * Gives a function that opens the assistant as a modal, passing on the source and an optional
 * first message as the screen's props.
 */
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { AssistantScreenRoute } from '@/screens/assistant/routes';
import type { AppScreenSource } from '@common/constants/analytics';

interface Opening {
  source: AppScreenSource;
  /** Asked on the member's behalf, in a new chat. */
  initialMessage?: string;
}

export function useOpenAssistant() {
  const { showModal } = useNavigation();
  return useStableCallback((opening: Opening) => showModal(AssistantScreenRoute, opening));
}

import { createContext, use, useState, type PropsWithChildren, type RefObject } from 'react';
import { shallowEqual } from 'react-redux';
import type { AppScreenSource } from '@common/constants/analytics';
import type { Common_GetMessageThreadsQuery, TriggerSource } from '@common/generated/graphql';
import type { ReasoningState } from './reasoning/reasoningState';

export interface OutgoingMessage {
  content: string;
  fromRecommendedPrompt?: boolean;
  triggerSource: TriggerSource;
}

export interface AssistantScreenValue {
  /** Absent in a new chat. A placeholder until the server has made the thread. */
  threadId?: string;
  /** Without an id it starts a new chat. */
  setThreadId: (threadId?: string) => void;
  messageThreads: NonNullable<Common_GetMessageThreadsQuery['messageThreads']>;
  source?: AppScreenSource;
  isFirstWelcomeMessage: boolean;
  setIsFirstWelcomeMessage: (isFirst: boolean) => void;
  shouldShowOptInModal: boolean;
  showCancelButton: boolean;
  cancelResponse: () => void;
  /** False while the thread is busy with another message. */
  sendMessage: (message: OutgoingMessage) => boolean;
  /** Only while the last reply has failed. */
  retryLastErroredMessage?: () => void;
  reasoningStateRef: RefObject<ReasoningState | null>;
}

const AssistantScreenContext = createContext<AssistantScreenValue | undefined>(undefined);

/** Gives one value that changes only with a field of it, so that a streamed reply redraws none of its readers. */
export function AssistantScreenProvider({ children, ...fields }: PropsWithChildren<AssistantScreenValue>) {
  const [value, setValue] = useState(fields);
  if (!shallowEqual(value, fields)) setValue(fields);
  return <AssistantScreenContext value={value}>{children}</AssistantScreenContext>;
}

const useAssistantScreenContextSafe = () => use(AssistantScreenContext);

export function useAssistantScreenContext() {
  const value = useAssistantScreenContextSafe();
  if (!value) throw new Error('useAssistantScreenContext must be used within an AssistantScreenContext');
  return value;
}

/*
 * Tells the components inside a group of messages where that group stands in the thread and
 * whether its reply was stopped, without passing it down as props. The provider is given the
 * position, and the hook reads it from the nearest provider above.
 */
import { createContext, use, useMemo, type PropsWithChildren } from 'react';

/** Where a group of messages stands in its thread. */
export interface MessageListGroupPosition {
  /** The oldest. */
  isFirstGroup: boolean;
  /** The newest. */
  isLastGroup: boolean;
  /** The member stopped its reply. */
  isCancelled: boolean;
}

const MessageListGroupContext = createContext<MessageListGroupPosition | undefined>(undefined);

export function MessageListGroupContextProvider({
  isFirstGroup,
  isLastGroup,
  isCancelled,
  children,
}: PropsWithChildren<MessageListGroupPosition>) {
  // Keeps the same object while the three flags are equal, so that readers aren't redrawn with
  // each render of the provider.
  const value = useMemo(() => ({ isFirstGroup, isLastGroup, isCancelled }), [isFirstGroup, isLastGroup, isCancelled]);
  return <MessageListGroupContext value={value}>{children}</MessageListGroupContext>;
}

export function useMessageListGroupContext() {
  const value = use(MessageListGroupContext);
  if (!value) throw new Error('useMessageListGroupContext must be used within a MessageListGroupContext');
  return value;
}

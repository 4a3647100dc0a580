/*
 * Flattens a run of the member's messages into blocks for the shared group layout, and computes
 * them again only when the messages change.
 */
import { useMemo } from 'react';
import { getBlocksFromMessages } from '../components/messageBlocks';
import type { MessageGroup } from '../messages/groupMessages';
import { MessageListGroupBase } from './MessageListGroupBase';

/** What the member wrote in a row. */
export function UserMessageListGroup({ messages }: { messages: MessageGroup }) {
  const blocks = useMemo(() => getBlocksFromMessages(messages), [messages]);
  return <MessageListGroupBase type="UserMessage" blocks={blocks} />;
}

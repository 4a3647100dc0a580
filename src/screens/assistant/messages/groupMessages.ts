import { isUserMessage, type Message } from '../thread/threadMessages';

export type MessageGroup = [Message, ...Message[]];

const getAuthor = (message: Message) => (message.__typename === 'UserMessage' ? message.user?.id : undefined);

/** Replies and their steps stand together, and so does what one member has written in a row. */
function messagesBelongInSameGroup(first: Message, next: Message) {
  if (!isUserMessage(first) && !isUserMessage(next)) return true;
  return first.__typename === next.__typename && getAuthor(first) === getAuthor(next);
}

export function groupMessages(messages: readonly Message[]) {
  const groups: MessageGroup[] = [];
  for (const message of messages) {
    const group = groups.at(-1);
    if (group && messagesBelongInSameGroup(group[0], message)) group.push(message);
    else groups.push([message]);
  }
  return groups;
}

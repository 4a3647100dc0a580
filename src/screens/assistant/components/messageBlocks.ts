import type { Maybe } from '@common/lib/guards';
import { BLOCKS, TextBlock } from '../blocks/blockDefinitions';

interface BlockOrigin {
  /** The `__typename` of the message that holds the block. */
  messageType?: string;
  messageId: string;
}

interface MessageContent extends BlockOrigin {
  content: string;
}

export interface RawMessageBlock extends MessageContent {
  type: string;
  /** The message ends within the block: more of it may be on its way. */
  incomplete: boolean;
}

export interface MessageBlock extends BlockOrigin {
  type: string;
  /** What the parse function of the type's definition returned. */
  data: unknown;
  incomplete: boolean;
}

const WHOLE_MESSAGE = /^(\S+)\s+(\S[^]*)$/;
/** A fence opens only before a character. Any other three backticks belong to the prose. */
const SECTIONS = /```(?<tag>\S+)(?<body>[^]*?)(?<end>```|$)|[^]+?(?=```\S|$)/g;

/** Cuts a message into its prose and its fenced blocks, in their order. */
function parseMessageContentToBlocks({ content, ...origin }: MessageContent): RawMessageBlock[] {
  // Only the server writes blocks. What a member writes is shown as it stands.
  if (origin.messageType === 'UserMessage') {
    const text = content.trim();
    return text ? [{ ...origin, type: TextBlock.type, content: text, incomplete: false }] : [];
  }
  const [, word = '', rest = ''] = WHOLE_MESSAGE.exec(content.trim()) ?? [];
  if (word.slice(1, -1).includes(':') && BLOCKS.has(word)) {
    return [{ ...origin, type: word, content: rest, incomplete: false }];
  }
  return Array.from(content.matchAll(SECTIONS), ([text, tag, body, end]) => ({
    ...origin,
    type: tag ?? TextBlock.type,
    content: (body ?? text).trim(),
    incomplete: tag !== undefined && end === '',
  })).filter((block) => block.content !== '');
}

/** Leaves out blocks of an unknown type, and those whose content makes no data (yet). */
const parseRawBlocks = (blocks: readonly RawMessageBlock[]): MessageBlock[] =>
  blocks.flatMap(({ content, ...block }) => {
    try {
      const definition = BLOCKS.get(block.type);
      return definition ? { ...block, data: definition.parse(content, block.incomplete) } : [];
    } catch {
      return [];
    }
  });

export const getBlocksFromMessageContent = (message: MessageContent) =>
  parseRawBlocks(parseMessageContentToBlocks(message));

export const getBlocksFromMessages = (
  messages: readonly { __typename?: string; id: string; content?: Maybe<string> }[],
) =>
  messages.flatMap(({ __typename: messageType, id: messageId, content }) =>
    getBlocksFromMessageContent({ messageType, messageId, content: content ?? '' }),
  );

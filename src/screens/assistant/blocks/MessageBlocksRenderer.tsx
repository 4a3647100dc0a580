import { View } from 'react-native';
import { ErrorBoundary } from '@/lib/errors/ErrorBoundary';
import { BlockRenderer } from '../components/BlockRenderer';
import { BLOCK_RENDERERS } from '../components/blockRenderers';
import type { MessageBlock } from '../components/messageBlocks';
import { useMessageListGroupContext } from '../MessageListGroupContext';
import { TextBlock } from './blockDefinitions';
import { CancelledResponseNotice, MessageError } from './MessageNotices';

interface Props {
  blocks: readonly MessageBlock[];
  /** The group's kind of message. */
  type: string;
}

/** The blocks of one group, each of which may fail alone. */
export function MessageBlocksRenderer({ blocks, type }: Props) {
  const { isCancelled } = useMessageListGroupContext();
  // The rest of a cut-off table or chart will never come.
  const shown = isCancelled ? blocks.filter((block) => block.type === TextBlock.type || !block.incomplete) : blocks;

  return (
    <View className="gap-default">
      {shown.map((block, index) => (
        <ErrorBoundary key={`${index} ${block.type}`} errorComponent={<MessageError />}>
          <BlockRenderer
            block={block}
            blockRenderers={BLOCK_RENDERERS}
            previousBlockInGroup={shown[index - 1]}
            nextBlockInGroup={shown[index + 1]}
            messageType={type}
          />
        </ErrorBoundary>
      ))}
      {isCancelled && <CancelledResponseNotice />}
    </View>
  );
}

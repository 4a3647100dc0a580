/*
 * Placeholder shapes for the assistant while its data loads: a conversation, a column of prompt
 * cards or a single title bar. They hold no state, and carry the progressbar role so that screen
 * readers can tell that something is loading.
 */
import { View } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';

/** The outline of a conversation. */
function AssistantLoadingMessage() {
  return (
    <View role="progressbar" aria-label="Loading" className="gap-default px-default py-2xs">
      <QelSkeleton className="h-5 w-[175px] self-center" />
      <QelSkeleton className="h-12 w-[200px] self-end" />
      <View className="gap-sm">
        <QelSkeleton className="h-5 w-[280px] max-w-full" />
        <QelSkeleton className="h-5 w-[264px] max-w-full" />
        <QelSkeleton className="h-5 w-[120px]" />
      </View>
    </View>
  );
}

/**
 * Height and gap match the minimum height of SmartPromptCard and the gap between the real cards,
 * so little moves when they arrive. The index is a good enough key, as the bars are all alike.
 */
export function PromptsSkeleton({ count }: { count: number }) {
  return (
    <View role="progressbar" aria-label="Loading" className="gap-sm">
      {Array.from({ length: count }, (_, index) => (
        <QelSkeleton key={index} className="h-12 rounded-lg" />
      ))}
    </View>
  );
}

/** What stands in the place of a chat, or of a new one, until it is known what to show. */
export function AssistantEmptyStateSkeleton({ hasThread = false }: { hasThread?: boolean }) {
  // The wrapper has no role of its own, because the outline inside already carries it.
  if (hasThread) {
    return (
      <View className="flex-1 pt-default">
        <AssistantLoadingMessage />
      </View>
    );
  }
  return (
    <View role="progressbar" aria-label="Loading" className="flex-1 items-center p-default">
      <QelSkeleton className="h-8 w-40" />
    </View>
  );
}

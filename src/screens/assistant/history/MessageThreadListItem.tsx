/*
 * Draws one message thread as a pressable row of a list, and declares the fragment with the fields
 * of its data. The row holds no state: the parent says whether it is selected and where it stands,
 * and handles the press.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { cn } from '@/theme/classNames';
import { ASSISTANT } from '@common/copy/assistant';
import type { Mobile_MessageThreadListItemFieldsFragment } from '@common/generated/graphql';

// The type of `messageThread` is generated under this fragment's name, so a change of fields here
// needs the types generated again.
gql(`
  fragment Mobile_MessageThreadListItemFields on MessageThread {
    id
    subject
    createdAt
    lastMessageSentAt
    hasOutstandingAssistantRequests
  }
`);

interface Props {
  messageThread: Mobile_MessageThreadListItemFieldsFragment;
  onPress: () => void;
  isSelected: boolean;
  /**
   * Independent of `isLast`: a lone row sets both, which rounds all its corners and leaves out the
   * divider.
   */
  isFirst: boolean;
  isLast: boolean;
}

export function MessageThreadListItem({ messageThread, onPress, isSelected, isFirst, isLast }: Props) {
  // Only a null or undefined subject gives the placeholder; an empty one stays empty.
  return (
    <QelPressable
      aria-current={isSelected}
      onPress={onPress}
      className={cn(
        'mx-default min-h-12 flex-row items-center gap-sm bg-background-primary px-default py-sm active:bg-background-secondary web:hover:bg-background-secondary',
        isFirst && 'rounded-t-lg',
        isLast && 'rounded-b-lg',
      )}
    >
      <QelText numberOfLines={2} className="flex-1">
        {messageThread.subject ?? ASSISTANT.MESSAGE_THREAD_SUBJECT_PLACEHOLDER}
      </QelText>
      {isSelected && <Icon name="check" size={16} color="content.secondary" />}
      {!isLast && <View className="absolute right-0 bottom-0 left-default h-px bg-divider-primary" />}
    </QelPressable>
  );
}

/*
 * Lists a form's picked files and ends with a row that opens the picker. Pressing a file shows it
 * in the viewer, which receives the item's `remove` as its delete handler, so a confirmed deletion
 * acts on the form's own list.
 */
import { View } from 'react-native';
import { useNavigation } from '@/navigation/useNavigation';
import { AttachmentDetailScreenRoute } from '../routes';
import { AttachmentListItem } from './AttachmentListItem';
import type { AttachmentItem, LocalAttachment } from './attachments';

type Props = {
  /**
   * Each `value.uri` must be unique, because it serves as the row's key.
   */
  attachments: readonly AttachmentItem<LocalAttachment>[];
  showImagePicker: () => void;
  maxAttachments: number;
};

/** Picked files that a form will send in its own way. */
export function AttachmentsList({ attachments, showImagePicker, maxAttachments }: Props) {
  const { showModal } = useNavigation();
  return (
    <View className="gap-sm">
      {attachments.map(({ value, remove }) => (
        <AttachmentListItem
          key={value.uri}
          filename={value.name}
          fileSizeBytes={value.size}
          onPress={() => showModal(AttachmentDetailScreenRoute, { attachment: value, handleDelete: remove })}
        />
      ))}
      <AttachmentListItem isPlaceholder isDisabled={attachments.length >= maxAttachments} onPress={showImagePicker} />
    </View>
  );
}

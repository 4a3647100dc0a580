/*
 * Lists a transaction's attachments, including those still uploading, with an optional row that
 * adds one more. A press opens a picture in the detail screen by its id and a PDF by its address.
 * After a deletion there, the caller is told and the item is removed from the list.
 */
import { View } from 'react-native';
import { linkingOpenUrl } from '@/lib/links/openURL';
import { useNavigation } from '@/navigation/useNavigation';
import { MAX_ATTACHMENTS_PER_TRANSACTION } from '@common/rules/limits';
import { TransactionAttachmentDetailScreenRoute } from '../routes';
import { AttachmentListItem, type AttachmentListItemProps } from './AttachmentListItem';
import { type AttachmentItem, type ListedAttachment } from './attachments';

type ItemProps = Pick<AttachmentListItemProps, 'onPress' | 'isPlaceholder' | 'isDisabled'> & {
  attachment?: ListedAttachment;
};

/**
 * A file without an id counts as still uploading. The add row has no attachment either, so it is
 * excepted, or it would show a spinner and refuse presses.
 */
function TransactionAttachmentListItem({ attachment, ...props }: ItemProps) {
  return (
    <AttachmentListItem
      {...props}
      filename={attachment?.filename}
      fileSizeBytes={attachment?.sizeBytes}
      isUploading={!props.isPlaceholder && !attachment?.id}
    />
  );
}

type Props = {
  attachments: readonly AttachmentItem<ListedAttachment>[];
  showImagePicker: () => void;
  afterDelete?: () => void;
  useUploadButton?: boolean;
};

export function TransactionAttachmentsList(props: Props) {
  const { attachments, showImagePicker, afterDelete, useUploadButton: hasUploadButton = true } = props;
  const { showModal } = useNavigation();

  function open({ value: { id, extension, originalAssetUrl }, remove }: AttachmentItem<ListedAttachment>) {
    if (!id) return;
    // A PDF bypasses the picture viewer, and with it the viewer's delete button.
    if (extension === 'pdf') return void linkingOpenUrl(originalAssetUrl);
    showModal(TransactionAttachmentDetailScreenRoute, {
      attachmentId: id,
      // Runs only once the deletion has succeeded, so a failed one leaves the row in place.
      afterDelete() {
        afterDelete?.();
        remove();
      },
    });
  }

  // The key includes the address because uploads have no id yet and would otherwise share one key.
  return (
    <View className="gap-sm">
      {attachments.map((item) => (
        <TransactionAttachmentListItem
          key={`${item.value.id}-${item.value.originalAssetUrl}`}
          attachment={item.value}
          onPress={() => open(item)}
        />
      ))}
      {hasUploadButton && (
        <TransactionAttachmentListItem
          isPlaceholder
          isDisabled={attachments.length >= MAX_ATTACHMENTS_PER_TRANSACTION}
          onPress={showImagePicker}
        />
      )}
    </View>
  );
}

/*
 * Connects the image picker to the list of files picked for a form. The list's add row opens the
 * picker, and the chosen file is converted and passed to `onAddAttachment`. The field keeps no
 * files itself, so a new row appears only when the form passes a longer `value`.
 */
import { View } from 'react-native';
import { useImagePicker } from '@/components/kit/media/useImagePicker';
import { QelText } from '@/components/qel/QelText';
import type { ImageRequest } from '@/platform/imagePicker';
import { toLocalAttachment, type AttachmentItem, type LocalAttachment } from './attachments';
import { AttachmentsList } from './AttachmentsList';

type Props = {
  value: readonly AttachmentItem<LocalAttachment>[];
  onAddAttachment: (attachment: LocalAttachment) => void;
  label?: string;
  mediaType?: ImageRequest['mediaType'];
  /**
   * The add row is disabled from this many files on, so by default after the third.
   */
  maxAttachments?: number;
};

export function AttachmentField(props: Props) {
  const { value, onAddAttachment, label = 'Attachments', mediaType = 'mixed', maxAttachments = 3 } = props;
  const [ImagePickerSheet, { show }] = useImagePicker({
    mediaType,
    onResponse: (file) => onAddAttachment(toLocalAttachment(file)),
  });

  return (
    <View className="gap-xs">
      <QelText size="sm" weight="medium" color="secondary">
        {label}
      </QelText>
      <AttachmentsList attachments={value} showImagePicker={show} maxAttachments={maxAttachments} />
      <ImagePickerSheet />
    </View>
  );
}

/*
 * Shows a form's attachments under a label and adds to them through the image picker. The list's
 * add button opens the sheet; a picked file is converted, checked for size and handed to the
 * caller. No file is kept here: the caller owns `value` and must pass the longer list back for the
 * new file to appear.
 */
import { View } from 'react-native';
import { useImagePicker } from '@/components/kit/media/useImagePicker';
import { QelText } from '@/components/qel/QelText';
import type { ImageRequest } from '@/platform/imagePicker';
import {
  alertIfTooLarge,
  toLocalAttachment,
  type AttachmentItem,
  type LocalAttachment,
} from '../attachments/attachments';
import { AttachmentsList } from '../attachments/AttachmentsList';

export type { LocalAttachment };

type Props = {
  value: readonly AttachmentItem<LocalAttachment>[];
  onAddAttachment: (attachment: LocalAttachment) => void;
  label?: string;
  mediaType?: ImageRequest['mediaType'];
  maxAttachments?: number;
};

/** The files that a form will send, with their limits in number and size. */
export function AttachmentField(props: Props) {
  const { value, onAddAttachment, label = 'Attachments', mediaType = 'mixed', maxAttachments = 3 } = props;
  const [ImagePickerSheet, { show }] = useImagePicker({
    mediaType,
    onResponse(picked) {
      const file = toLocalAttachment(picked);
      // A file that is too large ends here: the form isn't told of it.
      if (!alertIfTooLarge(file)) onAddAttachment(file);
    },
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

/*
 * Draws one row of an attachment list: a finished file, a file being uploaded or the row that adds
 * another. The flags alone decide the look and whether it can be pressed, and the caller decides
 * what a press does. Icon and text take their colours from the pressed state, so they change
 * together.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { ATTACHMENTS } from '@common/copy/attachments';
import { formatFileSize } from './attachments';

export type AttachmentListItemProps = {
  onPress: () => void;
  filename?: string;
  /**
   * Unset or 0 leaves out the line with the size.
   */
  fileSizeBytes?: number;
  /** The row that adds a file. */
  isPlaceholder?: boolean;
  /**
   * Blocks presses without dimming the row, whereas `isDisabled` does both. The spinner takes the
   * icon's place.
   */
  isUploading?: boolean;
  isDisabled?: boolean;
};

export function AttachmentListItem(props: AttachmentListItemProps) {
  const { onPress, filename, fileSizeBytes, isPlaceholder, isUploading, isDisabled } = props;
  return (
    <QelPressable
      aria-busy={isUploading}
      disabled={isUploading || isDisabled}
      onPress={onPress}
      className={cn('focus-ring-outside min-h-11 flex-row items-center gap-sm rounded-md', isDisabled && 'opacity-50')}
    >
      {({ pressed }) => {
        const ink = pressed ? 'content.link' : 'content.primary';
        // The chevron is kept for files that can be opened, so neither the add row nor an upload
        // has one.
        return (
          <>
            <View
              className={cn(
                'size-10 items-center justify-center rounded-md',
                pressed ? 'bg-background-info' : 'bg-background-secondary',
              )}
            >
              {isUploading ? (
                <QelSpinner size="xs" accessibilityLabel="Uploading" />
              ) : (
                <Icon name={isPlaceholder ? 'plus' : 'paperclip'} color={ink} />
              )}
            </View>
            <View className="flex-1">
              <QelText numberOfLines={1} color={pressed ? 'link' : 'primary'}>
                {isPlaceholder ? ATTACHMENTS.ADD_ATTACHMENT : filename}
              </QelText>
              {!!fileSizeBytes && (
                <QelText size="sm" color={pressed ? 'link' : 'secondary'}>
                  {formatFileSize(fileSizeBytes)}
                </QelText>
              )}
            </View>
            {!isPlaceholder && !isUploading && <Icon name="chevron-right" color={ink} />}
          </>
        );
      }}
    </QelPressable>
  );
}

/*
 * Shows the photo on black above two equally wide buttons, one to drop it and one to send it. It
 * keeps no state: both presses go to the parent, which takes the preview away by clearing its
 * photo.
 */
import { Image, View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';

type Props = { uri: string; onDiscard: () => void; onConfirm: () => void };

/** The photo, to be looked over before it is sent. */
export function PhotoPreview({ uri, onDiscard, onConfirm }: Props) {
  // The image is contained and not cropped, so a long receipt can be checked to its edges.
  return (
    <View className="absolute inset-0 gap-default bg-black p-default pb-16">
      <Image aria-label="Your photo" source={{ uri }} resizeMode="contain" className="w-full flex-1" />
      <QelView className="w-full max-w-form flex-row justify-between gap-default self-center">
        <QelButton size="lg" rounded="pill" className="flex-1" onPress={onDiscard}>
          Retake
        </QelButton>
        <QelButton size="lg" rounded="pill" variant="primary" className="flex-1" onPress={onConfirm}>
          Upload
        </QelButton>
      </QelView>
    </View>
  );
}

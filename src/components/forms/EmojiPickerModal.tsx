/*
 * Shows an emoji selector in a slide-over, hands the picked emoji to the caller and closes;
 * cancelling closes it without a report.
 */
import { EmojiSelector } from '@/components/kit/inputs/EmojiSelector';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';

export function EmojiPickerModal({ onEmojiSelected }: { onEmojiSelected: (emoji: string) => void }) {
  const { goBack } = useNavigation();
  const { color } = useTheme();

  return (
    <SlideOverModal containerStyle={{ flex: 1, paddingTop: 6 }}>
      <EmojiSelector
        showHistory={false}
        columns={8}
        themeColor={color.orange9}
        onCancel={goBack}
        onEmojiSelected={(emoji) => {
          // The caller has the emoji before the modal begins to close.
          onEmojiSelected(emoji);
          goBack();
        }}
      />
    </SlideOverModal>
  );
}

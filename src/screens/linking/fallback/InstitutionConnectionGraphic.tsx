/*
 * Draws the app's logo and a neutral institution tile, with an arrow each way between them. It
 * takes no props and is hidden from screen readers, so the text around it has to carry the
 * meaning.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QuorvanLogoSquare } from '@/components/kit/media/QuorvanLogoSquare';

/** The app and any institution, exchanging data. */
export function InstitutionConnectionGraphic() {
  return (
    <View aria-hidden className="flex-row items-center gap-default">
      <QuorvanLogoSquare width={48} />
      <View>
        <Icon name="arrow-right" size={24} color="gray9" />
        <Icon name="arrow-left" size={24} color="gray9" />
      </View>
      <View className="size-12 items-center justify-center rounded-md bg-background-tertiary">
        <Icon name="landmark" size={28} />
      </View>
    </View>
  );
}

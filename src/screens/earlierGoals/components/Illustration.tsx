import { Image } from 'expo-image';
import { View } from 'react-native';
import { resolveGoalsAssetUrl, SAVINGS_GOALS_EMPTY_STATE_IMAGES } from '@/screens/savingsGoals/shared/goalPictures';
import { useTheme } from '@/theme/useTheme';

/** The drawing of a part of the update. */
export function Illustration() {
  const { uiTheme } = useTheme();
  return (
    <View aria-hidden>
      <Image
        source={resolveGoalsAssetUrl(SAVINGS_GOALS_EMPTY_STATE_IMAGES[uiTheme].hero)}
        contentFit="cover"
        style={{ width: '100%', aspectRatio: 362 / 224, borderRadius: 12 }}
      />
    </View>
  );
}

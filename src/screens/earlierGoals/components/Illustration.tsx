/*
 * Shows a decorative picture, hidden from screen readers, whose file name joins the drawing's name
 * and the current theme.
 */
import { Image } from 'expo-image';
import { View } from 'react-native';
import { resolveGoalsAssetUrl } from '@/screens/savingsGoals/shared/goalPictures';
import { useTheme } from '@/theme/useTheme';
import type { GoalDrawing } from '@common/rules/goalDrawings';

/** The drawing of a part of the update. */
export function Illustration({ name }: { name: GoalDrawing }) {
  const { uiTheme } = useTheme();
  // The fixed ratio gives the picture its height from its width: 362 wide makes 224 high.
  return (
    <View aria-hidden className="overflow-hidden rounded-lg bg-background-secondary">
      <Image
        source={resolveGoalsAssetUrl(`goals-${name}-${uiTheme}.svg`)}
        contentFit="cover"
        style={{ width: '100%', aspectRatio: 362 / 224 }}
      />
    </View>
  );
}

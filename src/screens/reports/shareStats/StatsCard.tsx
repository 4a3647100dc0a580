/*
 * Lays out the picture of the statistics as a centred column on a gradient that runs from the
 * bottom left to the top right. Title, subtitle, image and footer come from the caller, and the
 * site's host closes the column. Sizes are fixed, so the card doesn't depend on the width of the
 * screen.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { View } from 'react-native';
import { Image } from '@/components/kit/media/Image';
import { QelText } from '@/components/qel/QelText';
import { getUserFacingHost } from '@/lib/links/externalUrls';
import { Gradient } from '@/theme/styleHelpers';

/**
 * The padding is inside this width: 265 less 19 on both sides leaves 227, enough for the picture's
 * 200.
 */
const COLUMN_WIDTH = 265;
const PADDING = 19;
const PICTURE_WIDTH = 200;

/**
 * An empty imageUri or footer is left out like a missing one. An empty subtitle still takes its
 * place in the column, as only undefined removes it.
 */
type Props = { title?: string; subtitle?: string; footer?: string; imageUri?: string };

/** The picture of a review's statistics in its frame. */
export function StatsCard({ title, subtitle, footer, imageUri }: Props) {
  // Font scaling is off, so the reader's text size setting can't change the lines of the picture.
  // The const assertion keeps the literal types that the text props expect.
  const text = { color: 'white', allowFontScaling: false, className: 'text-center' } as const;
  return (
    <View className="overflow-hidden rounded-sm shadow-md">
      <LinearGradient colors={Gradient.primary} start={{ x: 0, y: 1 }} end={{ x: 1, y: 0 }}>
        <View className="items-center gap-default" style={{ width: COLUMN_WIDTH, padding: PADDING }}>
          <QelText {...text} size="sm" weight="bold">
            {title}
          </QelText>
          {subtitle !== undefined && (
            <QelText {...text} size="xs">
              {subtitle}
            </QelText>
          )}
          {!!imageUri && (
            <View className="overflow-hidden rounded-lg">
              <Image auto source={{ uri: imageUri }} width={PICTURE_WIDTH} />
            </View>
          )}
          {!!footer && (
            <QelText {...text} size="xs">
              {footer}
            </QelText>
          )}
          <QelText {...text} size="2xs" style={{ letterSpacing: 0.3 }}>
            {getUserFacingHost('landing')}
          </QelText>
        </View>
      </LinearGradient>
    </View>
  );
}

import type { Ref } from 'react';
import { Image, StyleSheet, View, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import { MeasureView } from '../layout/MeasureView';
import { Text } from '../text/Text';
import { Pages, type PagesHandle } from './Pages';

export type CarouselPage = {
  /** Also the page's key. */
  title: string;
  subtitle?: string;
  image: ImageSourcePropType | { url: string };
};

type Props = {
  pages: readonly CarouselPage[];
  onPageChange?: (index: number) => void;
  style?: StyleProp<ViewStyle>;
  pageStyle?: StyleProp<ViewStyle>;
  ref?: Ref<PagesHandle>;
};

const toSource = (image: CarouselPage['image']) =>
  typeof image === 'object' && 'url' in image ? { uri: image.url } : image;

/** The illustrated pages of a tour. */
export function PagedCarousel({ pages, onPageChange, style, pageStyle, ref }: Props) {
  return (
    <Pages ref={ref} containerStyle={style} onScrollEnd={onPageChange}>
      {pages.map(({ title, subtitle, image }) => (
        <View key={title} className="mb-xl flex-1 px-xs" style={pageStyle}>
          <View className="mb-2xl gap-2xs">
            <Text role="heading" size="xlarge" fontStyle="medium" className="text-center">
              {title}
            </Text>
            {!!subtitle && <Text className="text-center">{subtitle}</Text>}
          </View>
          <MeasureView style={styles.imageBox}>
            {(box) =>
              box && (
                <Image
                  source={toSource(image)}
                  resizeMode="contain"
                  style={[
                    styles.image,
                    { width: Math.min(box.width, box.height), height: Math.min(box.width, box.height) },
                  ]}
                />
              )
            }
          </MeasureView>
        </View>
      ))}
    </Pages>
  );
}

export const PagedCarouselWithRef = PagedCarousel;

const styles = StyleSheet.create({
  // A browser would start dragging the picture itself instead of the page.
  imageBox: { flex: 1, alignItems: 'center', pointerEvents: 'none' },
  image: { position: 'absolute', borderRadius: 16 },
});

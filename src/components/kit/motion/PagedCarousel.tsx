/*
 * Lays out pages of a title, an optional subtitle and a picture, and leaves the paging to `Pages`.
 * Each page measures the room left below its text, and the picture becomes the largest square that
 * fits there.
 */
import { isValidElement, type ReactElement, type Ref } from 'react';
import { Image, StyleSheet, View, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';
import { MeasureView } from '../layout/MeasureView';
import { Text } from '../text/Text';
import { Pages, type PagesHandle } from './Pages';

export type CarouselPage = {
  /** Also the page's key. */
  title: string;
  /**
   * An empty string counts as none and renders nothing.
   */
  subtitle?: string;
  /** An element fills the square that a picture would take. */
  image: ImageSourcePropType | { url: string } | ReactElement;
};

type Props = {
  pages: readonly CarouselPage[];
  onPageChange?: (index: number) => void;
  style?: StyleProp<ViewStyle>;
  pageStyle?: StyleProp<ViewStyle>;
  /**
   * Gives the handle of `Pages`, to read the active page or turn to another.
   */
  ref?: Ref<PagesHandle>;
};

/**
 * `side` is the shorter edge of the measured box: 320 by 240 gives 240. Until there is a box,
 * nothing is drawn.
 */
function Picture({ image, side }: { image: CarouselPage['image']; side: number }) {
  const box = [styles.image, { width: side, height: side }];
  // Elements are objects too, so they have to be sorted out before the rest is treated as an image
  // source.
  if (isValidElement(image)) return <View style={box}>{image}</View>;
  // A bundled image can be a plain number, on which `in` would throw; hence the `typeof` test
  // first.
  const source = typeof image === 'object' && 'url' in image ? { uri: image.url } : image;
  return <Image source={source} resizeMode="contain" style={box} />;
}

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
            {(box) => box && <Picture image={image} side={Math.min(box.width, box.height)} />}
          </MeasureView>
        </View>
      ))}
    </Pages>
  );
}

/**
 * The same component under a second name; `ref` is an ordinary prop of it.
 */
export const PagedCarouselWithRef = PagedCarousel;

/**
 * The picture is positioned absolutely, so its size can't change the box it is measured from.
 */
const styles = StyleSheet.create({
  // A browser would start dragging the picture itself instead of the page.
  imageBox: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  image: { position: 'absolute', borderRadius: 16 },
});

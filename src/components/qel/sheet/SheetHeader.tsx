/*
 * Lays out the top bar of a bottom sheet as a row: a left side, a centre that takes the remaining
 * width, and a right side. SheetHeader flattens its children and sorts them by element type, so
 * slot elements go to the side they name and everything else lands in the centre in source order.
 * Class names, the scrollable flag and the scroll offset come from the sheet's context, so the
 * header must be rendered beneath its provider. On a scrollable sheet a shadow below the bar fades
 * in as the body moves.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { QelText } from '../QelText';
import { QelView } from '../QelView';
import { flattenFragments, isPart } from '../compound/slots';
import { useSheetContent } from './sheetContext';

const SHADOW_FADE_DISTANCE = 8;

type PartProps = { children?: ReactNode; className?: string };

/**
 * `side` is not used here: SheetHeader reads it from the element's props. The slot must therefore
 * be among the header's own children, directly or in a fragment, and not hidden inside another
 * component.
 */
export function SheetHeaderSlot({ children }: { side: 'left' | 'right'; children?: ReactNode }) {
  return children;
}

export function SheetTitle(props: PartProps) {
  return <QelText role="heading" size="lg" weight="medium" numberOfLines={1} {...props} />;
}

/**
 * The wrapper is rendered even without children, with `expanded` false, so a description that
 * arrives later changes a prop of a mounted view.
 */
export function SheetDescription({ children, className }: PartProps) {
  return (
    <ExpandableView expanded={Boolean(children)} mode="persistent" style={styles.description}>
      <QelText size="xs" color="secondary" numberOfLines={1} className={className}>
        {children}
      </QelText>
    </ExpandableView>
  );
}

function HeaderShadow() {
  const { scrollY } = useSheetContent();
  // Opacity follows the offset in a straight line and is clamped at both ends: 4 gives 0.5, 8 and
  // beyond give 1, and a negative offset from overscroll gives 0.
  const fade = useAnimatedStyle(() => ({ opacity: Math.min(1, Math.max(0, scrollY.get() / SHADOW_FADE_DISTANCE)) }));

  return (
    <Animated.View style={[styles.shadow, fade]}>
      <LinearGradient colors={['rgba(0,0,0,0.08)', 'rgba(0,0,0,0)']} style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}

/** Both sides are at least as wide as a header button, so the title is centred whichever of them is filled. */
export function SheetHeader({ children, className }: PartProps) {
  const { slots, scrollable } = useSheetContent();
  const parts = flattenFragments(children);
  // When two slots name the same side, `findLast` draws the later one; the earlier is not moved to
  // the centre, which leaves out slots altogether.
  const sides = parts.filter((part) => isPart(part, SheetHeaderSlot));

  return (
    <QelView className={slots.header({ className })} style={styles.header}>
      <QelView className="min-w-11 items-start">{sides.findLast(({ props }) => props.side === 'left')}</QelView>
      <QelView className="flex-1 items-center">{parts.filter((part) => !isPart(part, SheetHeaderSlot))}</QelView>
      <QelView className="min-w-11 items-end">{sides.findLast(({ props }) => props.side === 'right')}</QelView>
      {scrollable && <HeaderShadow />}
    </QelView>
  );
}

/**
 * The shadow hangs from the header's lower edge without taking space in the row, and lets touches
 * through to the body beneath it.
 */
const styles = StyleSheet.create({
  header: { pointerEvents: 'box-none' },
  description: { maxWidth: '100%' },
  shadow: { position: 'absolute', top: '100%', right: 0, left: 0, height: 6, pointerEvents: 'none' },
});

import BottomSheet, { BottomSheetScrollView, type BottomSheetBackdropProps } from '@gorhom/bottom-sheet';
import { useEffect, useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import { Keyboard, KeyboardAvoidingView, Modal, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { Easing, useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBackHandler } from '@/navigation/layer/back';
import { useCoverId } from '@/navigation/layer/overlays';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { cancelPress, ignoreSecondClick } from '@/platform/cancelPress';
import { isWeb } from '@/platform/device';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { SLIDE_MS, useSheetPresence, type SheetHandle } from './useSheetPresence';

/** A height at which the sheet rests: that of its content, or a share (0 to 1) of the most it may take. */
export type Detent = 'auto' | number;

/** A scroll view that hands a downward drag at its top over to the sheet. */
export const SheetScrollView = BottomSheetScrollView;

const SLIDE = { duration: SLIDE_MS, easing: Easing.out(Easing.cubic) };
const TOP_GAP = 24;
const DRAG_THRESHOLD = 8;
const ORIENTATIONS = ['portrait', 'landscape'] as const;

type PanelProps = {
  detents: readonly Detent[];
  maxWidth: number;
  centered: boolean;
  backgroundColor: string;
  children: ReactNode;
};

type SheetProps = PanelProps & { ref: Ref<SheetHandle>; label?: string; onDismiss?: () => void };

/**
 * The only file that knows the sheet library. The sheet lies in a platform modal: that keeps its owner's contexts,
 * covers bars and other modals, holds the focus and gives it back.
 */
export function Sheet({ ref, label, onDismiss, ...panel }: SheetProps) {
  const { phase, handle, didLeave } = useSheetPresence(onDismiss);
  const dismiss = () => void handle.dismiss();

  // The modal would lie over any screen that opens meanwhile. It steps aside until its own is back.
  const [isCovered, setIsCovered] = useState(false);
  useOnRouteBlur(() => setIsCovered(true));
  useOnRouteFocus(() => setIsCovered(false));
  const isShown = useOpenBeneathCover(phase !== 'closed' && !isCovered);

  useImperativeHandle(ref, () => handle, [handle]);
  useBackHandler(isShown, dismiss);
  useEffect(() => {
    if (!isShown) return;
    if (isWeb) ignoreSecondClick();
    else Keyboard.dismiss();
  }, [isShown]);

  if (!isShown) return null;

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={ORIENTATIONS}
      aria-label={label}
      // In the browser the back handler has Escape; hearing it here too would close two layers at a time.
      onRequestClose={isWeb ? undefined : dismiss}
    >
      <GestureHandlerRootView style={styles.fill}>
        <KeyboardAvoidingView behavior="padding" style={styles.fill}>
          <Panel {...panel} isClosing={phase === 'closing'} onRequestClose={dismiss} onClosed={didLeave} />
        </KeyboardAvoidingView>
      </GestureHandlerRootView>
    </Modal>
  );
}

/** On Android, a modal that opened while the lock is up would lie over it, so it waits. One that is open stays. */
function useOpenBeneathCover(isOpen: boolean) {
  const hasCover = useCoverId() !== undefined;
  const [wasShown, setWasShown] = useState(false);
  const isShown = isOpen && (wasShown || !hasCover);
  if (isShown !== wasShown) setWasShown(isShown);
  return isShown;
}

function Panel({
  detents,
  maxWidth,
  centered,
  backgroundColor,
  isClosing,
  onRequestClose,
  onClosed,
  children,
}: PanelProps & { isClosing: boolean; onRequestClose: () => void; onClosed: () => void }) {
  const sheet = useRef<BottomSheet>(null);
  const pressedAt = useRef(0);
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // In the dark theme the dimmed page is nearly as dark as the sheet, so an outline marks the edge.
  const edgeColor = useCSSColorVariable('divider.primary');
  const [roomHeight, setRoomHeight] = useState(window.height);
  const [contentHeight, setContentHeight] = useState(1);
  const index = useSharedValue(-1);
  const position = useSharedValue(roomHeight);

  const maxHeight = roomHeight - insets.top - TOP_GAP;
  const heights = detents.map((detent) => (detent === 'auto' ? contentHeight : Math.round(detent * maxHeight)));
  const snapPoints = [...new Set(heights)].sort((a, b) => a - b);
  const lowest = Math.min(...heights);
  const fitsContent = detents.includes('auto');
  const isCentered = centered && isWeb && window.width > 2 * maxWidth;

  // Between two detents the content follows the sheet, so that its footer stays at the bottom edge.
  const fillStyle = useAnimatedStyle(() => ({ height: Math.max(lowest, roomHeight - position.get()) }));

  useEffect(() => {
    if (isClosing) sheet.current?.forceClose();
  }, [isClosing]);

  return (
    // Takes the first focus: focusing a control that is still below the edge would scroll the page.
    <View
      tabIndex={-1}
      className="flex-1 overflow-hidden"
      onAccessibilityEscape={onRequestClose}
      onLayout={({ nativeEvent }) => setRoomHeight(nativeEvent.layout.height)}
    >
      <Backdrop animatedIndex={index} onPress={onRequestClose} />
      <BottomSheet
        ref={sheet}
        snapPoints={snapPoints}
        enableDynamicSizing={false}
        detached={isCentered}
        bottomInset={isCentered ? Math.max(0, (roomHeight - lowest) / 2) : 0}
        enablePanDownToClose={!isCentered}
        activeOffsetY={[-DRAG_THRESHOLD, DRAG_THRESHOLD]}
        animationConfigs={SLIDE}
        animatedIndex={index}
        animatedPosition={position}
        handleComponent={null}
        backgroundComponent={null}
        accessible={false}
        accessibilityRole={null}
        accessibilityLabel={null}
        style={[
          styles.sheet,
          isCentered && styles.centered,
          {
            backgroundColor,
            boxShadow: `0 0 0 1px ${edgeColor}`,
            marginHorizontal: Math.max(0, (window.width - maxWidth) / 2),
          },
        ]}
        onClose={onClosed}
      >
        {/* A leaving sheet takes no more presses: a double tap must not run its action twice. */}
        <View
          style={[styles.content, { pointerEvents: isClosing ? 'none' : 'auto' }]}
          onPointerDown={({ nativeEvent }) => {
            pressedAt.current = nativeEvent.pageY;
          }}
          // The sheet follows the mouse, so a drag ends on the control where it began, and would press it.
          onPointerUp={({ nativeEvent }) =>
            Math.abs(nativeEvent.pageY - pressedAt.current) > DRAG_THRESHOLD && cancelPress()
          }
        >
          {fitsContent ? (
            <View
              style={{ maxHeight }}
              onLayout={({ nativeEvent }) => setContentHeight(Math.max(1, nativeEvent.layout.height))}
            >
              {children}
            </View>
          ) : (
            <Animated.View style={fillStyle}>{children}</Animated.View>
          )}
        </View>
      </BottomSheet>
    </View>
  );
}

function Backdrop({
  animatedIndex,
  onPress,
}: Pick<BottomSheetBackdropProps, 'animatedIndex'> & { onPress: () => void }) {
  const backgroundColor = useCSSColorVariable('overlay.backdrop');
  const fade = useAnimatedStyle(() => ({ opacity: Math.min(1, Math.max(0, animatedIndex.get() + 1)) }));
  return (
    <Animated.View
      testID="sheet-backdrop"
      style={[StyleSheet.absoluteFill, { backgroundColor }, fade]}
      onStartShouldSetResponder={() => true}
      onResponderRelease={onPress}
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  sheet: { overflow: 'hidden', borderTopLeftRadius: 24, borderTopRightRadius: 24 },
  centered: { borderRadius: 24 },
  content: { position: 'absolute', top: 0, right: 0, left: 0 },
});

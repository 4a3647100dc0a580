import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { Modal, Platform, Pressable, StyleSheet } from 'react-native';
import { useReducedMotion } from '@/platform/motion';
import { useBackHandler } from '@/navigation/layer/back';
import { getFrontId } from '@/navigation/layer/events';
import { useLayerValue } from '@/navigation/layer/items';
import { ignoreSecondClick } from '@/platform/cancelPress';
import { ChoiceKeys } from '@/platform/ChoiceKeys';
import { cn } from '@/theme/classNames';

type Props = {
  label: string;
  visible: boolean;
  onRequestClose: () => void;
  /** Called once the menu has left the screen. */
  onClosed: () => void;
  isDimmed?: boolean;
  children: ReactNode;
};

/** The layer under action sheets and context menus: it holds the focus, and closes on Escape, back or a press beside it. */
export function MenuModal({ label, visible, onRequestClose, onClosed, isDimmed, children }: Props) {
  const isMotionReduced = useReducedMotion();
  const wasVisible = useRef(visible);
  useBackHandler(visible, onRequestClose);

  useEffect(ignoreSecondClick, [visible]);

  // A link may have opened another screen, which the menu would cover.
  const frontId = useLayerValue(getFrontId);
  const lastFrontId = useRef(frontId);
  const closeIfOpen = useEffectEvent(() => void (visible && onRequestClose()));
  useEffect(() => {
    if (lastFrontId.current !== frontId) closeIfOpen();
    lastFrontId.current = frontId;
  }, [frontId]);

  // iOS cannot present anything while a modal is still leaving, and in a browser the modal then gives the focus back,
  // which a form that opens sooner would lose to it. So there we wait for its own event, which Android doesn't have.
  useEffect(() => {
    if (wasVisible.current && !visible && Platform.OS === 'android') onClosed();
    wasVisible.current = visible;
  }, [visible, onClosed]);

  return (
    <Modal
      aria-label={label}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      // In a browser a fading modal would keep the focus from whatever the choice opens.
      animationType={isMotionReduced || Platform.OS === 'web' ? 'none' : 'fade'}
      visible={visible}
      // In a browser the back handler has Escape; hearing it here too would also close the screen below.
      onRequestClose={Platform.OS === 'web' ? undefined : onRequestClose}
      onDismiss={Platform.OS === 'android' ? undefined : onClosed}
    >
      <ChoiceKeys isInView={visible}>{children}</ChoiceKeys>
      <Pressable
        role="button"
        aria-label="Close menu"
        onPress={onRequestClose}
        className={cn(isDimmed && 'bg-overlay-backdrop')}
        style={[StyleSheet.absoluteFill, styles.backdrop]}
      />
    </Modal>
  );
}

const styles = StyleSheet.create({ backdrop: { zIndex: -1, cursor: 'auto' } });

/*
 * Fades and slides a card into place at the bottom of its parent when it mounts. One shared value,
 * `progress`, runs from 0 to 1 and drives both opacity and offset. The card shows the title, the
 * samples note and a main button that starts linking an account unless the caller passes its own.
 */
import { useEffect, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { Easing, interpolate, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { spacePx } from '@/theme/tokens';
import { SAMPLES_NOTE } from '@common/copy/general';
import { useLinkAccount } from './useLinkAccount';

const ENTRANCE = { duration: 600, easing: Easing.out(Easing.ease) };
/**
 * How far below its resting place the card starts, in pixels.
 */
const RISE = 3 * spacePx.default;

interface Props {
  title: string;
  /** Takes the place of "Add account". */
  button?: ReactNode;
  /**
   * Stands below the main button and doesn't replace it.
   */
  secondaryButton?: ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The prompt that rises from the bottom of a screen which shows samples, since it has nothing else yet. */
export function OnboardingToast({ title, button, secondaryButton, containerStyle }: Props) {
  const linkAccount = useLinkAccount();
  const progress = useSharedValue(0);
  // Starts the entrance once after mounting, since `progress` stays the same object across
  // renders.
  useEffect(() => progress.set(withTiming(1, ENTRANCE)), [progress]);
  // With `progress` at 0.5 the card is half opaque and still half of `RISE` too low; at 1 the
  // offset is 0.
  const entrance = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: interpolate(progress.get(), [0, 1], [RISE, 0]) }],
  }));

  // `containerStyle` comes last, so a caller can override the box's position.
  return (
    <Animated.View style={[styles.box, entrance, containerStyle]}>
      <View className="w-full max-w-[420px] gap-sm rounded-lg border border-divider-primary bg-background-primary p-default shadow-lg">
        <View className="mb-2xs gap-3xs">
          <QelText weight="medium">{title}</QelText>
          <QelText size="sm" color="secondary">
            {SAMPLES_NOTE}
          </QelText>
        </View>
        {button ?? (
          <QelButton variant="primary" onPress={() => linkAccount()}>
            Add account
          </QelButton>
        )}
        {secondaryButton}
      </View>
    </Animated.View>
  );
}

/**
 * The box spans the full width, so `box-none` lets touches beside the card through to the screen
 * behind it, while the card still takes its own.
 */
const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: spacePx.default,
    alignItems: 'center',
    paddingHorizontal: spacePx['2xl'],
    pointerEvents: 'box-none',
  },
});

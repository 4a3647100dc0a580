/*
 * Stacks all pictures on top of each other and lets one be seen. A timer raises a counter, its
 * remainder picks the slide, and each slide fades itself when its flag changes.
 */
import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';

/**
 * A change takes two of these, 400 ms out and then 400 ms in.
 */
const FADE = { duration: 400 };

function Slide({ url, isShown }: { url: string; isShown: boolean }) {
  const opacity = useSharedValue(isShown ? 1 : 0);

  // The incoming picture waits for the outgoing one, so the two never show together.
  useEffect(() => {
    opacity.set(isShown ? withDelay(FADE.duration, withTiming(1, FADE)) : withTiming(0, FADE));
  }, [opacity, isShown]);

  const animatedStyle = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return (
    <Animated.View aria-hidden style={[StyleSheet.absoluteFill, animatedStyle]}>
      <Image source={url} contentFit="contain" style={StyleSheet.absoluteFill} />
    </Animated.View>
  );
}

type Props = { imageUrls: readonly string[]; intervalMs?: number };

/** Shows one picture after another (bitmaps or SVG), filling its parent. */
export function ImageFadeCarousel({ imageUrls, intervalMs = 4000 }: Props) {
  // Only ever grows: with three pictures, step 4 shows index 1. An empty list renders no slides,
  // so the remainder is never taken.
  const [step, setStep] = useState(0);

  useEffect(() => {
    const timer = setInterval(() => setStep((current) => current + 1), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs]);

  return imageUrls.map((url, index) => <Slide key={index} url={url} isShown={index === step % imageUrls.length} />);
}

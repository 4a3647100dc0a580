import { useMemo } from 'react';
import { useSharedValue, withTiming, type SharedValue } from 'react-native-reanimated';

const MIN_ZOOM = 1;
const MAX_ZOOM = 6;

export type ZoomPanSharedValues = Record<
  'containerW' | 'containerH' | 'contentW' | 'contentH' | 'zoom' | 'offsetX' | 'offsetY',
  SharedValue<number>
>;

/** The sizes are those of the view and of its content before any zoom; the offset is that of the two middles. */
export function useZoomPanSharedValues(): ZoomPanSharedValues {
  const containerW = useSharedValue(0);
  const containerH = useSharedValue(0);
  const contentW = useSharedValue(0);
  const contentH = useSharedValue(0);
  const zoom = useSharedValue(1);
  const offsetX = useSharedValue(0);
  const offsetY = useSharedValue(0);
  return useMemo(
    () => ({ containerW, containerH, contentW, contentH, zoom, offsetX, offsetY }),
    [containerW, containerH, contentW, contentH, zoom, offsetX, offsetY],
  );
}

/** Small content stays whole in the container; large content keeps the container filled. */
export function clampOffset(offset: number, content: number, container: number) {
  'worklet';
  const reach = Math.abs(content - container) / 2;
  return Math.min(reach, Math.max(-reach, offset));
}

export function panBy(values: ZoomPanSharedValues, x: number, y: number) {
  'worklet';
  const zoom = values.zoom.get();
  values.offsetX.set(clampOffset(values.offsetX.get() + x, values.contentW.get() * zoom, values.containerW.get()));
  values.offsetY.set(clampOffset(values.offsetY.get() + y, values.contentH.get() * zoom, values.containerH.get()));
}

/** Keeps the point under the fingers or the pointer in its place. It is counted from the container's middle. */
export function zoomBy(values: ZoomPanSharedValues, factor: number, x: number, y: number) {
  'worklet';
  const before = values.zoom.get();
  const after = Math.min(MAX_ZOOM, Math.max(MIN_ZOOM, before * factor));
  const growth = after / before - 1;
  values.zoom.set(after);
  panBy(values, (values.offsetX.get() - x) * growth, (values.offsetY.get() - y) * growth);
}

export function recenterZoomPan({ zoom, offsetX, offsetY }: ZoomPanSharedValues) {
  zoom.set(withTiming(1));
  offsetX.set(withTiming(0));
  offsetY.set(withTiming(0));
}

import SvgChart, { SVGRenderer } from '@wuba/react-native-echarts/svgChart';
import { init, use as register } from 'echarts/core';
import { useImperativeHandle, useRef } from 'react';
import { Pressable, type GestureResponderEvent } from 'react-native';
import type { ChartSurfaceProps } from './chartSurfaceTypes';

register(SVGRenderer);

/** The binding's handle stands in for the element that the engine expects. */
type Target = HTMLElement & { dispatchEvents: (types: string[], event: GestureResponderEvent['nativeEvent']) => void };

/** What the chart engine draws on. */
export function ChartSurface({ ref, takesPresses }: ChartSurfaceProps) {
  const target = useRef<Target>(null);
  useImperativeHandle(
    ref,
    () => ({ createChart: (size) => init(target.current, null, { renderer: 'svg', ...size }) }),
    [],
  );

  // The binding's own handler claims every touch, so a list could not be scrolled from a chart.
  return (
    <Pressable
      accessible={false}
      style={{ pointerEvents: takesPresses ? 'box-only' : 'none' }}
      onPress={({ nativeEvent }) => target.current?.dispatchEvents(['mousedown', 'mouseup', 'click'], nativeEvent)}
    >
      <SvgChart ref={target} handleGesture={false} />
    </Pressable>
  );
}

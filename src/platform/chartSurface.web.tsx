/*
 * Gives the chart engine a div to draw in, and the parent a `createChart` that starts the engine
 * there at the size it is given.
 */
import { init, use as register } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';
import { useImperativeHandle, useRef } from 'react';
import type { ChartSurfaceProps } from './chartSurfaceTypes';
import { Untranslated } from './pageText';

// The core of echarts brings no renderer, so `init` could not draw as "svg" without this.
register(SVGRenderer);

/** What the chart engine draws on. */
export function ChartSurface({ ref, takesPresses }: ChartSurfaceProps) {
  const target = useRef<HTMLDivElement>(null);
  useImperativeHandle(
    ref,
    () => ({ createChart: (size) => init(target.current, null, { renderer: 'svg', ...size }) }),
    [],
  );
  return (
    <Untranslated>
      <div ref={target} style={{ pointerEvents: takesPresses ? 'auto' : 'none' }} />
    </Untranslated>
  );
}

import { withTimeout } from 'es-toolkit';
import { useEffect, useState, type ComponentType } from 'react';
import { captureException } from '@/lib/errors/errorService';
import type { ChartCanvasProps } from './ChartCanvas';

const LOAD_TIMEOUT_MS = 30_000;

let loaded: ComponentType<ChartCanvasProps> | undefined;

export async function loadChartEngine() {
  loaded = (await import('./ChartCanvas')).ChartCanvas;
  return loaded;
}

/** Fetches the chart engine when the first chart is shown. */
export function useChartCanvas() {
  const [Canvas, setCanvas] = useState(() => loaded);
  const [hasFailed, setHasFailed] = useState(false);

  useEffect(() => {
    if (Canvas || hasFailed) return;
    withTimeout(loadChartEngine, LOAD_TIMEOUT_MS).then(
      (component) => setCanvas(() => component),
      (error: unknown) => {
        captureException(error);
        setHasFailed(true);
      },
    );
  }, [Canvas, hasFailed]);

  return { Canvas, hasFailed, retry: () => setHasFailed(false) };
}

import { withTimeout } from 'es-toolkit';
import { useEffect, useReducer, useState } from 'react';
import { captureException } from '@/lib/errors/errorService';
import { lookForNewBuild } from '@/platform/newBuild';
import type { EChartOption } from './types';

const LOAD_TIMEOUT_MS = 30_000;

let engine: typeof import('./ChartCanvas') | undefined;

/** Fetches the chart engine with the parts that an option needs, or with all of them. */
export async function loadChartEngine(option?: EChartOption) {
  const loaded = await import('./ChartCanvas');
  await loaded.loadParts(option);
  engine = loaded;
}

/** Fetches the chart engine when the first chart is shown, and each further part with the first chart that needs it. */
export function useChartCanvas(option: EChartOption) {
  const [, noteLoaded] = useReducer((count: number) => count + 1, 0);
  const [hasFailed, setHasFailed] = useState(false);
  const Canvas = engine?.hasPartsFor(option) ? engine.ChartCanvas : undefined;

  useEffect(() => {
    if (Canvas || hasFailed) return;
    withTimeout(() => loadChartEngine(option), LOAD_TIMEOUT_MS).then(noteLoaded, async (error: unknown) => {
      captureException(error);
      await lookForNewBuild();
      setHasFailed(true);
    });
  }, [Canvas, hasFailed, option]);

  return { Canvas, hasFailed, retry: () => setHasFailed(false) };
}

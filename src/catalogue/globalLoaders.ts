import type { Loader } from '@storybook/react-native';
import { loadChartEngine } from '@/components/charts/engine/useChartCanvas';
import { loadFonts } from '@/theme/fonts';
import { asRoute } from './asRoute';
import { isCaptureMode } from './capture/determinism';

/** A story that waits for its code looks as if it were at rest, and would be photographed blank. */
const loadLazyCode: Loader = async ({ component }) => {
  await Promise.all([asRoute(component)?.preload?.(), loadChartEngine()]);
};

/** Awaited before every story. */
export const globalLoaders: Loader[] = [() => loadFonts(), ...(isCaptureMode ? [loadLazyCode] : [])];

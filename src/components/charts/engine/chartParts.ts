/*
 * Decides which optional parts of the engine an option needs and loads those that aren't there
 * yet. `hasPartsFor` answers at once from the flags that `loadParts` sets.
 */
import type { EChartOption } from './types';

type Part = { isNeeded: (option: EChartOption) => boolean; load: () => Promise<unknown>; isLoaded?: boolean };

/**
 * Makes a list of a single series, several or none.
 */
const listSeries = ({ series }: EChartOption) => [series ?? []].flat();

/** What few charts draw with. Each is fetched with the first chart that asks for it. */
const PARTS: Part[] = [
  {
    isNeeded: (option) => listSeries(option).some(({ type }) => type === 'pie'),
    load: () => import('echarts/lib/chart/pie'),
  },
  {
    isNeeded: (option) => listSeries(option).some(({ markLine }) => markLine),
    load: () => import('echarts/lib/component/markLine'),
  },
  {
    isNeeded: (option) => listSeries(option).some(({ markPoint }) => markPoint),
    load: () => import('echarts/lib/component/markPoint'),
  },
  { isNeeded: ({ legend }) => Boolean(legend), load: () => import('echarts/lib/component/legendPlain') },
  { isNeeded: ({ tooltip }) => Boolean(tooltip), load: () => import('echarts/lib/component/tooltip') },
];

/**
 * Without an option, every part not yet loaded counts as missing.
 */
const findMissingParts = (option?: EChartOption) =>
  PARTS.filter(({ isNeeded, isLoaded }) => !isLoaded && (!option || isNeeded(option)));

export const hasPartsFor = (option: EChartOption) => findMissingParts(option).length === 0;

/** Fetches what an option needs, or everything. */
export async function loadParts(option?: EChartOption) {
  await Promise.all(
    findMissingParts(option).map(async (part) => {
      // The flag is set only after loading succeeds, so a failed part still counts as missing and
      // the next call asks for it again.
      await part.load();
      part.isLoaded = true;
    }),
  );
}

import type { Options } from '@/navigation/layer/types';
import { makeLayoutComponentFromRoute, makeStackLayout } from '@/navigation/layouts';
import type { BaseTheme } from '@/theme/Theme';
import { DebugStorybookScreenRoute } from './routes';

/** The catalogue in a stack of its own, under the id from which stories navigate. */
export function catalogueLayout(theme: BaseTheme, options?: Options) {
  const screen = makeLayoutComponentFromRoute(DebugStorybookScreenRoute, { theme, id: 'storybook', options });
  return { stack: makeStackLayout(screen) };
}

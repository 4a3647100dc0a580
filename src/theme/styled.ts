import { styled as library } from 'styled-components/native';
import type { Theme } from './Theme';
import { useTheme } from './useTheme';

declare module 'styled-components/native' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- merging declarations needs an interface
  export interface DefaultTheme extends Theme {}
}

export { css } from 'styled-components/native';

type Template = (typeof library)['View'];

const withTheme = (template: Template) => template.attrs(() => ({ theme: useTheme() }));

/** Its templates take the theme from the app's own context, so that the library loads only where one is used. */
export const styled = new Proxy(library, {
  get: (from, name) => withTheme(Reflect.get(from, name) as Template),
  apply: (from, _self, [component]: Parameters<typeof library>) => withTheme(from(component) as Template),
});

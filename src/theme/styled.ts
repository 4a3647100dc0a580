import type { Theme } from './Theme';

declare module 'styled-components/native' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- merging declarations needs an interface
  export interface DefaultTheme extends Theme {}
}

export { css, styled } from 'styled-components/native';

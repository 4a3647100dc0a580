import type { TextProps } from './Text';

export type GradientTextProps = Pick<TextProps, 'size' | 'fontStyle' | 'style'> & {
  children: string;
  direction?: 'horizontal' | 'vertical' | 'diagonal';
  startColor: string;
  endColor: string;
  /** Per cent of the way at which the gradient begins and ends. */
  startOffset?: number;
  endOffset?: number;
};

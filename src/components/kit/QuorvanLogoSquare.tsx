/*
 * Draws the square colour logo at the caller's width, with fixed alternative text.
 */
import { Image, type ImageProps } from './Image';

const LOGO: number = require('../../../assets/brand/square-color.png');

export function QuorvanLogoSquare({ width, style }: Pick<ImageProps, 'width' | 'style'>) {
  return <Image auto source={LOGO} width={width} style={style} alt="Quorvan" />;
}

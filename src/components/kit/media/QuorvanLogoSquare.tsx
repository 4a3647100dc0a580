/*
 * Shows the bundled square brand picture, leaving only width and style to the caller.
 */
import logo from '../../../../assets/brand/square-color.png';
import { Image, type ImageProps } from './Image';

export function QuorvanLogoSquare({ width, style }: Pick<ImageProps, 'width' | 'style'>) {
  return <Image auto source={logo} width={width} style={style} alt="Quorvan" />;
}

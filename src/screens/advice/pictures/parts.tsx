/*
 * Small SVG pieces from which the scenes are put together; they work only inside an Svg and
 * measure in the units of its viewBox. Paper takes x and y as its top left corner. The others move
 * a group there and draw around its zero point, which is the centre of a Coin or a Tick, and the
 * left edge of a PaymentRow at the middle of its circle.
 */
import { Circle, G, Path, Rect } from 'react-native-svg';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';

interface Place {
  x: number;
  y: number;
}

/** A white card with a fine edge. */
export function Paper({ x, y, width, height }: Place & { width: number; height: number }) {
  // SVG paints in order, so the grey copy, 3 units lower, shows only as a rim beneath the card.
  return (
    <>
      <Rect x={x} y={y + 3} width={width} height={height} rx={12} fill={useColor('border.primary')} opacity={0.5} />
      <Rect
        {...{ x, y, width, height }}
        rx={12}
        fill={useColor('background.primary')}
        stroke={useColor('border.primary')}
      />
    </>
  );
}

/** A payment without words: its merchant, its name, and at the end what it costs. */
export function PaymentRow({
  x,
  y,
  width,
  color,
  nameWidth,
}: Place & Record<'width' | 'nameWidth', number> & { color: string }) {
  // The cost bar is set from the right: a width of 180 puts it at 150 to 180. A name starts at 32
  // and has to end before that.
  const [grey, light] = [useColor('border.primaryHover'), useColor('border.primary')];
  return (
    <G transform={`translate(${x} ${y})`}>
      <Circle cx={11} cy={0} r={11} fill={color} />
      <Rect x={32} y={-9} width={nameWidth} height={7} rx={3.5} fill={grey} />
      <Rect x={32} y={3} width={nameWidth * 0.6} height={5} rx={2.5} fill={light} />
      <Rect x={width - 30} y={-4} width={30} height={8} rx={4} fill={grey} />
    </G>
  );
}

/**
 * The scale comes after the move, so size shrinks the coin without shifting it: 0.75 gives a
 * radius of 12.75 around the same point.
 */
export function Coin({ x, y, size = 1 }: Place & { size?: number }) {
  return (
    <G transform={`translate(${x} ${y}) scale(${size})`}>
      <Circle r={17} fill="#f0b13c" />
      <Circle r={12.5} fill="#f8cd6c" />
      <Path
        d="M4.6 -4.2C3.4 -6.4 -4.4 -7 -4.6 -3.2C-4.8 0.6 5 -0.6 4.8 3.4C4.6 7 -3.8 6.6 -5 4.2M0 -8.4V8.4"
        fill="none"
        stroke="#a86b0c"
        strokeWidth={2.2}
        strokeLinecap="round"
      />
    </G>
  );
}

export function Tick({ x, y, color }: Place & { color: string }) {
  return (
    <G transform={`translate(${x} ${y})`}>
      <Circle r={11} fill={color} />
      <Path
        d="M-4.6 0.2L-1.4 3.6L4.8 -3.2"
        fill="none"
        stroke="#ffffff"
        strokeWidth={2.4}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </G>
  );
}

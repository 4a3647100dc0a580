import { StyleSheet } from 'react-native';
import Svg, { Polyline } from 'react-native-svg';

interface Point {
  x: number;
  y: number;
}

interface Props {
  width: number;
  height: number;
  color: string;
  /** They may lie outside, where the line continues in the next cell. */
  points: readonly Point[];
  top: number;
  dashed?: boolean;
}

/** A piece of a line that runs over the cells of a scrolling chart. */
export function BarLine({ width, height, color, points, top, dashed }: Props) {
  return (
    <Svg aria-hidden width={width} height={height} pointerEvents="none" style={[styles.line, { top }]}>
      <Polyline
        points={points.map(({ x, y }) => `${x},${y}`).join(' ')}
        fill="none"
        stroke={color}
        strokeWidth={4}
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeDasharray={dashed ? '4 5' : undefined}
      />
    </Svg>
  );
}

const styles = StyleSheet.create({ line: { position: 'absolute', left: 0 } });

/*
 * Draws the decorative pictures of the business setup as vector layers. A picture stacks several
 * layers of the same viewBox, so their coordinates line up, and later layers cover earlier ones.
 * Layers with a delay float up and down out of step with each other, while the backdrops stay
 * still. Colours come from the theme, and both pictures are hidden from screen readers.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useReducedMotion, type CSSAnimationProperties } from 'react-native-reanimated';
import Svg, { Circle, Ellipse, G, Path, Rect } from 'react-native-svg';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';

/**
 * Alternating makes the way back as smooth as the way there: 2400 ms from -3 to 3, then 2400 ms
 * back, without a jump.
 */
const FLOAT = {
  animationName: { from: { transform: [{ translateY: -3 }] }, to: { transform: [{ translateY: 3 }] } },
  animationDuration: 2400,
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
} satisfies CSSAnimationProperties;

/** One drawing over the others, which rises and sinks. */
function Layer({ viewBox, delay, children }: PropsWithChildren<{ viewBox: string; delay?: number }>) {
  // The hook stands first so that it runs on each render; behind the delay check it could be
  // skipped. The comparison with undefined matters because a delay of 0 still means floating.
  const isStill = useReducedMotion() || delay === undefined;
  return (
    <Animated.View style={[StyleSheet.absoluteFill, !isStill && { ...FLOAT, animationDelay: delay }]}>
      <Svg viewBox={viewBox} width="100%" height="100%">
        {children}
      </Svg>
    </Animated.View>
  );
}

type Ink = { color: string };

/**
 * Drawn around the origin, as the shop is, so that a tile can centre and scale it without further
 * offsets.
 */
const House = ({ color }: Ink) => (
  <Path d="M-9 -1L0 -9L9 -1V9H3V3H-3V9H-9Z" fill="none" stroke={color} strokeWidth={2.2} strokeLinejoin="round" />
);

const Shop = ({ color }: Ink) => (
  <G fill="none" stroke={color} strokeWidth={2.2} strokeLinejoin="round" strokeLinecap="round">
    <Path d="M-8 0V9H8V0M-7 -9H7L10 -2A3.3 3 0 0 1 3.4 -2A3.4 3 0 0 1 -3.4 -2A3.3 3 0 0 1 -10 -2Z" />
    <Path d="M-2.5 9V3.5H2.5V9" />
  </G>
);

/**
 * Centres a rounded square on x and y and scales its drawing, which is made for a side of 40. A
 * side of 48 gives a scale of 1.2, so the 18 wide house becomes 21.6 wide. The outline of the
 * square lies outside the scaled group and keeps its width of 3.
 */
function Tile({ x, y, side, fill, children }: PropsWithChildren<{ x: number; y: number; side: number; fill: string }>) {
  return (
    <G transform={`translate(${x} ${y})`}>
      <Rect
        x={-side / 2}
        y={-side / 2}
        width={side}
        height={side}
        rx={side * 0.26}
        fill={fill}
        stroke={useColor('background.primary')}
        strokeWidth={3}
      />
      <G transform={`scale(${side / 40})`}>{children}</G>
    </G>
  );
}

/**
 * Matches the picture's fixed size of 150 by 82, so one unit is one layout point.
 */
const SMALL = '0 0 150 82';

/** A home between two shops. */
export function BusinessTilesPicture() {
  // The home comes last in the stack and so lies over the edges of the two shops.
  const white = useColor('content.white');
  return (
    <View aria-hidden style={{ width: 150, height: 82 }}>
      <Layer viewBox={SMALL}>
        <Ellipse cx={75} cy={44} rx={73} ry={34} fill={useColor('background.brandSubtle')} />
      </Layer>
      <Layer viewBox={SMALL} delay={600}>
        <Tile x={32} y={46} side={36} fill={useColor('chart.fill.teal')}>
          <Shop color={white} />
        </Tile>
      </Layer>
      <Layer viewBox={SMALL} delay={1200}>
        <Tile x={118} y={46} side={36} fill={useColor('chart.fill.indigo')}>
          <Shop color={white} />
        </Tile>
      </Layer>
      <Layer viewBox={SMALL} delay={0}>
        <Tile x={75} y={40} side={48} fill={useColor('progress.brand')}>
          <House color={white} />
        </Tile>
      </Layer>
    </View>
  );
}

/**
 * Its ratio, 326 to 200, is the aspectRatio of 1.63 set on the picture; change them together, or
 * the drawing no longer fills its box.
 */
const LARGE = '0 0 326 200';

function Paper({ width, height }: { width: number; height: number }) {
  return (
    <Rect
      width={width}
      height={height}
      rx={16}
      fill={useColor('background.primary')}
      stroke={useColor('border.primary')}
      strokeWidth={1.5}
    />
  );
}

/**
 * Widths of the name bars. They double as React keys, so they must differ, and above 72 a bar
 * starting at 34 would run into the amount at 106.
 */
const HOUSEHOLD_ROWS = [56, 40, 64];
/**
 * Bar heights, oldest look first, and also React keys, so no two may be equal. A bar's y is 108
 * minus its height, which puts them on one baseline: 18 starts at 90, 52 at 56. The last bar alone
 * is fully opaque.
 */
const MONTHS = [18, 30, 24, 40, 34, 52];

/** The household's list and a business's months, each on a card of its own. */
export function BusinessIntroPicture() {
  // Read up here because the rows and bars below are drawn in map callbacks, where a hook must not
  // be called.
  const [faint, white, teal] = [useColor('content.secondary'), useColor('content.white'), useColor('chart.fill.teal')];
  return (
    <View aria-hidden className="w-full" style={{ aspectRatio: 1.63 }}>
      <Layer viewBox={LARGE}>
        <Circle cx={163} cy={100} r={98} fill={useColor('background.brandSubtle')} />
      </Layer>
      <Layer viewBox={LARGE} delay={0}>
        <G transform="translate(22 26)">
          <Paper width={138} height={128} />
          <Tile x={28} y={28} side={30} fill={useColor('progress.brand')}>
            <House color={white} />
          </Tile>
          <Rect x={52} y={24} width={58} height={8} rx={4} fill={faint} opacity={0.5} />
          {HOUSEHOLD_ROWS.map((width, index) => (
            <G key={width} transform={`translate(0 ${60 + index * 22})`} fill={faint} opacity={0.25}>
              <Circle cx={21} cy={4} r={5} />
              <Rect x={34} width={width} height={8} rx={4} />
              <Rect x={106} width={18} height={8} rx={4} />
            </G>
          ))}
        </G>
      </Layer>
      <Layer viewBox={LARGE} delay={1200}>
        <G transform="translate(170 50)">
          <Paper width={134} height={124} />
          <Tile x={28} y={28} side={30} fill={teal}>
            <Shop color={white} />
          </Tile>
          <Rect x={52} y={24} width={46} height={8} rx={4} fill={faint} opacity={0.5} />
          {MONTHS.map((height, index) => (
            <Rect
              key={height}
              x={15 + index * 18}
              y={108 - height}
              width={12}
              height={height}
              rx={3.5}
              fill={teal}
              opacity={index === MONTHS.length - 1 ? 1 : 0.45}
            />
          ))}
        </G>
      </Layer>
    </View>
  );
}

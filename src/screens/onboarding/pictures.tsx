/*
 * Draws the onboarding pictures as SVG in theme colours. Each sits on a shared canvas of 351 by
 * 196 units that scales to the width of its column, so the coordinates are in those units and not
 * in pixels. Shapes are painted in the order they are written, and the later ones cover the
 * earlier.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';

const WIDTH = 351;
const HEIGHT = 196;
const LINE = { fill: 'none', strokeWidth: 2.5, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

/**
 * Left open, so that it can be stroked as a bare line. The fill beneath it comes from adding
 * `V78H0Z`, which runs down to the base and back to the start.
 */
const PAST = 'M0 62C14 62 18 52 32 53S52 57 64 46 84 42 92 38';
/**
 * Must start where `PAST` ends, at 92 38, or the balance line would show a gap. Its fill closes at
 * `H92` for the same reason.
 */
const FUTURE = 'M92 38C108 32 118 30 130 21S150 10 160 4';

const useInks = () => ({
  copper: useColor('progress.brand'),
  green: useColor('content.success'),
  grey: useColor('border.primary'),
  paper: { fill: useColor('background.primary'), stroke: useColor('border.primaryHover') },
});

/** A tinted ground as wide as its column. */
function Canvas({ children }: PropsWithChildren) {
  return (
    <View
      aria-hidden
      className="w-full overflow-hidden rounded-xl bg-background-brand-subtle"
      style={{ aspectRatio: WIDTH / HEIGHT }}
    >
      <Svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} width="100%" height="100%">
        {children}
      </Svg>
    </View>
  );
}

/** A laptop that shows a rising balance; as a forecast, the line goes on in dashes. */
export function DesktopPicture({ isForecast = false }) {
  const { copper, grey, paper } = useInks();
  return (
    <Canvas>
      <Rect x={68} y={26} width={215} height={134} rx={10} {...paper} />
      <Path d="M48 160H303V162A8 8 0 0 1 295 170H56A8 8 0 0 1 48 162Z" {...paper} />
      <Rect x={95} y={44} width={34} height={5} rx={2.5} fill={grey} />
      <Rect x={95} y={55} width={62} height={9} rx={4.5} fill={grey} />
      <G transform="translate(95 66)">
        <Path d={`${PAST}V78H0Z`} fill={copper} opacity={0.14} />
        <Path d={`${FUTURE}V78H92Z`} fill={copper} opacity={isForecast ? 0.06 : 0.14} />
        <Path d={PAST} stroke={copper} {...LINE} />
        <Path d={FUTURE} stroke={copper} {...LINE} strokeDasharray={isForecast ? [2, 6] : undefined} />
        <Circle cx={160} cy={4} r={4} fill={copper} />
      </G>
    </Canvas>
  );
}

/**
 * The green badge is centred near the envelope's top right corner, and its tick takes the paper's
 * fill colour to stand out against the green.
 */
export function EnvelopePicture() {
  const { green, paper } = useInks();
  return (
    <Canvas>
      <Rect x={100} y={50} width={150} height={102} rx={12} {...paper} />
      <Path d="M104 54L168 106A12 12 0 0 0 182 106L246 54" fill="none" stroke={paper.stroke} />
      <Circle cx={246} cy={54} r={19} fill={green} />
      <Path d="M238 54L244 60L254 49" stroke={paper.fill} {...LINE} />
    </Canvas>
  );
}

/**
 * The head and shoulders are drawn around 0 0 and moved into place by the group, so `x` is the
 * centre of the portrait.
 */
function Portrait({ x, color }: { x: number; color: string }) {
  return (
    <G transform={`translate(${x} 62)`}>
      <Circle r={34} {...useInks().paper} />
      <Circle cy={-8} r={9} stroke={color} {...LINE} />
      <Path d="M-15 18A15 12 0 0 1 15 18" stroke={color} {...LINE} />
    </G>
  );
}

/** Two people, and the goal that they fill together. */
export function PartnerPicture() {
  // The portraits' centres are 59 apart and each is 68 wide, so the second overlaps the first by
  // 9. The goal's bars all start at 96 and lie on each other: grey is 159 wide, green 122 and
  // copper 64, which leaves 58 of the green in sight. Drawn in another order, the longer bars
  // would hide the shorter.
  const { copper, green, grey, paper } = useInks();
  return (
    <Canvas>
      <Portrait x={146} color={copper} />
      <Portrait x={205} color={green} />
      <Rect x={80} y={114} width={191} height={54} rx={12} {...paper} />
      <Rect x={96} y={128} width={56} height={6} rx={3} fill={grey} />
      <Rect x={96} y={145} width={159} height={8} rx={4} fill={grey} />
      <Rect x={96} y={145} width={122} height={8} rx={4} fill={green} />
      <Rect x={96} y={145} width={64} height={8} rx={4} fill={copper} />
    </Canvas>
  );
}

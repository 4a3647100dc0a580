/*
 * Draws the welcome screen's illustration as vector shapes with fixed sample figures. Each card
 * places itself in the shared 340 by 252 view box and draws its contents in its own coordinates.
 * Colours are looked up by theme name during rendering, so nothing here holds a fixed colour.
 */
import { StyleSheet } from 'react-native';
import Svg, { Circle, G, Path, Rect, Text, type TextProps } from 'react-native-svg';
import { Untranslated } from '@/platform/pageText';
import { Font } from '@/theme/typography';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';

/**
 * Runs from x 0 to 196 and is left open, so that one path serves both as the line and as the top
 * edge of the filled area.
 */
const TREND = 'M0 50C18 50 24 38 42 40S66 47 84 35 112 31 128 27 152 28 166 15 186 6 196 3';
const RING_RADIUS = 21;
/**
 * Dash lengths are measured along the stroke, so a share of the ring needs its circumference,
 * about 132.
 */
const RING_LENGTH = 2 * Math.PI * RING_RADIUS;

/**
 * The shadow is three faint rectangles, each lower and narrower than the last: at y 9 it is inset
 * by 3 and 6 narrower, so it stays centred. Their opacities add up where they overlap, which
 * softens the edge.
 */
function Card({ width, height }: { width: number; height: number }) {
  const shadow = useColor('content.black');
  return (
    <>
      {[3, 6, 9].map((y) => (
        <Rect key={y} x={y / 3} y={y} width={width - y / 1.5} height={height} rx={16} fill={shadow} opacity={0.03} />
      ))}
      <Rect
        width={width}
        height={height}
        rx={14}
        fill={useColor('background.frosted')}
        stroke={useColor('border.primary')}
      />
    </>
  );
}

/**
 * The props are spread last, so a caller's size or fill replaces the default.
 */
function Words(props: TextProps) {
  return <Text fontFamily={Font.medium.fontFamily} fontSize={10} fill={useColor('content.secondary')} {...props} />;
}

/**
 * The closing `V62H0Z` takes the trend down to a base line and back for the fill. The dot sits on
 * its last point, 196 3; change them together.
 */
function NetWorthCard() {
  const copper = useColor('progress.brand');
  return (
    <G transform="translate(56 22)">
      <Card width={228} height={132} />
      <Words x={16} y={26}>
        Net worth
      </Words>
      <Words x={16} y={51} fontSize={22} fill={useColor('content.primary')}>
        $248,190
      </Words>
      <Rect x={162} y={15} width={50} height={19} rx={9.5} fill={useColor('background.success')} />
      <Words x={187} y={28} textAnchor="middle" fill={useColor('content.success')}>
        +4.2%
      </Words>
      <G transform="translate(16 56)">
        <Path d={`${TREND}V62H0Z`} fill={copper} opacity={0.12} />
        <Path d={TREND} stroke={copper} strokeWidth={2.5} strokeLinecap="round" fill="none" />
        <Circle cx={196} cy={3} r={4} fill={copper} />
      </G>
    </G>
  );
}

/**
 * `share` runs from 0 to 1: 0.62 fills 74.4 of the 120 units. A larger one would overrun the
 * track.
 */
function BudgetBar({ y, label, share, color }: { y: number; label: string; share: number; color: string }) {
  return (
    <G transform={`translate(14 ${y})`}>
      <Words>{label}</Words>
      <Rect y={6} width={120} height={6} rx={3} fill={useColor('progress.background')} />
      <Rect y={6} width={120 * share} height={6} rx={3} fill={color} />
    </G>
  );
}

function BudgetCard() {
  return (
    <G transform="translate(12 150) rotate(-4)">
      <Card width={148} height={84} />
      <BudgetBar y={24} label="Groceries" share={0.62} color={useColor('chart.fill.green')} />
      <BudgetBar y={56} label="Eating out" share={0.84} color={useColor('chart.fill.yellow')} />
    </G>
  );
}

/**
 * The arc is one dash of 0.72 of the ring, about 95 units, followed by a gap as long as the whole
 * ring, so no second dash appears. Turning it by -90 degrees about its centre starts it at the
 * top. The printed percentage is separate text.
 */
function GoalCard() {
  const ring = { cx: 38, cy: 38, r: RING_RADIUS, strokeWidth: 6, fill: 'none' };
  return (
    <G transform="translate(178 144) rotate(4)">
      <Card width={152} height={76} />
      <Circle {...ring} stroke={useColor('progress.background')} />
      <Circle
        {...ring}
        stroke={useColor('chart.fill.teal')}
        strokeLinecap="round"
        strokeDasharray={[RING_LENGTH * 0.72, RING_LENGTH]}
        transform="rotate(-90 38 38)"
      />
      <Words x={38} y={42} textAnchor="middle" fontSize={11} fill={useColor('content.primary')}>
        72%
      </Words>
      <Words x={72} y={35} fontSize={12} fill={useColor('content.primary')}>
        New home
      </Words>
      <Words x={72} y={50}>
        On track
      </Words>
    </G>
  );
}

/** Three of the app's cards before a copper sun. It fits itself into its parent and follows the theme. */
export function WelcomePicture() {
  // Later shapes cover earlier ones, so the two small cards lie over the lower edge of the large
  // one.
  return (
    <Untranslated>
      <Svg aria-hidden viewBox="0 0 340 252" width="100%" height="100%" style={StyleSheet.absoluteFill}>
        <Circle cx={170} cy={126} r={126} fill={useColor('background.brandSubtle')} />
        <NetWorthCard />
        <BudgetCard />
        <GoalCard />
      </Svg>
    </Untranslated>
  );
}

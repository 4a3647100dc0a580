/*
 * Draws a small made-up report as SVG in the theme's colours, filling its parent. The bars and the
 * line share the same figures, taken directly as units of the 360 by 240 view box, so changing a
 * figure moves both.
 */
import { View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';

const BARS = [
  { income: 46, expense: 30 },
  { income: 58, expense: 24 },
  { income: 50, expense: 38 },
  { income: 66, expense: 28 },
  { income: 74, expense: 32 },
];

/**
 * The height of the zero line. In SVG y grows downwards, so income is subtracted from it and
 * expenses are drawn below it.
 */
const ZERO = 128;
/**
 * Bars are 18 wide and start every 38, which leaves gaps of 20. The five start at 95 to 247, so
 * the last ends at 265, inside the phone's right edge at 290.
 */
const getX = (index: number) => 95 + index * 38;

/** A phone's page of reports: bars above and below zero, and a line through what is left. */
export function ReportsPicture() {
  const [paper, edge, grey] = [
    useColor('background.primary'),
    useColor('border.primaryHover'),
    useColor('border.primary'),
  ];
  const [green, red, ink] = [useColor('content.success'), useColor('content.danger'), useColor('content.primary')];
  // The 9 is half a bar's width, which puts each point over the bar's middle. The first bar leaves
  // 46 - 30 = 16, so its point is "104 112"; the last leaves 42 and gives "256 86".
  const line = BARS.map(({ income, expense }, index) => `${getX(index) + 9} ${ZERO - (income - expense)}`);

  // `slice` fills the parent and cuts what sticks out, while `YMax` keeps the bottom in place. The
  // phone reaches down to 284, past the box's 240, so it looks cut off by the lower edge.
  return (
    <View aria-hidden className="absolute inset-0 bg-background-brand-subtle">
      <Svg viewBox="0 0 360 240" width="100%" height="100%" preserveAspectRatio="xMidYMax slice">
        <Rect x={70} y={24} width={220} height={260} rx={22} fill={paper} stroke={edge} strokeWidth={2} />
        <Rect x={92} y={42} width={64} height={7} rx={3.5} fill={grey} />
        {BARS.map(({ income }, index) => (
          <Rect key={index} x={getX(index)} y={ZERO - income} width={18} height={income - 1.5} rx={4} fill={green} />
        ))}
        {BARS.map(({ expense }, index) => (
          <Rect key={index} x={getX(index)} y={ZERO + 1.5} width={18} height={expense} rx={4} fill={red} />
        ))}
        <Path
          d={`M${line.join('L')}`}
          fill="none"
          stroke={ink}
          strokeWidth={3}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
        {[190, 212].map((y, index) => (
          <Circle key={y} cx={100} cy={y} r={5} fill={index === 0 ? green : red} />
        ))}
        {[190, 212].map((y, index) => (
          <Rect key={y} x={112} y={y - 4} width={index === 0 ? 70 : 96} height={8} rx={4} fill={grey} />
        ))}
      </Svg>
    </View>
  );
}

/*
 * Draws three still pictures with react-native-svg: accounts with their owners, transactions with
 * their owners, and a switch between the views of one person, the other and both above a trend
 * line. Each picture puts its parts into Phone, so their coordinates count from the corner of the
 * drawn page and not from the canvas. Rows are built from small constant lists, and their place
 * follows from the index. Grey bars stand in for words, and colours come from theme hooks, so they
 * are read while a component renders.
 */
import type { ReactNode } from 'react';
import Svg, { Circle, G, Path, Rect, Text } from 'react-native-svg';
import { Untranslated } from '@/platform/pageText';
import { Font } from '@/theme/typography';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';

type Owner = 'alex' | 'sam' | 'both';

/** The page of a phone before a disc. Its content is drawn from its top left corner, 196 wide. */
function Phone({ children }: { children: ReactNode }) {
  // The page starts at x 46 and is 208 wide. Shifting the content to 52 leaves 6 on either side,
  // which gives the 196 that the pictures reckon with.
  return (
    <Untranslated>
      <Svg aria-hidden viewBox="0 0 300 300" width="100%" height="100%">
        <Circle cx={150} cy={150} r={146} fill={useColor('background.brandSubtle')} />
        <Rect
          x={46}
          y={36}
          width={208}
          height={228}
          rx={24}
          fill={useColor('background.primary')}
          stroke={useColor('border.primaryHover')}
          strokeWidth={2}
        />
        <G transform="translate(52 36)">{children}</G>
      </Svg>
    </Untranslated>
  );
}

/**
 * In SVG the y of a text is its baseline, so the letter is set 4 lower than the centre of the disc
 * to look centred. The ring in the page's colour keeps two overlapping discs apart.
 */
function Initial({ x, y, letter, fill }: { x: number; y: number; letter: string; fill: string }) {
  return (
    <>
      <Circle cx={x} cy={y} r={12} fill={fill} stroke={useColor('background.primary')} strokeWidth={2} />
      <Text
        x={x}
        y={y + 4}
        textAnchor="middle"
        fontFamily={Font.medium.fontFamily}
        fontSize={11}
        fill={useColor('content.white')}
      >
        {letter}
      </Text>
    </>
  );
}

/**
 * The x is the centre of the rightmost disc. For 'both' at x 162, A goes to 145 and S stays at
 * 162. With a radius of 12 they overlap by 7, and S lies on top because it is drawn later.
 */
function Owners({ x, y, owner }: { x: number; y: number; owner: Owner }) {
  const [alex, sam] = [useColor('chart.fill.indigo'), useColor('chart.fill.pink')];
  return (
    <>
      {owner !== 'sam' && <Initial x={owner === 'both' ? x - 17 : x} y={y} letter="A" fill={alex} />}
      {owner !== 'alex' && <Initial x={x} y={y} letter="S" fill={sam} />}
    </>
  );
}

/** Stands for a text. */
function Line({ isStrong, ...box }: { x: number; y: number; width: number; isStrong?: boolean }) {
  // Taking isStrong out of the props first keeps it from being handed to Rect. A radius of half
  // the height makes the ends round.
  return <Rect {...box} height={7} rx={3.5} fill={useColor('content.secondary')} opacity={isStrong ? 0.5 : 0.2} />;
}

/**
 * The owner serves as the key of a row, so it may occur once. Here width is that of the upper bar.
 */
const ACCOUNTS: { owner: Owner; color: 'green' | 'yellow' | 'teal'; width: number }[] = [
  { owner: 'alex', color: 'green', width: 62 },
  { owner: 'sam', color: 'yellow', width: 48 },
  { owner: 'both', color: 'teal', width: 56 },
];

function AccountRow({ y, owner, color, width }: (typeof ACCOUNTS)[number] & { y: number }) {
  return (
    <G transform={`translate(0 ${y})`}>
      <Rect
        x={14}
        width={168}
        height={50}
        rx={12}
        fill={useColor('background.secondary')}
        stroke={useColor('border.primary')}
      />
      <Circle cx={36} cy={25} r={11} fill={useColor(`chart.fill.${color}`)} />
      <Line x={56} y={14} width={width} isStrong />
      <Line x={56} y={29} width={34} />
      <Owners x={162} y={25} owner={owner} />
    </G>
  );
}

/**
 * The rows begin at 42, 101 and 160. Each is 50 high, so the last ends at 210, within the 228 of
 * the page.
 */
export function OwnedAccountsPicture() {
  return (
    <Phone>
      <Line x={16} y={22} width={54} isStrong />
      {ACCOUNTS.map((account, index) => (
        <AccountRow key={account.owner} {...account} y={42 + index * 59} />
      ))}
    </Phone>
  );
}

/**
 * The amount is the width of the right bar, not a sum of money. Owners repeat here, so the index
 * is the key.
 */
const TRANSACTIONS: { owner: Owner; width: number; amount: number }[] = [
  { owner: 'sam', width: 58, amount: 26 },
  { owner: 'alex', width: 44, amount: 34 },
  { owner: 'both', width: 66, amount: 22 },
  { owner: 'alex', width: 38, amount: 30 },
  { owner: 'sam', width: 52, amount: 26 },
];

/**
 * Five rows, 36 apart, begin at 42 and end at 222. Subtracting the amount from 180 lines the right
 * bars up at their ends: 26 wide starts at 154.
 */
export function OwnedTransactionsPicture() {
  const divider = useColor('divider.primary');
  return (
    <Phone>
      <Line x={16} y={22} width={72} isStrong />
      {TRANSACTIONS.map(({ owner, width, amount }, index) => (
        <G key={index} transform={`translate(0 ${42 + index * 36})`}>
          <Path d="M16 0H180" stroke={divider} />
          <Owners x={42} y={18} owner={owner} />
          <Line x={64} y={15} width={width} isStrong />
          <Line x={180 - amount} y={15} width={amount} />
        </G>
      ))}
    </Phone>
  );
}

/**
 * The curve is left open, so that it can be stroked as a line and also be closed into an area by
 * going down to 212 and back to x 16. The dot of ViewSwitchPicture sits on its last point, 180 and
 * 122.
 */
const TREND = 'M16 196C34 190 40 168 60 172S92 186 112 158 146 150 180 122';

/**
 * The groove is 160 wide inside its margin of 4, so a third is about 53. The raised part starts at
 * 18, which puts its middle at 44.5, where the first disc is.
 */
export function ViewSwitchPicture() {
  const copper = useColor('progress.brand');
  const [paper, groove, edge] = [
    useColor('background.primary'),
    useColor('background.tertiary'),
    useColor('border.primary'),
  ];
  return (
    <Phone>
      <Line x={16} y={22} width={46} isStrong />
      <Rect x={14} y={42} width={168} height={40} rx={12} fill={groove} />
      <Rect x={18} y={46} width={53} height={32} rx={9} fill={paper} stroke={edge} />
      <Owners x={44.5} y={62} owner="alex" />
      <Owners x={98} y={62} owner="sam" />
      <Owners x={158} y={62} owner="both" />
      <Line x={16} y={98} width={88} isStrong />
      <Path d={`${TREND}V212H16Z`} fill={copper} opacity={0.14} />
      <Path d={TREND} fill="none" stroke={copper} strokeWidth={3} strokeLinecap="round" />
      <Circle cx={180} cy={122} r={4.5} fill={copper} />
    </Phone>
  );
}

/*
 * Draws the small illustrations of the education pages as SVG, in colours of the current theme.
 * EducationPicture looks a drawing up by name and scales it to the width it is given, and the
 * drawings place their shapes in one fixed coordinate space of 342 by 200. SyncedBills builds its
 * list from Bill rows, while BillSync is drawn on its own. Colours come from one hook, which each
 * drawing calls for itself.
 */
import { View } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { useCSSColorVariable as useColor } from '@/theme/useCSSColorVariable';

/**
 * The coordinate space of the drawings. WIDTH and HEIGHT also set the aspect ratio of the frame,
 * 342 / 200 = 1.71, so a frame 300 wide is about 175 high and nothing is stretched or cropped.
 * Changing either one means placing the shapes anew.
 */
const WIDTH = 342;
const HEIGHT = 200;
const LINE = { fill: 'none', strokeWidth: 2.5, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

/**
 * A hook, so it has to be called while a component renders. Paper is an object of fill and stroke,
 * so that a shape can spread it as it is.
 */
const useInks = () => ({
  copper: useColor('progress.brand'),
  green: useColor('content.success'),
  grey: useColor('border.primary'),
  paper: { fill: useColor('background.primary'), stroke: useColor('border.primaryHover') },
});

/**
 * Both numbers are in the units of the enclosing group. The name bar starts at 28 and the mark at
 * 142, so a width has to stay below 114 to keep them apart.
 */
type BillProps = { y: number; width: number; isPaid?: boolean };

/** A row of a bill list: a logo, a name and its mark. */
function Bill({ y, width, isPaid }: BillProps) {
  const { copper, green, grey, paper } = useInks();
  // The second bar is 0.6 of the first: a width of 72 gives 43.2. A paid bill has a fainter logo
  // and a filled green mark with a tick. The tick's strokeWidth has to come after the spread of
  // LINE, or the 2.5 in there would win over 1.8.
  return (
    <G transform={`translate(14 ${y})`}>
      <Circle cx={9} cy={9} r={9} fill={copper} opacity={isPaid ? 0.25 : 0.6} />
      <Rect x={28} y={2} width={width} height={6} rx={3} fill={grey} />
      <Rect x={28} y={12} width={width * 0.6} height={4} rx={2} fill={grey} opacity={0.7} />
      <Circle cx={150} cy={9} r={8} fill={isPaid ? green : paper.fill} stroke={isPaid ? green : grey} />
      {isPaid && <Path d="M146.5 9L149 11.5L153.5 6.5" stroke={paper.fill} {...LINE} strokeWidth={1.8} />}
    </G>
  );
}

/** A credit card, and the statement that comes of it. */
function BillSync() {
  const { copper, green, grey, paper } = useInks();
  // The card turns about (66, 42), the middle of its 132 by 84, so the tilt does not shift it. The
  // arrows run between x 182 and 208, in the gap between the card and the statement, which starts
  // at 220. The torn lower edge is eight strokes of 11, which add up to the 88 of the statement's
  // width.
  return (
    <>
      <G transform="translate(40 58) rotate(-6 66 42)">
        <Rect width={132} height={84} rx={10} fill={copper} />
        <Rect y={16} width={132} height={14} fill={paper.fill} opacity={0.35} />
        <Rect x={14} y={46} width={22} height={16} rx={3} fill={paper.fill} opacity={0.8} />
        <Rect x={82} y={62} width={36} height={6} rx={3} fill={paper.fill} opacity={0.6} />
      </G>
      <Path d="M182 88C190 78 200 78 208 88M208 88V79M208 88H199" stroke={green} {...LINE} />
      <Path d="M208 108C200 118 190 118 182 108M182 108V117M182 108H191" stroke={green} {...LINE} />
      <G transform="translate(220 32)">
        <Path
          d="M0 8A8 8 0 0 1 8 0H80A8 8 0 0 1 88 8V134L77 127L66 134L55 127L44 134L33 127L22 134L11 127L0 134Z"
          {...paper}
        />
        <Rect x={14} y={18} width={38} height={6} rx={3} fill={grey} />
        <Rect x={14} y={36} width={60} height={12} rx={4} fill={copper} opacity={0.5} />
        {[64, 80, 96].map((y) => (
          <G key={y}>
            <Rect x={14} y={y} width={30} height={5} rx={2.5} fill={grey} />
            <Rect x={58} y={y} width={16} height={5} rx={2.5} fill={grey} />
          </G>
        ))}
      </G>
    </>
  );
}

/** The bill list in a browser's window. */
function SyncedBills() {
  const { grey, paper } = useInks();
  // The offset centres the window: (342 - 180) / 2 = 81 and (200 - 148) / 2 = 26. Rows are 36
  // apart, and the last one ends at 108 + 18 = 126, inside the height of 148.
  return (
    <G transform="translate(81 26)">
      <Rect width={180} height={148} rx={10} {...paper} />
      <Path d="M0 24H180" stroke={paper.stroke} />
      {[14, 25, 36].map((x) => (
        <Circle key={x} cx={x} cy={12} r={3.5} fill={grey} />
      ))}
      <Rect x={56} y={8} width={86} height={8} rx={4} fill={grey} opacity={0.6} />
      <Bill y={36} width={72} isPaid />
      <Bill y={72} width={56} isPaid />
      <Bill y={108} width={84} />
    </G>
  );
}

const PICTURES = { billSync: BillSync, syncedBills: SyncedBills };

/**
 * Derived from the keys above, so a new drawing becomes a valid name once it is added to PICTURES,
 * and a misspelt name fails type checking.
 */
export type EducationPictureName = keyof typeof PICTURES;

export function EducationPicture({ name }: { name: EducationPictureName }) {
  // The capital letter matters: JSX would take a lower-case tag for a built-in element and not for
  // this variable. The frame is hidden from screen readers, since the text beside it carries the
  // message.
  const Picture = PICTURES[name];
  return (
    <View
      aria-hidden
      className="w-full overflow-hidden rounded-xl bg-background-brand-subtle"
      style={{ aspectRatio: WIDTH / HEIGHT }}
    >
      <Svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} width="100%" height="100%">
        <Picture />
      </Svg>
    </View>
  );
}

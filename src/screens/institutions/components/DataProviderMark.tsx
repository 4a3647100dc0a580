/*
 * Picks a provider's drawing from a table of static SVG fragments and puts it in a 32 by 32 view
 * box, which the fragments' coordinates rely on. The drawing is hidden from screen readers, so the
 * name has to stand beside it.
 */
import type { ReactNode } from 'react';
import Svg, { Circle, Path } from 'react-native-svg';

const DARK = '#111111';

const plaid = (
  <>
    <Circle cx={16} cy={16} r={16} fill={DARK} />
    <Path
      d="M10.5 9v14M16 9v14M21.5 9v14M9 10.5h14M9 16h14M9 21.5h14"
      stroke="#ffffff"
      strokeWidth={1.6}
      strokeLinecap="round"
      transform="rotate(45 16 16)"
    />
  </>
);

/**
 * The outline is 1 wide and centred on the edge, so a radius of 15.5 ends at exactly 16 and isn't
 * clipped.
 */
const mx = (
  <>
    <Circle cx={16} cy={16} r={15.5} fill="#ffffff" stroke="#E4E1DE" />
    <Path
      d="M7.5 20.5v-9l3.75 5.5L15 11.5v9M18 11.5l6.5 9M24.5 11.5l-6.5 9"
      stroke="#28282A"
      strokeWidth={2.2}
      strokeLinejoin="round"
      strokeLinecap="round"
      fill="none"
    />
  </>
);

/**
 * The last path fills the lens where the two circles overlap, from y 11.13 to 20.87 at x 16.
 */
const finicity = (
  <>
    <Circle cx={16} cy={16} r={16} fill={DARK} />
    <Circle cx={12.5} cy={16} r={6} fill="#EB001B" />
    <Circle cx={19.5} cy={16} r={6} fill="#F79E1B" />
    <Path d="M16 11.13a6 6 0 0 1 0 9.74 6 6 0 0 1 0-9.74z" fill="#FF5F00" />
  </>
);

const MARKS: Record<string, ReactNode> = { plaid, mx, finicity };

/** The round mark of a data provider; nothing for one that has none. */
export function DataProviderMark({ dataProvider }: { dataProvider: string }) {
  // The table's keys are in lower case, so `PLAID` and `plaid` find the same mark.
  const mark = MARKS[dataProvider.toLowerCase()];
  if (!mark) return null;
  return (
    <Svg width={32} height={32} viewBox="0 0 32 32" aria-hidden>
      {mark}
    </Svg>
  );
}

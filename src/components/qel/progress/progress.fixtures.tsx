/*
 * Builds catalogue stories for any bar component that takes the progress props. Lists of plain
 * example objects describe the bars, and two builders turn such a list into a story: one composes
 * each bar from track, fills, delimiters and ticks, the other sets a bare bar beside its caption.
 * The bar is passed in as an argument, so the same examples serve more than one component.
 * Captions double as React keys and must differ within a list.
 */
import type { StoryObj } from '@storybook/react-native';
import type { ComponentType, ReactNode } from 'react';
import { selectOf, Specimen, SpecimenRow } from '@/catalogue/specimens';
import type { QelProgressProps } from '../QelProgress';
import { QelText } from '../QelText';
import { AxisLabel, AxisLabels, Delimiter, Fill, Segment, Tick, Track } from './progressParts';

// The stories that `QelProgress` and `QelMeter` have in common. Each takes the bar to draw.
type Bar = ComponentType<QelProgressProps>;
export type BarStory = StoryObj<QelProgressProps>;

export const SIZES = ['xs', 'sm', 'md', 'lg', 'xl'] as const;
/**
 * Serves as the source of `FILL_STATES` below, from an empty bar to a full one on the 0 to 100
 * scale.
 */
export const QUARTERS = [0, 25, 50, 75, 100];
const VARIANTS = ['rounded', 'squared'] as const;
const COLORS = [
  'progress.success',
  'progress.info',
  'progress.warning',
  'progress.danger',
  'progress.brand',
  'content.brand',
] as const;

/**
 * The choices come from the same lists as the examples, so an added size, colour or variant shows
 * up in the controls as well.
 */
export const BAR_CONTROLS = {
  value: { control: { type: 'range' as const, min: 0, max: 100, step: 1 } },
  color: selectOf(COLORS),
  size: selectOf(SIZES),
  variant: selectOf(VARIANTS),
};

/**
 * The bar's own props together with a description of the parts to put in it. `examplesOf` takes
 * the extra fields out and spreads the rest on the bar.
 */
export interface Example extends QelProgressProps {
  caption: string;
  /** The value of a second fill, behind the bar's own. */
  extraFill?: number;
  /** Values to mark; `undefined` stands for the bar's own. */
  delimiters?: readonly (number | undefined)[];
  ticks?: readonly (number | undefined)[];
  /**
   * Goes inside every tick of the bar, so ticks of one example look alike.
   */
  tickMark?: ReactNode;
}

/** Captioned bars, each put together from its parts. */
export const examplesOf = (Bar: Bar, examples: readonly Example[]): BarStory => ({
  // Order matters in the track: later siblings are drawn over earlier ones, so the extra fill
  // comes before the bar's own and the delimiters come last. The extra fill is compared with
  // undefined so that a value of 0 still counts.
  render: () => (
    <>
      {examples.map(({ caption, extraFill, delimiters, ticks, tickMark, ...props }) => (
        <Specimen key={caption} caption={caption}>
          <Bar {...props}>
            <Track>
              {extraFill !== undefined && <Fill value={extraFill} color="progress.warning" />}
              <Fill />
              {delimiters?.map((value, index) => (
                <Delimiter key={index} value={value} />
              ))}
            </Track>
            {ticks?.map((value, index) => (
              <Tick key={index} value={value}>
                {tickMark}
              </Tick>
            ))}
          </Bar>
        </Specimen>
      ))}
    </>
  ),
});

/** One bar beside each caption. */
export const rowsOf = (Bar: Bar, rows: readonly (QelProgressProps & { caption: string })[]): BarStory => ({
  // `className` follows the spread and therefore replaces one given in a row; the bar has to flex
  // to fill the space beside its caption.
  render: () => (
    <>
      {rows.map(({ caption, ...props }) => (
        <SpecimenRow key={caption} caption={caption}>
          <Bar {...props} className="flex-1" />
        </SpecimenRow>
      ))}
    </>
  ),
});

/**
 * Has the shape that `rowsOf` takes: 25 becomes a bar at 25 with the caption "25%".
 */
export const FILL_STATES = QUARTERS.map((value) => ({ caption: `${value}%`, value }));
export const VARIANT_EXAMPLES: Example[] = VARIANTS.map((variant) => ({ caption: variant, value: 65, variant }));
export const COLOR_EXAMPLES: Example[] = COLORS.map((color) => ({ caption: color, value: 65, color }));

/**
 * The custom tick stands at 60 on a bar that is also at 60, so the mark falls right at the end of
 * the fill.
 */
export const tickExamples = (emoji: string): Example[] => [
  { caption: 'Default tick', value: 50, ticks: [75] },
  { caption: 'Custom tick children', value: 60, size: 'xl', ticks: [60], tickMark: <QelText>{emoji}</QelText> },
  { caption: 'Multiple ticks', value: 50, ticks: [25, 50, 75] },
];

/**
 * In the layered example the bar's own fill ends at 40 and the second at 65. The caller picks the
 * marks for it: 50 would lie between the two ends, and undefined marks the bar's own 40.
 */
export const delimiterExamples = (betweenFills: Example['delimiters']): Example[] => [
  { caption: 'Delimiter at value (animated)', value: 60, delimiters: [undefined] },
  { caption: 'Delimiter at explicit position', value: 70, delimiters: [50] },
  {
    caption: 'Delimiter with layered fills (budget-style)',
    value: 40,
    extraFill: 65,
    delimiters: betweenFills,
    ticks: [60],
  },
  {
    caption: 'Delimiter without animation',
    value: 50,
    color: 'progress.info',
    animated: false,
    delimiters: [undefined],
  },
];

/**
 * The caller supplies the second example's caption along with its ticks, since the caption has to
 * fit the marks chosen.
 */
export const layeredExamples = (withTicks: Pick<Example, 'caption' | 'ticks'>): Example[] => [
  { caption: 'Extra fill behind primary', value: 40, variant: 'squared', extraFill: 70 },
  { value: 50, variant: 'squared', extraFill: 75, ...withTicks },
];

/** A bar cut at its stops, with their numbers under it. */
export function LabelledBar({ Bar, stops, ...props }: QelProgressProps & { Bar: Bar; stops: readonly number[] }) {
  // Stops need to be distinct, as they serve as keys, and in rising order, as the first and last
  // become the bar's range. With 0, 50 and 100 the bar runs from 0 to 100 in two segments, 0 to 50
  // and 50 to 100. The labels 0 and 50 are aligned to their start and 100 to its end.
  const last = stops.at(-1);
  // The spread comes last, so a caller can override the range or the bottom margin, which leaves
  // room for the labels. The final stop opens no segment, hence the slice.
  return (
    <Bar min={stops[0]} max={last} className="mb-xl" {...props}>
      {stops.slice(0, -1).map((from, index) => (
        <Segment key={from} from={from} to={stops[index + 1] ?? from} />
      ))}
      <AxisLabels preserve="last">
        {stops.map((stop) => (
          <AxisLabel key={stop} value={stop} align={stop === last ? 'end' : 'start'}>
            <QelText size="2xs" color="secondary">
              {stop}
            </QelText>
          </AxisLabel>
        ))}
      </AxisLabels>
    </Bar>
  );
}

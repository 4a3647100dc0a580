/*
 * Shows the meter, mostly by feeding shared example data to helpers that turn a bar component and
 * a list of props into a story. Two local wrappers serve as that component: one sets a default
 * colour, the other splits the bar into four segments. The same examples can thus be drawn with
 * different bars.
 */
import type { Meta } from '@storybook/react-native';
import { inColumn, Row } from '@/catalogue/specimens';
import {
  BAR_CONTROLS,
  COLOR_EXAMPLES,
  delimiterExamples,
  examplesOf,
  FILL_STATES,
  LabelledBar,
  layeredExamples,
  QUARTERS,
  rowsOf,
  SIZES,
  tickExamples,
  VARIANT_EXAMPLES,
  type BarStory,
} from './progress/progress.fixtures';
import { QelMeter, type QelProgressProps } from './QelProgress';

const CREDIT_SCORE_BANDS = [300, 580, 670, 740, 800, 850];
/**
 * Gives a segment a fixed width and stops it from growing to fill the row.
 */
const PIP = { className: 'w-2', style: { flexGrow: 0 } };

/**
 * The colour comes before the spread, so an example that names its own replaces it.
 */
function Bar(props: QelProgressProps) {
  return <QelMeter color="progress.success" {...props} />;
}

/**
 * Segments run 0–1, 1–2, 2–3 and 3–4 on a scale that ends at 4, so a value of 3 reaches the end of
 * the third. Without `pips` the inner spread adds nothing.
 */
function FourSteps({ pips, ...props }: QelProgressProps & { pips?: boolean }) {
  return (
    <Bar max={4} {...props}>
      {[0, 1, 2, 3].map((from) => (
        <QelMeter.Segment key={from} from={from} to={from + 1} {...(pips && PIP)} />
      ))}
    </Bar>
  );
}

export default {
  component: QelMeter,
  decorators: [inColumn('bg-background-primary')],
  args: { value: 75, min: 0, max: 100, color: 'progress.success' },
  argTypes: BAR_CONTROLS,
} satisfies Meta<typeof QelMeter>;

export const Default: BarStory = {};

export const FillStates = rowsOf(Bar, FILL_STATES);

export const Sizes = rowsOf(
  Bar,
  SIZES.map((size) => ({ caption: size, value: 65, size })),
);

export const Variants = examplesOf(Bar, VARIANT_EXAMPLES);

export const Colors = examplesOf(Bar, COLOR_EXAMPLES);

export const Ticks = examplesOf(Bar, tickExamples('📍'));

export const LayeredFills = examplesOf(Bar, layeredExamples({ caption: 'Layered fills with tick', ticks: [60] }));

export const Delimiters = examplesOf(Bar, delimiterExamples([undefined, 65]));

/**
 * Five values for four segments, since 0 shows the empty bar.
 */
export const DiscreteSegments = rowsOf(
  FourSteps,
  [0, 1, 2, 3, 4].map((value) => ({ caption: String(value), value })),
);

export const Caterpillar: BarStory = {
  render: () => (
    <Row className="gap-lg">
      {[4, 3, 2, 1, 0].map((value) => (
        <FourSteps key={value} value={value} pips />
      ))}
    </Row>
  ),
};

export const BarSegmentsWithLabels: BarStory = {
  // The first bar's stops are unevenly spaced; its value of 720 lies between 670 and 740.
  render: () => (
    <>
      <LabelledBar Bar={Bar} value={720} stops={CREDIT_SCORE_BANDS} />
      <LabelledBar Bar={Bar} value={50} color="progress.info" stops={QUARTERS} />
    </>
  ),
};

export const DiscreteSegmentSizes = rowsOf(
  FourSteps,
  SIZES.map((size) => ({ caption: size, value: 3, size })),
);

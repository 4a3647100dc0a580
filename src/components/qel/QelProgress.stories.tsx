/*
 * Fills the catalogue entry for the progress bar. The shared fixtures supply rows of example
 * props, and `Bar` draws them, so a story here is little more than a choice of fixture. The check
 * bar is the exception: it puts its own track, notches and marker together from the parts of the
 * bar.
 */
import type { Meta } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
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
import { QelProgress, type QelProgressProps } from './QelProgress';

const { Track, Fill, Tick } = QelProgress;

/**
 * The color stands before the spread, so an example that brings its own color wins over this one.
 */
function Bar(props: QelProgressProps) {
  return <QelProgress color="progress.success" {...props} />;
}

/**
 * The four notches take the page's background color, so they look like cuts that split the bar
 * into five equal steps. At 0 there is no check circle, and comparing with `> 0` leaves `false`
 * there rather than a bare 0, which React would try to draw. The border color is looked up because
 * the circle takes it through `style`, not through a class.
 */
function StepBar({ value }: { value: number }) {
  const borderColor = useCSSColorVariable('background.primary');
  return (
    <Bar value={value} size="xl" className="mx-sm">
      <Track>
        <Fill />
      </Track>
      {[20, 40, 60, 80].map((notch) => (
        <Tick key={notch} value={notch} className="h-3.5 w-0.25 bg-background-primary" />
      ))}
      {value > 0 && (
        <Tick>
          <CheckCircle size={24} iconSize={14} style={{ borderWidth: 1, borderColor }} />
        </Tick>
      )}
    </Bar>
  );
}

export default {
  component: QelProgress,
  decorators: [inColumn('bg-background-primary')],
  args: { value: 60, color: 'progress.success' },
  argTypes: BAR_CONTROLS,
} satisfies Meta<typeof QelProgress>;

export const Default: BarStory = {};

export const FillStates = rowsOf(Bar, FILL_STATES);

export const Sizes = examplesOf(
  Bar,
  SIZES.map((size) => ({ caption: size, value: 65, size, delimiters: [undefined], ticks: [50] })),
);

export const Variants = examplesOf(Bar, VARIANT_EXAMPLES);

export const Colors = examplesOf(Bar, COLOR_EXAMPLES);

export const Ticks = examplesOf(Bar, tickExamples('😀'));

export const Delimiters = examplesOf(Bar, delimiterExamples([undefined]));

export const LayeredFills = examplesOf(
  Bar,
  layeredExamples({ caption: 'Layered fills with ticks', ticks: [60, undefined] }),
);

export const WithAxisLabels: BarStory = { render: () => <LabelledBar Bar={Bar} value={60} stops={QUARTERS} /> };

export const CheckProgressBar: BarStory = {
  render: () => (
    <>
      {[0, 20, 40, 60, 80, 100].map((value) => (
        <StepBar key={value} value={value} />
      ))}
    </>
  ),
};

import type { Meta, StoryObj } from '@storybook/react-native';
import { Specimen, SpecimenRow, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelMeter, type QelProgressProps } from './QelProgress';
import { QelText } from './QelText';

const SIZES = ['xs', 'sm', 'md', 'lg', 'xl'] as const;
const VARIANTS = ['rounded', 'squared'] as const;
const COLORS = [
  'progress-success',
  'progress-info',
  'progress-warning',
  'progress-danger',
  'progress-brand',
  'content-brand',
] as const;
const QUARTERS = [0, 25, 50, 75, 100];
const CREDIT_SCORE_BANDS = [300, 580, 670, 740, 800, 850];

const { Track, Fill, Tick, Delimiter, Segment, AxisLabels, AxisLabel } = QelMeter;

function Bar(props: QelProgressProps) {
  return <QelMeter color="progress-success" {...props} />;
}

function LabelledBar({ stops, ...props }: QelProgressProps & { stops: readonly number[] }) {
  const last = stops.at(-1);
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

function FourSteps({ pips, ...props }: QelProgressProps & { pips?: boolean }) {
  return (
    <Bar max={4} {...props}>
      {[0, 1, 2, 3].map((from) => (
        <Segment key={from} from={from} to={from + 1} {...(pips && { className: 'w-2', style: { flexGrow: 0 } })} />
      ))}
    </Bar>
  );
}

const meta: Meta<typeof QelMeter> = {
  component: QelMeter,
  decorators: [inColumn('bg-background-primary')],
  args: { value: 75, min: 0, max: 100, color: 'progress-success' },
  argTypes: {
    value: { control: { type: 'range', min: 0, max: 100, step: 1 } },
    color: selectOf(COLORS),
    size: selectOf(SIZES),
    variant: selectOf(VARIANTS),
  },
};
export default meta;

type Story = StoryObj<typeof QelMeter>;

export const Default: Story = {};

export const FillStates: Story = {
  render: () => (
    <>
      {QUARTERS.map((value) => (
        <SpecimenRow key={value} caption={`${value}%`}>
          <Bar value={value} className="flex-1" />
        </SpecimenRow>
      ))}
    </>
  ),
};

export const Sizes: Story = {
  render: () => (
    <>
      {SIZES.map((size) => (
        <SpecimenRow key={size} caption={size}>
          <Bar value={65} size={size} className="flex-1" />
        </SpecimenRow>
      ))}
    </>
  ),
};

export const Variants: Story = {
  render: () => (
    <>
      {VARIANTS.map((variant) => (
        <Specimen key={variant} caption={variant}>
          <Bar value={65} variant={variant} />
        </Specimen>
      ))}
    </>
  ),
};

export const Colors: Story = {
  render: () => (
    <>
      {COLORS.map((color) => (
        <Specimen key={color} caption={color}>
          <Bar value={65} color={color} />
        </Specimen>
      ))}
    </>
  ),
};

export const Ticks: Story = {
  render: () => (
    <>
      <Specimen caption="Default tick">
        <Bar value={50}>
          <Track>
            <Fill />
          </Track>
          <Tick value={75} />
        </Bar>
      </Specimen>
      <Specimen caption="Custom tick children">
        <Bar value={60} size="xl">
          <Track>
            <Fill />
          </Track>
          <Tick value={60}>
            <QelText>📍</QelText>
          </Tick>
        </Bar>
      </Specimen>
      <Specimen caption="Multiple ticks">
        <Bar value={50}>
          <Track>
            <Fill />
          </Track>
          <Tick value={25} />
          <Tick value={50} />
          <Tick value={75} />
        </Bar>
      </Specimen>
    </>
  ),
};

export const LayeredFills: Story = {
  render: () => (
    <>
      <Specimen caption="Extra fill behind primary">
        <Bar value={40} variant="squared">
          <Track>
            <Fill value={70} color="progress-warning" />
            <Fill />
          </Track>
        </Bar>
      </Specimen>
      <Specimen caption="Layered fills with tick">
        <Bar value={50} variant="squared">
          <Track>
            <Fill value={75} color="progress-warning" />
            <Fill />
          </Track>
          <Tick value={60} />
        </Bar>
      </Specimen>
    </>
  ),
};

export const Delimiters: Story = {
  render: () => (
    <>
      <Specimen caption="Delimiter at value (animated)">
        <Bar value={60}>
          <Track>
            <Fill />
            <Delimiter />
          </Track>
        </Bar>
      </Specimen>
      <Specimen caption="Delimiter at explicit position">
        <Bar value={70}>
          <Track>
            <Fill />
            <Delimiter value={50} />
          </Track>
        </Bar>
      </Specimen>
      <Specimen caption="Delimiter with layered fills (budget-style)">
        <Bar value={40}>
          <Track>
            <Fill value={65} color="progress-warning" />
            <Fill />
            <Delimiter />
            <Delimiter value={65} />
          </Track>
          <Tick value={60} />
        </Bar>
      </Specimen>
      <Specimen caption="Delimiter without animation">
        <Bar value={50} color="progress-info" animated={false}>
          <Track>
            <Fill />
            <Delimiter />
          </Track>
        </Bar>
      </Specimen>
    </>
  ),
};

export const DiscreteSegments: Story = {
  render: () => (
    <>
      {[0, 1, 2, 3, 4].map((value) => (
        <SpecimenRow key={value} caption={String(value)}>
          <FourSteps value={value} className="flex-1" />
        </SpecimenRow>
      ))}
    </>
  ),
};

export const Caterpillar: Story = {
  render: () => (
    <Row className="gap-lg">
      {[4, 3, 2, 1, 0].map((value) => (
        <FourSteps key={value} value={value} pips />
      ))}
    </Row>
  ),
};

export const BarSegmentsWithLabels: Story = {
  render: () => (
    <>
      <LabelledBar value={720} stops={CREDIT_SCORE_BANDS} />
      <LabelledBar value={50} color="progress-info" stops={QUARTERS} />
    </>
  ),
};

export const DiscreteSegmentSizes: Story = {
  render: () => (
    <>
      {SIZES.map((size) => (
        <SpecimenRow key={size} caption={size}>
          <FourSteps value={3} size={size} className="flex-1" />
        </SpecimenRow>
      ))}
    </>
  ),
};

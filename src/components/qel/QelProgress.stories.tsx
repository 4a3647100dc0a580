import type { Meta, StoryObj } from '@storybook/react-native';
import { Specimen, SpecimenRow, inColumn, selectOf } from '@/catalogue/specimens';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { CheckCircle } from '../kit/CheckCircle';
import { QelProgress, type QelProgressProps } from './QelProgress';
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

const { Track, Fill, Tick, Delimiter, Segment, AxisLabels, AxisLabel } = QelProgress;

function Bar(props: QelProgressProps) {
  return <QelProgress color="progress-success" {...props} />;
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

function StepBar({ value }: { value: number }) {
  const borderColor = useCSSColorVariable('background-primary');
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

const meta: Meta<typeof QelProgress> = {
  component: QelProgress,
  decorators: [inColumn('bg-background-primary')],
  args: { value: 60, color: 'progress-success' },
  argTypes: {
    value: { control: { type: 'range', min: 0, max: 100, step: 1 } },
    color: selectOf(COLORS),
    size: selectOf(SIZES),
    variant: selectOf(VARIANTS),
  },
};
export default meta;

type Story = StoryObj<typeof QelProgress>;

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
        <Specimen key={size} caption={size}>
          <Bar value={65} size={size}>
            <Track>
              <Fill />
              <Delimiter />
            </Track>
            <Tick value={50} />
          </Bar>
        </Specimen>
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
            <QelText>😀</QelText>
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
      <Specimen caption="Layered fills with ticks">
        <Bar value={50} variant="squared">
          <Track>
            <Fill value={75} color="progress-warning" />
            <Fill />
          </Track>
          <Tick value={60} />
          <Tick />
        </Bar>
      </Specimen>
    </>
  ),
};

export const WithAxisLabels: Story = { render: () => <LabelledBar value={60} stops={QUARTERS} /> };

export const CheckProgressBar: Story = {
  render: () => (
    <>
      {[0, 20, 40, 60, 80, 100].map((value) => (
        <StepBar key={value} value={value} />
      ))}
    </>
  ),
};

/*
 * Shows a row that hides items which would run into each other, under different choices of the
 * item to keep. `Badges` turns pairs of text and colour into the items of such a row. Some stories
 * narrow the row with a width class, while the interactive one puts it in a box that can be
 * dragged to any width from 50 points up.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useRef, useState, type ReactNode } from 'react';
import { Specimen, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { cn } from '@/theme/classNames';
import { QelBadge, type QelBadgeColor } from './QelBadge';
import { QelCollisionManager, type QelCollisionManagerProps } from './QelCollisionManager';
import { QelText } from './QelText';
import { QelToggleButton } from './QelToggleButton';
import { QelView } from './QelView';

/**
 * Index 3 is the last of the four badges in `InteractiveStory`, so it keeps the same item as
 * `last`.
 */
const OPTIONS = ['first', 'last', 0, 1, 2, 3] as const;
const START_WIDTH = 300;
const MIN_WIDTH = 50;

/**
 * The text is the React key, so it must be unique within one list. `justify-between` spreads the
 * items out, so the space between them shrinks with the row until they meet.
 */
function Badges({ badges, className, ...props }: QelCollisionManagerProps & { badges: [string, QelBadgeColor?][] }) {
  return (
    <QelCollisionManager {...props} className={cn('justify-between', className)}>
      {badges.map(([text, color]) => (
        <QelCollisionManager.Item key={text}>
          <QelBadge color={color}>{text}</QelBadge>
        </QelCollisionManager.Item>
      ))}
    </QelCollisionManager>
  );
}

function ResizableBox({ children }: { children: ReactNode }) {
  const [width, setWidth] = useState(START_WIDTH);
  // Holds the pointer position and the width from the start of a drag. A ref is enough, since
  // changing it needs no redraw.
  const drag = useRef({ x: 0, width });

  // Each move counts from the start of the drag, not from the last move, so the handle stays under
  // the finger even after the width has hit its minimum. A drag from x 310 at width 300 to x 250
  // gives 300 + 250 - 310 = 240; at x 20 the sum is 10, which is raised to 50. The handle refuses
  // to hand over the touch, so a surrounding scroll view cannot take the drag away on request.
  return (
    <Specimen caption={`${Math.round(width)}px — drag handle to resize`}>
      <QelView className="flex-row">
        <QelView className="overflow-hidden rounded-l-sm border border-divider-primary py-xs" style={{ width }}>
          {children}
        </QelView>
        <QelView
          className="w-6 items-center justify-center rounded-r-sm bg-background-secondary select-none"
          onStartShouldSetResponder={() => true}
          onResponderTerminationRequest={() => false}
          onResponderGrant={({ nativeEvent }) => {
            drag.current = { x: nativeEvent.pageX, width };
          }}
          onResponderMove={({ nativeEvent }) =>
            setWidth(Math.max(MIN_WIDTH, drag.current.width + nativeEvent.pageX - drag.current.x))
          }
        >
          <QelText color="secondary">⋮</QelText>
        </QelView>
      </QelView>
    </Specimen>
  );
}

function InteractiveStory({ preserve: initial = 'first', ...props }: QelCollisionManagerProps) {
  // The arg only sets the first choice; the toggle buttons take over from there. `preserve` is
  // also the key of the resizable box, so each new choice remounts it, with its width back at 300
  // and its items measured afresh.
  const [preserve, setPreserve] = useState(initial);
  return (
    <>
      <Specimen caption="preserve">
        <Row>
          {OPTIONS.map((option) => (
            <QelToggleButton
              key={option}
              size="xs"
              pressed={option === preserve}
              onPressedChange={() => setPreserve(option)}
            >
              {typeof option === 'number' ? `index ${option}` : `"${option}"`}
            </QelToggleButton>
          ))}
        </Row>
      </Specimen>
      <ResizableBox key={preserve}>
        <Badges
          {...props}
          preserve={preserve}
          badges={[
            ['300', 'red'],
            ['500', 'yellow'],
            ['700', 'green'],
            ['850', 'green'],
          ]}
        />
      </ResizableBox>
    </>
  );
}

const meta: Meta<typeof QelCollisionManager> = {
  component: QelCollisionManager,
  decorators: [inColumn('gap-xl')],
  args: { gap: 4, preserve: 'first' },
  argTypes: {
    preserve: selectOf(['first', 'last', 0, 1, 2]),
    gap: { control: { type: 'range', min: -20, max: 40, step: 2 } },
  },
};
export default meta;

type Story = StoryObj<typeof QelCollisionManager>;

export const Default: Story = { render: (args) => <Badges {...args} badges={[['Start'], ['End']]} /> };

/**
 * `preserve` is set after the args here, so its control has no effect, while the one for `gap`
 * still works.
 */
export const PreserveLast: Story = {
  render: (args) => <Badges {...args} preserve="last" className="w-20" badges={[['Label A'], ['Label B']]} />,
};

/**
 * The same two badges and width as in `PreserveLast`, so the only difference between the two is
 * which badge is kept.
 */
export const PreserveFirst: Story = {
  render: (args) => <Badges {...args} preserve="first" className="w-20" badges={[['Label A'], ['Label B']]} />,
};

/**
 * Counting from zero, index 2 is the badge "850", the last of the three.
 */
export const PreserveByIndex: Story = {
  render: (args) => (
    <Badges
      {...args}
      preserve={2}
      className="w-28"
      badges={[
        ['300', 'green'],
        ['580', 'yellow'],
        ['850', 'green'],
      ]}
    />
  ),
};

export const Interactive: Story = { render: (args) => <InteractiveStory {...args} /> };

/*
 * Shows the view opening and closing under a button. The view takes `expanded` from outside, so
 * `Demo` holds it and the button flips it; the story's arg sets only the starting state.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { inColumn, SAMPLE_SENTENCE } from '@/catalogue/specimens';
import { TextButton } from '../buttons/TextButton';
import { Text } from '../text/Text';
import { ExpandableView, type ExpandableViewProps } from './ExpandableView';

function Demo(props: ExpandableViewProps) {
  const [expanded, setExpanded] = useState(props.expanded);
  return (
    <>
      <TextButton onPress={() => setExpanded(!expanded)}>{expanded ? 'Hide details' : 'Show details'}</TextButton>
      <ExpandableView {...props} expanded={expanded}>
        <Text>{SAMPLE_SENTENCE}</Text>
      </ExpandableView>
    </>
  );
}

const meta = {
  component: ExpandableView,
  decorators: [inColumn('items-start')],
  args: { expanded: true },
  render: (args) => <Demo {...args} />,
} satisfies Meta<typeof ExpandableView>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Starts closed, so the text is mounted but hidden, and the first press plays the reveal unless
 * motion is reduced.
 */
export const Persistent: Story = { args: { mode: 'persistent', expanded: false } };

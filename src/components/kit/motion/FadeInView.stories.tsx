/*
 * Shows the fade that plays on mounting, and a switch for the variant that also fades on leaving.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { inView } from '@/catalogue/specimens';
import { TextButton } from '../buttons/TextButton';
import { Text } from '../text/Text';
import { FadeInOutView } from './FadeInOutView';
import { FadeInView } from './FadeInView';

const meta = {
  component: FadeInView,
  decorators: [inView('h-24 gap-xs p-default')],
  args: { startTranslateY: 20, children: <Text>Here I am.</Text> },
} satisfies Meta<typeof FadeInView>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The element is removed, not just hidden, as only its removal plays the fade-out. Showing it
 * again mounts a new one, which fades in afresh.
 */
export const InAndOut: Story = {
  render: function Toggling(args) {
    const [isShown, setIsShown] = useState(true);
    return (
      <>
        <TextButton onPress={() => setIsShown(!isShown)}>{isShown ? 'Hide' : 'Show'}</TextButton>
        {isShown && <FadeInOutView {...args} />}
      </>
    );
  },
};

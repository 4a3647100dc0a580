/*
 * Shows the screen shell in its main arrangements: scrolling content above a pinned footer,
 * centred content with a footer of its own, and an error in place of content. A last story draws a
 * slide-over modal without the shell. The stories that render a Screen themselves spread their
 * args into it, so changes made in the controls reach the shell.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { PrimaryButton } from '../buttons/PrimaryButton';
import { TextButton } from '../buttons/TextButton';
import { Logo } from '../media/Logo';
import { SlideOverModal } from '../overlays/SlideOverModal';
import { Text } from '../text/Text';
import { CenteredWithFooter } from './CenteredWithFooter';
import { Gap } from './Gap';
import { LeftRight } from './LeftRight';
import { Screen } from './Screen';
import { ScreenFooter } from './ScreenFooter';
import { ScrollView } from './ScrollView';

const meta = { component: Screen, parameters: { layout: 'fullscreen' } } satisfies Meta<typeof Screen>;

export default meta;
type Story = StoryObj<typeof meta>;

/**
 * The footer is a sibling of the scroll view, not its child, so the rows scroll while the button
 * stays in place.
 */
export const WithFooter: Story = {
  render: (args) => (
    <Screen {...args} backgroundColor="background.page">
      <ScrollView sidePadding="default">
        <Gap gap={12} style={{ paddingVertical: 16 }}>
          <LeftRight>
            <Text>Groceries</Text>
            <Text fontStyle="medium">$312.40</Text>
          </LeftRight>
          <LeftRight>
            <Text>Dining</Text>
            <Text fontStyle="medium">$184.10</Text>
          </LeftRight>
        </Gap>
      </ScrollView>
      <ScreenFooter>
        <PrimaryButton size="large">Save</PrimaryButton>
      </ScreenFooter>
    </Screen>
  ),
};

export const Centered: Story = {
  render: (args) => (
    <Screen {...args}>
      <CenteredWithFooter
        footer={
          <PrimaryButton size="large" wide>
            Get started
          </PrimaryButton>
        }
      >
        <Logo width={200} />
      </CenteredWithFooter>
    </Screen>
  ),
};

/**
 * There is no render function here, so the args go straight to Screen; a set `screenError` is
 * enough to bring up the error.
 */
export const Failing: Story = {
  args: { screenError: { message: 'Something went wrong', description: 'Check your connection.', onRetry: fn() } },
};

/**
 * Takes no args, because the modal stands alone and nothing here would receive Screen's props.
 */
export const SlideOver: Story = {
  render: () => (
    <SlideOverModal
      title="Choose a date"
      headerLeft={<TextButton>Cancel</TextButton>}
      headerRight={<TextButton>Done</TextButton>}
    >
      <Text className="p-xl">The sheet’s content.</Text>
    </SlideOverModal>
  ),
};

/*
 * Shows the recommendations section in the catalogue, once with messages, a button and a link, and
 * once with a block that the app has no drawing for. Both stories share the reason and the column
 * from `meta` and differ only in their blocks.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { MessageBlockAppearance } from '@common/generated/graphql';
import type { ResolutionBlock } from './Block';
import { RecommendedResolutionSection } from './RecommendedResolutionSection';

/**
 * Built from the enum's values, so a new appearance shows up in the story without a change here.
 */
const messages = Object.values(MessageBlockAppearance).map((appearance): ResolutionBlock => ({
  __typename: 'ResolutionMessageBlock',
  appearance,
  title: `A message of the kind "${appearance}"`,
  text: 'Its text may have **bold** words and [links](https://example.com).',
}));

const meta = {
  component: RecommendedResolutionSection,
  decorators: [inColumn()],
  args: { reason: 'how_to' },
} satisfies Meta<typeof RecommendedResolutionSection>;
export default meta;
type Story = StoryObj<typeof meta>;

/**
 * Needs a message or button beside the link, or the "More resources" heading stays away.
 */
export const Default: Story = {
  args: {
    blocks: {
      messages,
      buttons: [{ __typename: 'ResolutionButtonBlock', text: 'Open your accounts', linkTo: 'accounts' }],
      links: [{ __typename: 'ResolutionLinkBlock', text: 'Read more about it', linkTo: 'https://example.com' }],
    },
  },
};

/** The server sent a kind of block that this version can't draw. */
export const NeedsUpdate: Story = {
  args: { blocks: { messages: [{ __typename: 'ResolutionVideoBlock' } as never], buttons: [], links: [] } },
};

/*
 * Catalogue stories for each face of the avatar: photo, initial, generic figure and loading
 * placeholder. The shared args give a size and a press handler but no picture, so a story without
 * further args shows the generic figure.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, SAMPLE_PORTRAIT, Specimen } from '@/catalogue/specimens';
import { Avatar } from './Avatar';

const meta = {
  component: Avatar,
  decorators: [inColumn('items-start')],
  args: { size: 48, onPress: fn() },
  argTypes: { size: { control: { type: 'range', min: 16, max: 120, step: 4 } } },
} satisfies Meta<typeof Avatar>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { image: SAMPLE_PORTRAIT } };

/**
 * Needs both args to show a letter. This red has a luminance of about 0.33, under the 0.4 limit,
 * so the upper-cased M is white.
 */
export const Initials: Story = { args: { initial: 'm', initialBackgroundColor: '#FF6B6B' } };

export const Generic: Story = {};

export const Loading: Story = { args: { isLoading: true } };

export const Sizes: Story = {
  // `size` comes after the spread, so the size control has no effect here.
  render: (args) => (
    <Row className="items-end">
      {[24, 34, 48, 64, 96].map((size) => (
        <Specimen key={size} caption={String(size)} className="flex-col-reverse items-center">
          <Avatar {...args} size={size} image={args.image ?? SAMPLE_PORTRAIT} />
        </Specimen>
      ))}
    </Row>
  ),
};

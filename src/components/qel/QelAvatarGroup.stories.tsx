/*
 * Shows the avatar group in the catalogue with six names, so the shared cap of four leaves two for
 * the counter. The element list is built once and reused by the plain and the size stories. The
 * image story builds its avatars from parts instead, which means it has to work out the initials
 * itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, SAMPLE_PORTRAIT, selectOf, Specimen } from '@/catalogue/specimens';
import { QelAvatar } from './QelAvatar';
import { QelAvatarGroup } from './QelAvatarGroup';

const SIZES = ['xs', 'sm', 'md', 'lg', 'xl', '2xl'] as const;
const NAMES = ['Maya Okafor', 'Jordan Reyes', 'Lena Fischer', 'Tomas Silva', 'Priya Nair', 'Eli Brooks'];
const AVATARS = NAMES.map((name) => <QelAvatar key={name} name={name} />);

/**
 * Joins the first letter of each word: 'Maya Okafor' gives 'MO'.
 */
const initialsOf = (name: string) =>
  name
    .split(' ')
    .map((word) => word[0])
    .join('')
    .toUpperCase();

const meta = {
  component: QelAvatarGroup,
  decorators: [inColumn('items-start')],
  args: { size: 'lg', max: 4 },
  argTypes: { size: selectOf(SIZES), max: { control: 'number' } },
} satisfies Meta<typeof QelAvatarGroup>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = { render: (args) => <QelAvatarGroup {...args}>{AVATARS}</QelAvatarGroup> };

export const WithImages: Story = {
  // Even positions get a picture: with four shown, Maya and Lena have one, Jordan and Tomas do
  // not.
  render: (args) => (
    <QelAvatarGroup {...args}>
      {NAMES.map((name, index) => (
        <QelAvatar.Root key={name} size={args.size}>
          {index % 2 === 0 && <QelAvatar.Image source={SAMPLE_PORTRAIT} />}
          <QelAvatar.Fallback>{initialsOf(name)}</QelAvatar.Fallback>
        </QelAvatar.Root>
      ))}
    </QelAvatarGroup>
  ),
};

export const Sizes: Story = {
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <QelAvatarGroup size={size} max={4}>
            {AVATARS}
          </QelAvatarGroup>
        </Specimen>
      ))}
    </>
  ),
};

/*
 * Shows the link in the catalogue with a sample address and label, on a padded view.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { ExternalLinkText } from './ExternalLinkText';

const meta = {
  component: ExternalLinkText,
  decorators: [inView('p-default')],
  args: { link: 'https://example.com', children: 'Terms of use' },
} satisfies Meta<typeof ExternalLinkText>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/*
 * Shows the merchant logo without an address, so the story draws the building, at half of the 40
 * given.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { MerchantLogo } from './MerchantLogo';

const meta = {
  component: MerchantLogo,
  args: { url: null, size: 40 },
  decorators: [inColumn('items-start')],
} satisfies Meta<typeof MerchantLogo>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

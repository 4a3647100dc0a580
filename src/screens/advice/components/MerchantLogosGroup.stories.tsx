/*
 * Catalogue entries for the merchant logo group with one, two and three merchants, none of which
 * has a logo url.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { MerchantLogosGroup } from './MerchantLogosGroup';

const PLACEHOLDER = { logoUrl: null };

const meta = {
  component: MerchantLogosGroup,
  decorators: [inColumn()],
  args: { size: 36, merchants: [PLACEHOLDER, PLACEHOLDER] },
} satisfies Meta<typeof MerchantLogosGroup>;
export default meta;

type Story = StoryObj<typeof meta>;

export const TwoMerchants: Story = {};
export const SingleMerchant: Story = { args: { merchants: [PLACEHOLDER] } };
/**
 * The group takes just the first two merchants, so this has to look the same as the pair.
 */
export const ExtrasIgnored: Story = { args: { merchants: [PLACEHOLDER, PLACEHOLDER, PLACEHOLDER] } };

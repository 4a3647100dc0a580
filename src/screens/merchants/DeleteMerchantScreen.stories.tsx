/*
 * Shows the deletion screen in the catalogue, inside a modal context. With 42 transactions and 2
 * rules, the sentence about both has something to say.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { DeleteMerchantScreenRoute } from './routes';

export default {
  component: DeleteMerchantScreenRoute,
  decorators: [withModalContext],
  args: { merchantId: 'merchant-1', merchantName: 'Starbucks', transactionCount: 42, ruleCount: 2, onConfirm: fn() },
} satisfies Meta;

export const Default: StoryObj = {};

/*
 * Shows the merchant picker in the catalogue, with sample merchants as the answer to its query and
 * inside a modal context.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { merchantsAnswer, SAMPLE_MERCHANTS } from './merchants.fixtures';
import { MerchantSelectScreenRoute } from './routes';

/**
 * The callback is a mock function, so a choice made in the story is recorded without any effect
 * elsewhere.
 */
export default {
  component: MerchantSelectScreenRoute,
  decorators: [withMocks([merchantsAnswer(SAMPLE_MERCHANTS)]), withModalContext],
  args: { onSelectMerchant: fn() },
} satisfies Meta;

export const Default: StoryObj = {};

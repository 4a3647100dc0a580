/*
 * Shows the merchants screen in the catalogue with a few, with none and with many merchants. The
 * modal context is shared by the stories, while each brings its own mocked answer.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { merchantsAnswer, SAMPLE_MERCHANTS } from './merchants.fixtures';
import { MerchantsListScreenRoute } from './routes';

export default { component: MerchantsListScreenRoute, decorators: [withModalContext] } satisfies Meta;

/**
 * Twenty rows are one full page of the list. The counts fall from 20 to 1, in line with the
 * default order by transaction count.
 */
const manyMerchants = Array.from({ length: 20 }, (_, index) => ({
  id: `merchant-${index + 1}`,
  name: `Merchant ${index + 1}`,
  transactionCount: 20 - index,
  logoUrl: null,
}));

export const Default: StoryObj = { decorators: [withMocks([merchantsAnswer(SAMPLE_MERCHANTS)])] };
export const Empty: StoryObj = { decorators: [withMocks([merchantsAnswer([])])] };
/**
 * Passes 200 beside the twenty rows, so the two numbers differ as they do for a list with further
 * pages.
 */
export const LongList: StoryObj = { decorators: [withMocks([merchantsAnswer(manyMerchants, 200)])] };

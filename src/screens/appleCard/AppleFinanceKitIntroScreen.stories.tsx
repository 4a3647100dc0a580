/*
 * Shows the intro screen on a phone that offers the financial data and on one that doesn't.
 * Authorization is denied in both, so pressing Continue in the first story leads to the refused
 * state.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { FinanceKitSync } from '@/platform/financeKitSync';
import { AppleFinanceKitIntroScreenRoute } from './routes';

/** Answers for the phone until the story closes. */
function pretend(isAvailable: boolean) {
  return () => {
    // A copy, because the next statement overwrites the methods of the shared object itself.
    const real = { ...FinanceKitSync };
    Object.assign(FinanceKitSync, {
      isApiAvailable: () => Promise.resolve(isAvailable),
      isAuthorized: () => Promise.resolve(false),
      requestAuthorization: () => Promise.resolve(false),
    });
    return () => void Object.assign(FinanceKitSync, real);
  };
}

const meta = { component: AppleFinanceKitIntroScreenRoute, decorators: [withModalContext] } satisfies Meta;
export default meta;

export const Default: StoryObj = { beforeEach: pretend(true) };
export const DeviceUpdateRequired: StoryObj = { beforeEach: pretend(false) };

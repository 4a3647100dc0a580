import type { Meta, StoryObj } from '@storybook/react-native';
import { getStore } from '@/state/storeRef';
import { getUserEmail } from '@/state/user/selectors';
import { updateUser } from '@/state/user/slice';
import { GetMagicLinkModal } from './GetMagicLinkModal';

const meta = {
  component: GetMagicLinkModal,
  parameters: { layout: 'fullscreen' },
  beforeEach() {
    const { dispatch, getState } = getStore();
    const email = getUserEmail(getState());
    dispatch(updateUser({ email: 'alex@example.com' }));
    return () => void dispatch(updateUser({ email }));
  },
} satisfies Meta<typeof GetMagicLinkModal>;
export default meta;

export const Default: StoryObj<typeof meta> = {};

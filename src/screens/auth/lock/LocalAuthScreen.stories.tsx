import type { Meta, StoryObj } from '@storybook/react-native';
import { AppStateStatus } from '@/platform/appState';
import { setAppState } from '@/state/appState/slice';
import { getStore } from '@/state/storeRef';
import { LocalAuthScreen } from './LocalAuthScreen';

const meta = {
  component: LocalAuthScreen,
  parameters: { layout: 'fullscreen' },
  // The screen prompts only while the app is active.
  beforeEach: () => void getStore().dispatch(setAppState(AppStateStatus.Active)),
  argTypes: { authenticate: { control: false } },
} satisfies Meta<typeof LocalAuthScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { authenticate: () => Promise.resolve({ success: true }) } };

export const AuthenticationFailed: Story = { args: { authenticate: () => Promise.resolve({ success: false }) } };

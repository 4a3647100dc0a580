import type { Meta, StoryObj } from '@storybook/react-native';
import { seedStore } from '@/catalogue/seedStore';
import { AppStateStatus } from '@/platform/appState';
import { getAppState } from '@/state/appState/selectors';
import { setAppState } from '@/state/appState/slice';
import { LocalAuthScreen } from './LocalAuthScreen';

const meta = {
  component: LocalAuthScreen,
  parameters: { layout: 'fullscreen' },
  // The screen prompts only while the app is active.
  beforeEach: seedStore(getAppState, setAppState, AppStateStatus.Active),
  argTypes: { authenticate: { control: false } },
} satisfies Meta<typeof LocalAuthScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * Success leaves the unlock buttons hidden; only the failed story below brings them up.
 */
export const Default: Story = { args: { authenticate: () => Promise.resolve({ success: true }) } };

export const AuthenticationFailed: Story = { args: { authenticate: () => Promise.resolve({ success: false }) } };

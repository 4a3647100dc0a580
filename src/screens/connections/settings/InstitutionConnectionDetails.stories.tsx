/*
 * Shows the connection details for a working connection and for the variations that change its
 * texts or its status. The notices are mocked because the status waits for them before it shows
 * anything but a skeleton.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { mockNotices } from '@/screens/institutions/institutions.fixtures';
import { InstitutionConnectionDetails } from './InstitutionConnectionDetails';
import { makeCredential } from './settings.fixtures';

const meta = {
  component: InstitutionConnectionDetails,
  decorators: [inView('p-default'), withMocks([mockNotices()])],
  args: { credential: makeCredential(), isSingleMemberHousehold: false },
} satisfies Meta<typeof InstitutionConnectionDetails>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const SingleMemberHousehold: Story = { args: { isSingleMemberHousehold: true } };
export const UpdateRequired: Story = { args: { credential: makeCredential({ updateRequired: true }) } };
/**
 * Null here makes the first line read "Not synced yet" in place of a relative date.
 */
export const NeverSynced: Story = { args: { credential: makeCredential({ displayLastUpdatedAt: null }) } };
/**
 * The infinite delay keeps the notices from ever arriving, which holds the status on its skeleton.
 */
export const Loading: Story = {
  decorators: [withMocks([{ ...mockNotices(), delay: Infinity }])],
  parameters: { unansweredRequests: true },
};

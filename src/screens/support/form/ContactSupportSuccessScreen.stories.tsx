/*
 * Shows the success screen in the catalogue, with callbacks that only record their calls.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { mockAnswer } from '@common/mocks/answerDocument';
import { ContactSupportSuccessScreenRoute } from '../routes';
import { GET_SUPPORT_TEAM } from '../useSupportTeam';

/**
 * With a null notice, SupportNotice draws nothing, so the screen appears without its banner.
 */
const mocks = [mockAnswer(GET_SUPPORT_TEAM, { contactFormData: { notice: null } })];

const meta = {
  component: ContactSupportSuccessScreenRoute,
  args: { onClose: fn(), onCreateAnother: fn() },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks)],
} satisfies Meta<typeof ContactSupportSuccessScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};

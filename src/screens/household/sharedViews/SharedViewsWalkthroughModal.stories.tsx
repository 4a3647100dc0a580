/*
 * Shows the walkthrough in the component catalogue through its route component, with mocked
 * answers and a modal context around it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { USER_PROFILE_FLAGS_MUTATION, USER_PROFILE_FLAGS_QUERY } from '../shared/useProfileFlag';
import { Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { SharedViewsWalkthroughModalRoute } from '../routes';

/**
 * Beyond the profile flags, which the walkthrough reads and writes on closing,
 * `useAccountOwnershipSetup` also reads the household preferences, so that query needs an answer
 * too.
 */
const MOCKS = [
  mockAnswer(USER_PROFILE_FLAGS_QUERY),
  mockAnswer(USER_PROFILE_FLAGS_MUTATION),
  mockAnswer(Common_GetHouseholdPreferencesDocument),
];

/**
 * `satisfies` checks the object against the component's props but keeps its exact type, from which
 * `StoryObj` learns that `onFinish` is already given.
 */
const meta = {
  component: SharedViewsWalkthroughModalRoute,
  decorators: [withMocks(MOCKS), withModalContext],
  args: { onFinish: fn() },
} satisfies Meta<typeof SharedViewsWalkthroughModalRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};

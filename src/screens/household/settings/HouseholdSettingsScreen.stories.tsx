/*
 * Shows the household settings screen in the Storybook catalogue, with the household query
 * answered by a mock.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { Common_GetMyHouseholdDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { HouseholdSettingsScreenRoute } from '../routes';

/**
 * Everything the form edits except the country, which the mock adds beside it.
 */
const ADDRESS = { name: 'The Marshes', address: '12 Alder Street', city: 'Portland', state: 'OR', zipCode: '97205' };

const meta = {
  component: HouseholdSettingsScreenRoute,
  decorators: [
    withMocks([mockAnswer(Common_GetMyHouseholdDocument, { myHousehold: { ...ADDRESS, country: 'US' } })]),
    withModalContext,
  ],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};

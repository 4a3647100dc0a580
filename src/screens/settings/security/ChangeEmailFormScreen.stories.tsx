/*
 * Shows the change of email for a member with a connected account, so the catalogue draws the list
 * of accounts and not the form.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { Common_GetMeDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { ChangeEmailFormScreenRoute } from '../routes';

/**
 * With a password, the link for disconnecting appears in place of the hint to create one.
 */
const me = { hasPassword: true, externalAuthProviderNames: ['google'] };

const meta = {
  component: ChangeEmailFormScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks([mockAnswer(Common_GetMeDocument, { me })]), withModalContext],
} satisfies Meta;
export default meta;

/**
 * Names the same provider as the mock, so the list is the same before and after the query answers.
 */
export const WithConnectedAccount: StoryObj = { args: { externalAuthProviderNames: ['google'] } };

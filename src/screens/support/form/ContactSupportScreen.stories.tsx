/*
 * Shows the contact form in the catalogue, once empty and once opened for a connection that has
 * stopped updating. The mocks answer the queries that the form and its parts make, so nothing
 * depends on a server. One credential runs through them: it is offered in the picker, named in the
 * recommended resolution and preset in the second story.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import {
  ContactSupportReason,
  ContactSupportTopic,
  GetContactSupportFormRecommendedResolutionDocument,
  MessageBlockAppearance,
  Mobile_GetLinkedCredentialsDocument,
  Web_GetContactSupportFormDataDocument,
} from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { ContactSupportScreenRoute } from '../routes';
import { GET_SUPPORT_TEAM } from '../useSupportTeam';

/**
 * Both answers about contactFormData carry this id, so they describe one and the same object.
 */
const id = 'contact-support';
/**
 * The story's preset uses this id as well, so that the picker finds an option for it.
 */
const credential = { id: '7', institution: { name: 'Tidewell Bank' } };

/**
 * The required "credential_id" marks the institution as required once a reason is chosen. The list
 * of impacts is empty, so that picker has nothing to offer here.
 */
const mocks = [
  mockAnswer(GET_SUPPORT_TEAM, {
    contactFormData: { id, notice: 'Your message goes to the person who runs this server.' },
  }),
  mockAnswer(Web_GetContactSupportFormDataDocument, {
    contactFormData: {
      id,
      topics: [{ value: ContactSupportTopic.CONNECTION_ISSUE, label: 'Connections to institutions' }],
      reasonsForTopic: [
        { value: ContactSupportReason.CONNECTION_NOT_UPDATING, label: 'An institution has stopped updating' },
      ],
      impacts: [],
      requiredFieldsForReason: ['credential_id'],
    },
  }),
  mockAnswer(Mobile_GetLinkedCredentialsDocument, { credentials: [credential] }),
  mockAnswer(GetContactSupportFormRecommendedResolutionDocument, {
    recommendedResolutionLinks: {
      hasResults: true,
      messages: [
        {
          appearance: MessageBlockAppearance.WARNING,
          title: 'Tidewell Bank needs you to sign in again',
          text: 'Reconnect it, and what is missing arrives with the next refresh.',
        },
      ],
      buttons: [{ text: 'Reconnect Tidewell Bank', linkTo: 'settings/institutions' }],
      links: [],
    },
  }),
];

const meta = {
  component: ContactSupportScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof ContactSupportScreenRoute>;
export default meta;
type Story = StoryObj<typeof meta>;

/**
 * No topic is chosen at first, so the reason and institution pickers stay hidden until there is
 * one.
 */
export const Default: Story = {};

/** Opened for a connection, as from the menu of an account. */
export const AboutConnection: Story = {
  args: {
    initialValues: {
      topic: ContactSupportTopic.CONNECTION_ISSUE,
      reason: ContactSupportReason.CONNECTION_NOT_UPDATING,
      credentialId: credential.id,
    },
  },
};

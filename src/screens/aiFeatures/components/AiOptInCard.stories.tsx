/*
 * Shows the consent card in the catalogue for the assistant, for the recap and while loading. The
 * answerer is mocked as local, so the first two show the shorter list of points and the local
 * disclaimer.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { Common_GetAssistantAnswererDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { AiOptInCard } from './AiOptInCard';

const answerer = 'Answers are worked out on your household server, without a language model';

const meta = {
  component: AiOptInCard,
  parameters: { layout: 'fullscreen' },
  decorators: [
    inView('flex-1 bg-background-page'),
    withMocks([
      mockAnswer(Common_GetAssistantAnswererDocument, { assistantAnswerer: answerer, isAssistantLocal: true }),
    ]),
  ],
  args: { variant: 'assistant' },
} satisfies Meta<typeof AiOptInCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Assistant: Story = {};
export const Recap: Story = { args: { variant: 'recap' } };
/**
 * Keeps the placeholder up even though the mocked query answers.
 */
export const Loading: Story = { args: { isLoading: true } };

/*
 * Shows the accordion in Storybook while it loads, when it is finished and as a skeleton. The
 * shared args describe a first step under way, and the later stories spread the args of an earlier
 * one and override what differs, so a change to one carries over to those built on it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { makeStep } from '../blocks/answers.fixtures';
import { StatusAccordion, StatusAccordionSkeleton } from './StatusAccordion';

const STEPS = [
  makeStep(
    '1',
    'Understanding your question',
    "Taking a moment to get clear on what you're asking to determine the best approach.",
  ),
  makeStep('2', 'Analyzing cash flow', 'Tracing how money moves in and out to spot patterns and pressure points.'),
] as const;
/**
 * Kept apart from STEPS because it is the active message wherever STEPS are the completed ones.
 */
const LAST_STEP = makeStep(
  '3',
  'Preparing your answer',
  'Connecting the dots across everything reviewed to land on a clear response.',
);

const meta = {
  component: StatusAccordion,
  decorators: [inView('bg-background-page px-default py-lg')],
  args: {
    completedMessages: [],
    activeMessage: STEPS[0],
    isLoading: true,
    hasAssistantMessages: false,
    threadId: 'thread-1',
    messageId: 'message-1',
    reasoningStateRef: { current: null },
  },
} satisfies Meta<typeof StatusAccordion>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Loading: Story = {};
export const LoadingWithCompletedSteps: Story = { args: { completedMessages: STEPS, activeMessage: LAST_STEP } };
/**
 * The last step stays in activeMessage after loading; the accordion joins it to the others, so
 * opening it lists three steps and then "Done".
 */
export const Completed: Story = {
  args: { ...LoadingWithCompletedSteps.args, isLoading: false, hasAssistantMessages: true },
};
export const CompletedWithoutSubtext: Story = {
  args: {
    ...Completed.args,
    completedMessages: [makeStep('1', 'Understanding your question')],
    activeMessage: makeStep('2', 'Preparing your answer'),
  },
};
export const Skeleton: Story = { render: () => <StatusAccordionSkeleton /> };

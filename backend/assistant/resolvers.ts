import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationCreateMessageThreadArgs,
  MutationRecordSmartPromptClickArgs,
  MutationRecordSmartPromptImpressionsArgs,
  MutationSendMessageArgs,
  MutationSubmitAssistantFeedbackArgs,
  QueryAssistantFeedbackByThreadArgs,
  QuerySmartPromptsArgs,
} from '../generated/resolvers.ts';
import { loadUser } from '../household/members.ts';
import { describeAnswerer } from './answerers.ts';
import { subscription } from './events.ts';
import { addFeedback, listFeedback } from './feedback.ts';
import { deleteAllThreads, deleteThread, stopReply } from './outstanding.ts';
import { sendMessage } from './sending.ts';
import { countClick, countImpressions, listSmartPrompts } from './smartPrompts.ts';
import {
  createThread,
  findThread,
  listMessages,
  listThreads,
  readMessage,
  type Message,
  type Thread,
} from './threads.ts';

type Segment = Row<'smartPrompt'>['promptSegments'][number];

const TYPES = { user: 'UserMessage', status: 'AssistantStatusMessage', assistant: 'AssistantMessage' } as const;

/** The assistant has no name beside its role. */
const name = () => null;

/** A thread and all in it belong to the one member who sees it. */
const user = (_: unknown, _args: unknown, context: Context) => loadUser(context, context.userId);

export const resolvers = {
  Query: {
    assistantAnswerer: (_: unknown, _args: unknown, { services }: Context) => describeAnswerer(services.settings),
    isAssistantLocal: (_: unknown, _args: unknown, { services }: Context) => !services.settings.model,
    assistantFeedbackByThread: (_: unknown, { threadId }: QueryAssistantFeedbackByThreadArgs, context: Context) =>
      listFeedback(context, threadId),
    messageThread: (_: unknown, { id }: { id: string }, context: Context) => findThread(context, id),
    messageThreads: (_: unknown, _args: unknown, context: Context) => listThreads(context),
    smartPrompts: (_: unknown, { limit }: QuerySmartPromptsArgs, context: Context) => listSmartPrompts(context, limit),
  },

  Mutation: {
    createMessageThread: async (_: unknown, args: MutationCreateMessageThreadArgs, context: Context) => ({
      messageThread: await createThread(context, args),
    }),
    sendMessage: (_: unknown, { input }: MutationSendMessageArgs, context: Context) => sendMessage(context, input),
    cancelMessageThread: async (_: unknown, { threadId }: { threadId: string }, context: Context) => ({
      messageThread: await stopReply(context, threadId),
      success: true,
    }),
    async deleteMessageThread(_: unknown, { id }: { id: string }, context: Context) {
      await deleteThread(context, id);
      return { success: true };
    },
    deleteAllMessageThreads: async (_: unknown, _args: unknown, context: Context) => ({
      affectedCount: await deleteAllThreads(context),
      success: true,
    }),
    async submitAssistantFeedback(_: unknown, { input }: MutationSubmitAssistantFeedbackArgs, context: Context) {
      await addFeedback(context, input);
      return { success: true };
    },
    recordSmartPromptImpressions: async (
      _: unknown,
      { promptIds }: MutationRecordSmartPromptImpressionsArgs,
      context: Context,
    ) => ({ updatedCount: await countImpressions(context, promptIds) }),
    async recordSmartPromptClick(_: unknown, { promptId }: MutationRecordSmartPromptClickArgs, context: Context) {
      await countClick(context, promptId);
      return { success: true };
    },
  },

  Subscription: {
    onMessageCreated: subscription('onMessageCreated', 'message'),
    onMessageUpdated: subscription('onMessageUpdated', 'message'),
    onMessageThreadUpdated: subscription('onMessageThreadUpdated', 'messageThread'),
  },

  Message: { __resolveType: ({ kind }: Message) => TYPES[kind] },

  MessageThread: {
    hasOutstandingAssistantRequests: ({ awaitedId }: Thread) => awaitedId !== null,
    messages: ({ id }: Thread, _: unknown, context: Context) => listMessages(context, id),
  },

  UserMessage: { user },

  AssistantStatusMessage: { name },

  AssistantMessage: {
    name,
    assistantResponseState: ({ state }: Message) => state,
    debugInfo: () => null,
  },

  AssistantFeedback: {
    user,
    updatedAt: ({ createdAt }: Row<'assistantFeedback'>) => createdAt,
    message: ({ messageId }: Row<'assistantFeedback'>, _: unknown, context: Context) => readMessage(context, messageId),
  },

  PromptSegmentType: {
    entityType: ({ entityType }: Segment) => entityType ?? null,
    icon: ({ icon }: Segment) => icon ?? null,
  },
} satisfies Resolvers;

import type { Feature } from '../frame/feature.ts';
import { chooseAnswerer } from './answerers.ts';
import { writeReply } from './writeReply.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

/** Chats in which a member asks about the household's money, and answers from its own figures. */
export const assistant: Feature = {
  name: 'assistant',
  migrations,
  topics: {
    assistantThread: ['assistant'],
    assistantMessage: ['assistant'],
  },
  jobs: [writeReply],
  resolvers,
  // What a language model needs takes long to load, and everybody would wait for that at the first question.
  start: async ({ settings }) => void (await chooseAnswerer(settings)),
};

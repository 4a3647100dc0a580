import type { Settings } from '../settings.ts';
import { answer } from './answerer/answer.ts';
import { tools } from './tools/tools.ts';
import type { Answerer } from './types.ts';

/** Who writes the answers: this server, unless its settings name a language model. */
export async function chooseAnswerer({ model }: Settings): Promise<Answerer> {
  if (!model) return answer;
  // It comes with many megabytes that a household without a language model never needs.
  const { createModelAnswerer } = await import('./model/modelAnswerer.ts');
  return createModelAnswerer(model, tools);
}

export const describeAnswerer = ({ model }: Settings) =>
  model
    ? `Answers are written by the language model ${model.name} at ${new URL(model.url).host}`
    : 'Answers are worked out on your household server, without a language model';

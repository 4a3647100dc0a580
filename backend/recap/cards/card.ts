import type { RecapCard, RecapModule, RecapSentiment } from '../../generated/resolvers.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import type { Figures } from '../figures.ts';

export { formatDollars as money } from '../../assistant/blocks/blocks.ts';

interface Words {
  headline: string;
  /** Sentences. What isn't worth one is left out. */
  message: (string | false | undefined)[];
  sentiment?: RecapSentiment;
  blocks?: string[];
  metrics?: object;
}

export type MakeCard = (figures: Figures) => Words;

const AMOUNT = /-?\$[\d,]+\.\d\d/g;

const withBoldAmounts = (text: string) => toMarkdown(text).replace(AMOUNT, '**$&**');

export function toCard(module: RecapModule, title: string, words: Words): RecapCard {
  const { headline, sentiment = 'neutral', blocks = [], metrics = {} } = words;
  const message = words.message.filter(Boolean).join(' ');
  return {
    module,
    title,
    titleMarkdown: title,
    headline,
    headlineMarkdown: toMarkdown(headline),
    message,
    messageMarkdown: withBoldAmounts(message),
    sentiment,
    richBlocks: blocks,
    metrics: JSON.stringify(metrics),
  };
}

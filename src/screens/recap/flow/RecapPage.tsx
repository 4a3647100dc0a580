/*
 * Renders one card of a recap: a line with icon and topic, a heading, the text as Markdown and
 * then the card's rich blocks. The texts fall back through several sources, so that a field left
 * empty by the server gives way to the app's own words or to another field. The blocks go through
 * the assistant's parser and renderers, which learn from the render context that they are in a
 * recap.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { Icon } from '@/components/kit/media/Icon';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelText } from '@/components/qel/QelText';
import { ErrorBoundary } from '@/lib/errors/ErrorBoundary';
import { BlockRenderer, RenderContext } from '@/screens/assistant/components/BlockRenderer';
import { BLOCK_RENDERERS } from '@/screens/assistant/components/blockRenderers';
import { getBlocksFromMessageContent } from '@/screens/assistant/components/messageBlocks';
import type { WeeklyRecap } from '@/state/recap/slice';
import { RECAP } from '@common/copy/recap';
import type { RecapModule } from '@common/generated/graphql';
import { getRecapModuleIcon } from '../recapModules';

export type RecapCard = NonNullable<WeeklyRecap['cards']>[number];

const { MODULE_HEADER, MODULE_TITLE, MODULE_DESCRIPTION } = RECAP.FLOW;

/** The app's own words for a topic, where it has some. */
const wordsFor = (words: Partial<Record<RecapModule, string>>, { module }: RecapCard) => module && words[module];

function Blocks({ recapId, contents }: { recapId: string; contents: readonly string[] }) {
  // One content string can hold several blocks, hence flatMap. The recap's id takes the place of a
  // message id. The memo holds as long as the card's array is the same object; a card without
  // blocks gets a new empty array on each render, which leaves nothing to parse.
  const blocks = useMemo(
    () => contents.flatMap((content) => getBlocksFromMessageContent({ messageId: recapId, content })),
    [recapId, contents],
  );
  // Each block has a boundary of its own, so one that throws while rendering turns into an inline
  // error and the rest of the page stays.
  return blocks.map((block, index) => (
    <ErrorBoundary key={index} errorComponent={<InlineError />}>
      <BlockRenderer block={block} blockRenderers={BLOCK_RENDERERS} renderContext={RenderContext.Recap} />
    </ErrorBoundary>
  ));
}

/** One topic of the recap, as it reads. */
export function RecapPage({ recapId, card, dates }: { recapId: string; card: RecapCard; dates?: string }) {
  // With || an empty headline falls through as well, which ?? would let stand. The topic line
  // below starts from the app's words instead and takes the card's title where there are none, as
  // for a card without a module.
  const title = card.headline || wordsFor(MODULE_TITLE, card) || card.title;
  return (
    <View className="gap-default">
      <View className="flex-row items-center gap-xs">
        <Icon name={getRecapModuleIcon(card.module)} size={16} color="content.brand" />
        <QelText size="sm" weight="medium" color="brand">
          {wordsFor(MODULE_HEADER, card) ?? card.title}
        </QelText>
        {dates && (
          <QelText size="sm" color="secondary">
            {dates}
          </QelText>
        )}
      </View>
      <QelText role="heading" aria-level={1} size="2xl" className="font-secondary-medium">
        {title}
      </QelText>
      <Markdown textSize="large">{card.messageMarkdown || card.message || wordsFor(MODULE_DESCRIPTION, card)}</Markdown>
      <Blocks recapId={recapId} contents={card.richBlocks ?? []} />
    </View>
  );
}

/*
 * Lays out the recommended blocks under one heading: messages first, then buttons, then links in a
 * group of their own. It draws nothing without `blocks`, and tracks a view on mount when they are
 * there.
 */
import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { Block, type ResolutionBlock } from './Block';

type Props = {
  blocks?: {
    messages: readonly ResolutionBlock[];
    buttons: readonly ResolutionBlock[];
    links: readonly ResolutionBlock[];
  };
  reason: string;
};

export function RecommendedResolutionSection({ blocks, reason }: Props) {
  // As an effect event it reads the current `blocks` and `reason` without making them dependencies
  // of the effect.
  const trackView = useEffectEvent(() => {
    if (blocks) track(AnalyticsEventNames.RecommendedResolutionsViewed, { reason });
  });
  // Tied to the mount alone: later changes of the props send no further event.
  useEffect(() => trackView(), []);
  if (!blocks) return null;

  const { messages, buttons, links } = blocks;
  // Joined into one array so that the index keys below stay unique among these siblings. The links
  // have a parent of their own and can start from 0 again.
  const actions = [...messages, ...buttons];
  const renderBlock = (data: ResolutionBlock, index: number) => <Block key={index} data={data} reason={reason} />;
  return (
    <View className="gap-sm">
      <QelText role="heading" aria-level={2} weight="medium" className="px-default">
        Recommended for this issue
      </QelText>
      {actions.map(renderBlock)}
      {links.length > 0 && (
        <View className="gap-xs px-default">
          {actions.length > 0 && (
            <QelText size="xs" weight="medium" color="secondary" className="tracking-wider uppercase">
              More resources
            </QelText>
          )}
          {links.map(renderBlock)}
        </View>
      )}
    </View>
  );
}

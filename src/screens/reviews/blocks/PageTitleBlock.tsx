/*
 * Draws the heading of a page: a small header that slides up, then the title and subtitle, which
 * appear together. Every text is optional.
 */
import { View } from 'react-native';
import { BlockAnimation, type BlockTransform } from '@/components/kit/motion/BlockAnimation';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import type { PageTitleBlockFieldsFragment } from '@common/generated/graphql';
import type { BlockProps } from './types';

const DURATION_MS = 500;
/**
 * Starts 50 below its place and ends in it.
 */
const SLIDE_UP: BlockTransform[] = [{ translateY: [50, 0] }];

/**
 * The keys hold the texts, so a new header or title mounts its animation afresh and plays it
 * again. The subtitle isn't in a key: if it alone changes, it is replaced without moving.
 */
export function PageTitleBlock({ data }: BlockProps<PageTitleBlockFieldsFragment>) {
  const { header, title, subtitle, centerSubtitle } = data;
  // The large title is marked as a level 1 heading, so that screen readers can announce it as one.
  return (
    <View>
      {!!header && (
        <BlockAnimation key={`header ${header}`} durationMs={DURATION_MS} animation={SLIDE_UP}>
          <QelText size="xs" weight="bold" color="secondary" className="mb-1.5 tracking-wider uppercase">
            {header}
          </QelText>
        </BlockAnimation>
      )}
      <BlockAnimation key={`title ${title}`} durationMs={DURATION_MS}>
        {!!title && (
          <QelText
            role="heading"
            aria-level={1}
            weight="bold"
            className="mb-1.5"
            style={{ fontSize: 28, lineHeight: 34 }}
          >
            {title}
          </QelText>
        )}
        {!!subtitle && <QelText className={centerSubtitle ? 'text-center' : undefined}>{subtitle}</QelText>}
      </BlockAnimation>
    </View>
  );
}
PageTitleBlock.fragments = {
  PageTitleBlockFields: gql(`
    fragment PageTitleBlockFields on PageTitleBlock {
      header
      title
      subtitle
      centerSubtitle
    }
  `),
};

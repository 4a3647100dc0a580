/*
 * Draws a feature as an optional picture, a header and its paragraphs, with a bullet before each
 * paragraph when `descriptionType` is `bullet`. Paragraphs double as React keys, so no two in one
 * description may be the same.
 */
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { Illustration } from '@/screens/earlierGoals/components/Illustration';
import type { GoalsUpdateFeature, GoalsUpdateText } from '@common/copy/goalsUpdate';

/**
 * `Partial` makes the picture optional, so text-only entries fit too.
 */
type Props = GoalsUpdateText & Partial<GoalsUpdateFeature>;

/** One thing that the update brings, or that it doesn't. */
export const FeatureItem = ({ fileName, header, description, descriptionType }: Props) => (
  <QelView className="gap-sm">
    {fileName && <Illustration name={fileName} />}
    <QelView className="gap-2xs">
      <QelText weight="medium">{header}</QelText>
      {description.map((paragraph) => (
        <QelText key={paragraph} color="secondary">
          {descriptionType === 'bullet' ? `•  ${paragraph}` : paragraph}
        </QelText>
      ))}
    </QelView>
  </QelView>
);

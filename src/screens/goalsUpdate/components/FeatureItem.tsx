import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import type { GoalsUpdateFeature } from '@common/copy/goalsUpdate';

/** One thing that the update brings, or that it doesn't. */
export const FeatureItem = ({ header, description, descriptionType }: GoalsUpdateFeature) => (
  <QelView className="gap-2xs">
    <QelText weight="medium">{header}</QelText>
    {description.map((paragraph) => (
      <QelText key={paragraph} color="secondary">
        {descriptionType === 'bullet' ? `•  ${paragraph}` : paragraph}
      </QelText>
    ))}
  </QelView>
);

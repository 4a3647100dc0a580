import { BrandLoading } from '@/components/kit/feedback/BrandLoading';
import { QelText } from '../QelText';
import { QelView } from '../QelView';

/** The catalogue's card for a component that is planned but not built. The app itself never shows it. */
export function QelComingSoon({ name }: { name: string }) {
  return (
    <QelView className="m-default items-center gap-xs rounded-lg border border-dashed border-divider-tertiary p-3xl">
      <BrandLoading size={32} />
      <QelText size="lg" weight="bold">
        {name}
      </QelText>
      <QelText size="sm" color="secondary" className="text-center">
        This component is coming soon!
      </QelText>
    </QelView>
  );
}

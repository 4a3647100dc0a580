import { useWindowDimensions } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';

/** A large amount with its name beside it, from a text such as "$1,200 net worth". An empty text is still loading. */
export function FigureTitle({ children }: { children: string }) {
  const isNarrow = useWindowDimensions().width < 360;
  if (!children) return <QelSkeleton.Text className="my-2xs h-6 w-52" />;

  const [amount, ...words] = children.split(' ');
  return (
    <QelText
      role="heading"
      aria-level={2}
      // An amount with cents has to fit beside the buttons.
      size={isNarrow ? 'lg' : 'xl'}
      weight="medium"
      numberOfLines={2}
      className="min-h-8 tabular-nums"
    >
      {amount}{' '}
      {words.length > 0 && (
        <QelText size="sm" weight="medium" color="secondary">
          {words.join(' ')}
        </QelText>
      )}
    </QelText>
  );
}

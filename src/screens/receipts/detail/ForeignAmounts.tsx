/*
 * Draws an info banner with the parent's text and a button for saying that the amounts are dollars
 * after all. The parent decides when it shows, does the saving in onCorrect and reports it back
 * through isSaving.
 */
import { Banner, getTextColorFromTheme } from '@/components/kit/feedback/Banner';
import { Text } from '@/components/kit/text/Text';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useTheme } from '@/theme/useTheme';

type Props = { text: string; isSaving: boolean; onCorrect: () => void };

/** Says that a receipt isn't in dollars, which may have been misread. */
export function ForeignAmounts({ text, isSaving, onCorrect }: Props) {
  // Has to name the same type as the banner below, or the text would get another type's colour.
  const color = getTextColorFromTheme(useTheme(), 'info');
  return (
    <Banner type="info" icon="info">
      <QelView className="flex-1 items-start gap-sm">
        <Text size="small" color={color}>
          {text}
        </Text>
        <QelButton size="sm" isLoading={isSaving} disabled={isSaving} onPress={onCorrect}>
          They are in dollars
        </QelButton>
      </QelView>
    </Banner>
  );
}

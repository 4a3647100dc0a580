import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { QelButton } from '@/components/qel/QelButton';

type Props = { canClear: boolean; onClear: () => void; canApply: boolean; onApply: () => void };

/** The footer of a filter step that holds its own state rather than a form. */
export function ClearAndApplyFooter({ canClear, onClear, canApply, onApply }: Props) {
  return (
    <ScreenFooter innerClassName="flex-row items-center gap-default">
      <QelButton variant="default" size="md" className="flex-1" disabled={!canClear} onPress={() => onClear()}>
        Clear all
      </QelButton>
      <QelButton variant="primary" size="md" className="flex-1" disabled={!canApply} onPress={() => onApply()}>
        Apply
      </QelButton>
    </ScreenFooter>
  );
}

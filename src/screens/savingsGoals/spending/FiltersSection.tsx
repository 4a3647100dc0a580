/*
 * Shows the account and date filters as two rows, each opening a menu of choices. It keeps no
 * state: the caller supplies the current labels and the actions, and a choice takes effect through
 * the action's own handler.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { ContextMenu, type ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';

type RowProps = { label: string; value: string; actions: readonly ContextMenuAction[] };

/**
 * The whole row is the menu's trigger. Its accessible name joins label and value, such as "Date: "
 * followed by the chosen range, so the current choice is read out along with the filter's name.
 */
function FilterRow({ label, value, actions }: RowProps) {
  return (
    <ContextMenu actions={actions}>
      <QelPressable
        aria-label={`${label}: ${value}`}
        className="flex-row items-center gap-xs border-b border-divider-primary p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      >
        <QelText size="sm" weight="medium" color="secondary" className="grow">
          {label}
        </QelText>
        <QelText numberOfLines={1} className="shrink">
          {value}
        </QelText>
        <Icon name="chevron-down" size={16} color="content.secondary" />
      </QelPressable>
    </ContextMenu>
  );
}

/**
 * The labels aren't derived from the actions, so the caller has to keep each one in step with the
 * action it marks as selected.
 */
type Props = {
  accountActions: readonly ContextMenuAction[];
  dateActions: readonly ContextMenuAction[];
  selectedAccountLabel: string;
  selectedDateLabel: string;
};

export function FiltersSection({ accountActions, dateActions, selectedAccountLabel, selectedDateLabel }: Props) {
  return (
    <RowGroup isList title="Filters">
      <FilterRow label="Accounts" value={selectedAccountLabel} actions={accountActions} />
      <FilterRow label="Date" value={selectedDateLabel} actions={dateActions} />
    </RowGroup>
  );
}

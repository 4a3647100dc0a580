/*
 * Shows the chosen tags as pills in a form row and opens the picker when the row is pressed. It
 * keeps no selection of its own: the ids come in as `selectedIds`, are matched to the household's
 * tags for drawing, and go back through `onChange`. The layers rely on the pointer styles at the
 * bottom, which decide whether a press reaches a pill or the button beneath.
 */
import { StyleSheet } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { TransactionTagsListSelectScreenRoute } from './routes';
import { TransactionTagLabel } from './TransactionTagLabel';
import { useTransactionTags } from './useTransactionTags';

type Props = {
  selectedIds?: readonly string[] | null;
  isLoading?: boolean;
  /** Gets the tags that the picker opened with, too. It stays open until a returned promise has settled. */
  onChange: (tagIds: string[], previousTagIds: string[]) => unknown;
  /**
   * Makes each pill a button. Without it, a press on a pill falls through to the row and opens the
   * picker.
   */
  onPressLabel?: (tagId: string) => void;
  className?: string;
};

/** The "Tags" row of a transaction's forms. */
export function TransactionTagInput({ selectedIds, isLoading, onChange, onPressLabel, className }: Props) {
  const { showModal } = useNavigation();
  const { getTags } = useTransactionTags({}, 'cache-and-network');
  // The ids are turned into tags for the pills and for the button's label, which speaks for the
  // row because its visible title is hidden from screen readers.
  const selected = getTags(selectedIds);

  function openPicker() {
    // Copied at the moment of opening, so `onChange` can compare with that selection even if the
    // prop changes while the picker is up. Null becomes an empty list.
    const previousTagIds = [...(selectedIds ?? [])];
    showModal(TransactionTagsListSelectScreenRoute, {
      title: 'Select tags',
      searchPlaceholder: 'Search or create tag...',
      alwaysShowFooter: true,
      selectedIds: previousTagIds,
      // The result has to be returned, or the picker couldn't wait for the caller's promise.
      onChange: (tagIds) => onChange(tagIds, previousTagIds),
    });
  }

  // The row's button lies under its content, because the pills can be buttons too and buttons can't nest.
  return (
    <QelView
      className={cn(
        'min-h-16 flex-row items-center gap-default border-b border-divider-primary bg-background-primary px-xl py-sm',
        className,
      )}
    >
      <QelPressable
        aria-label={selected.length > 0 ? `Tags: ${selected.map(({ name }) => name).join(', ')}` : 'Tags: Add tags...'}
        onPress={openPicker}
        className="absolute inset-0 active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      />
      <QelView aria-hidden style={styles.through}>
        <QelText size="sm" weight="medium" color="secondary">
          Tags
        </QelText>
      </QelView>
      <QelView
        aria-hidden={!onPressLabel}
        className="flex-1 flex-row flex-wrap justify-end gap-1.5"
        style={onPressLabel && selected.length > 0 ? styles.throughGaps : styles.through}
      >
        {isLoading && <QelSpinner size="sm" />}
        {!isLoading && !selectedIds?.length && <QelText color="secondary">Add tags...</QelText>}
        {!isLoading &&
          selected.map(({ id, name, color }) => (
            <TransactionTagLabel
              key={id}
              name={name}
              color={color}
              onPress={onPressLabel && (() => onPressLabel(id))}
            />
          ))}
      </QelView>
    </QelView>
  );
}

/**
 * With `none`, presses pass through the content to the button below. With `box-none`, the pills
 * take their own presses and only the gaps between them let go.
 */
const styles = StyleSheet.create({ through: { pointerEvents: 'none' }, throughGaps: { pointerEvents: 'box-none' } });

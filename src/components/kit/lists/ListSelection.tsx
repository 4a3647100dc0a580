/*
 * Offers options in sections on a screen of their own and leaves once one is chosen. It holds no
 * selection: `selectedValue` from the parent marks the row, and a press hands the whole option to
 * `onSelect`. The close button goes back without calling `onSelect`, so the parent's value stays
 * as it was.
 */
import type { ReactNode } from 'react';
import { SectionList } from 'react-native';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { spacePx } from '@/theme/tokens';
import { Screen } from '../layout/Screen';
import { Text } from '../text/Text';
import { SelectableListItem } from './SelectableListItem';

export type ListSelectionOption = {
  /** Unique across all sections. */
  value: string;
  title: string;
  subtitle?: string | null;
  icon?: ReactNode;
  disabled?: boolean;
};

export type ListSelectionProps = {
  title?: string;
  /**
   * A section without a title still draws its header element, with its padding and no text.
   */
  sections?: readonly { title?: string; data: readonly ListSelectionOption[] }[];
  /**
   * No option is marked if this is null or matches none of them.
   */
  selectedValue?: string | null;
  onSelect?: (option: ListSelectionOption) => void;
};

export function ListSelection({ title, sections = [], selectedValue, onSelect }: ListSelectionProps) {
  const { goBack } = useNavigation();

  // The parent is told before the screen leaves, and `goBack` does not wait for any work that
  // `onSelect` starts. If `onSelect` throws, the screen stays open.
  const select = (option: ListSelectionOption) => {
    onSelect?.(option);
    goBack();
  };

  return (
    <Screen>
      <NavBar title={title} right={{ icon: 'x', accessibilityLabel: 'Close', onPress: () => goBack() }} />
      <SectionList
        sections={sections}
        keyExtractor={({ value }) => value}
        stickySectionHeadersEnabled={false}
        contentContainerStyle={{ paddingHorizontal: spacePx.xs, paddingBottom: spacePx.lg }}
        renderSectionHeader={({ section }) => (
          <Text size="small" fontStyle="medium" color="content.secondary" className="px-default py-xs">
            {section.title}
          </Text>
        )}
        renderItem={({ item, index, section }) => {
          // First and last are counted within the section, so each section forms its own group; a
          // lone option is both. The last row's margin sets the group apart from the next one.
          const isLast = index === section.data.length - 1;
          return (
            <SelectableListItem
              title={item.title}
              subtitle={item.subtitle}
              icon={item.icon}
              disabled={item.disabled}
              isSelected={item.value === selectedValue}
              isFirst={index === 0}
              isLast={isLast}
              style={isLast && { marginBottom: spacePx.sm }}
              onPress={() => select(item)}
            />
          );
        }}
      />
    </Screen>
  );
}

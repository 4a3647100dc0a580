/*
 * Draws a titled group of options as radio rows. The choice is held by the caller: a press reports
 * the option's value, and the mark moves once `selectedValue` comes back changed.
 */
import { View } from 'react-native';
import type { ListSelectionOption } from '@/components/kit/lists/ListSelection';
import { SelectableListItem } from '@/components/kit/lists/SelectableListItem';
import { QelText } from '@/components/qel/QelText';

type Props = {
  title?: string;
  options: readonly ListSelectionOption[];
  /**
   * Null, undefined or a value that no option has leaves every row unmarked.
   */
  selectedValue?: string | null;
  onPress: (value: string) => void;
};

/** Goals, or what can be chosen instead of one. */
export function ChoiceGroup({ title, options, selectedValue, onPress }: Props) {
  // Without a title the heading is left out and the radio group has no label. A single option is
  // both first and last.
  return (
    <View className="gap-xs">
      {!!title && (
        <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-default">
          {title}
        </QelText>
      )}
      <View role="radiogroup" aria-label={title}>
        {options.map(({ value, ...option }, index) => (
          <SelectableListItem
            key={value}
            {...option}
            isSelected={value === selectedValue}
            isFirst={index === 0}
            isLast={index === options.length - 1}
            onPress={() => onPress(value)}
          />
        ))}
      </View>
    </View>
  );
}

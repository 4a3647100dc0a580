/*
 * Offers the milestone colours as a row of round swatches that act as one radio group. The parent
 * owns the selection: a press reports an id, and the check mark moves when the parent passes that
 * id back.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { arrowKeyProps } from '@/platform/inputProps';
import { useCSSColorVariables } from '@/theme/useCSSColorVariable';
import { MILESTONE_COLORS, type MilestoneColor, type MilestoneColorId } from './milestoneLook';

function Swatch({ color, isSelected, onPress }: { color: MilestoneColor; isSelected: boolean; onPress: () => void }) {
  // The order is fixed, background first and border second, because the result is taken apart by
  // position. The unselected pair is the lighter one.
  const [backgroundColor, borderColor] = useCSSColorVariables(
    isSelected ? [color.tintVar, color.ringVar] : [color.tintLightVar, color.ringLightVar],
  );
  return (
    <Touchable
      hapticFeedback
      useMinimumArea
      role="radio"
      aria-label={`${color.id} accent colour`}
      aria-checked={isSelected}
      onPress={onPress}
      className="focus-ring-outside size-9 items-center justify-center rounded-full border-2"
      style={{ backgroundColor, borderColor }}
    >
      {isSelected && <Icon name="check" size={24} color="content.white" />}
    </Touchable>
  );
}

interface Props {
  selected: MilestoneColorId;
  onSelect: (id: MilestoneColorId) => void;
}

/**
 * Exactly the swatch whose id equals `selected` is checked. Pressing it again reports the same id,
 * so onSelect should tolerate repeats.
 */
export function MilestoneColorPicker({ selected, onSelect }: Props) {
  return (
    <View
      role="radiogroup"
      {...arrowKeyProps}
      aria-label="Accent colour"
      className="flex-row justify-center gap-default"
    >
      {MILESTONE_COLORS.map((color) => (
        <Swatch key={color.id} color={color} isSelected={color.id === selected} onPress={() => onSelect(color.id)} />
      ))}
    </View>
  );
}

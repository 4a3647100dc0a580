/*
 * Draws the heading over a part of the budget, with labels for the planned column and the one on
 * the right. The right-hand label is also the switch between spent and remaining amounts. It holds
 * no state: the parent owns the choice, gets the press and passes the new value back down.
 */
import { View } from 'react-native';
import { DashedLine } from '@/components/kit/layout/DashedLine';
import { Icon } from '@/components/kit/media/Icon';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { useNavigation } from '@/navigation/useNavigation';
import { RIGHT_AMOUNT_WIDTH_PT } from './BudgetContainer';

type Props = {
  title: string;
  /**
   * Names the column being shown now. The spoken label adds what a press will change to, since the
   * visible word gives only the current state.
   */
  isActual: boolean;
  onToggleRemainingActual: () => void;
  /**
   * Handed unchanged to the modal route as its parameters. Without it there is no info button.
   */
  tooltip?: TooltipModalProps;
};

/**
 * The const assertion keeps the literal values as types; without it they would widen to string and
 * no longer fit text props that accept only certain names.
 */
const COLUMN = { size: 'xs', weight: 'medium', color: 'secondary' } as const;

/** The heading over one part of the budget, with the names of its columns. */
export function BudgetSectionTitle({ title, isActual, onToggleRemainingActual, tooltip }: Props) {
  const { showModal } = useNavigation();
  return (
    <View className="min-h-10 flex-row items-center gap-xs pr-sm">
      <View className="flex-1 flex-row items-center gap-2xs">
        <QelText role="heading" aria-level={2} weight="medium" numberOfLines={1}>
          {title}
        </QelText>
        {tooltip && (
          <QelPressable
            useMinimumArea
            aria-label={`About ${title}`}
            onPress={() => showModal(TooltipModalRoute, tooltip)}
            className="active:opacity-60"
          >
            <Icon name="info" size={12} color="content.secondary" />
          </QelPressable>
        )}
      </View>
      <QelText {...COLUMN}>Planned</QelText>
      <View className="items-end" style={{ width: RIGHT_AMOUNT_WIDTH_PT }}>
        <QelPressable
          useMinimumArea
          aria-label={isActual ? 'Actual. Show what remains' : 'Remaining. Show what was spent'}
          onPress={onToggleRemainingActual}
          className="active:opacity-60"
        >
          <QelText {...COLUMN}>{isActual ? 'Actual' : 'Remaining'}</QelText>
          <DashedLine borderColor="content.secondary" style={{ height: 2 }} />
        </QelPressable>
      </View>
    </View>
  );
}

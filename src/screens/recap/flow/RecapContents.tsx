/*
 * Lists the recap's cards as pressable rows, each with the icon and name of its module above the
 * card's headline. It keeps no state: a press hands the card to the caller, which decides where to
 * go.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { getRecapModuleIcon, getRecapModuleName } from '../recapModules';
import type { RecapCard } from './RecapPage';

interface Props {
  /**
   * Drawn in the order given. A module without a known name falls back to the card's own title.
   */
  cards: readonly RecapCard[];
  /**
   * Receives the card itself and not its index, so the caller has to find its place.
   */
  onPressCard: (card: RecapCard) => void;
}

/** The week at a glance: the first words of each topic that follows. */
export function RecapContents({ cards, onPressCard }: Props) {
  // Rows are keyed by position, so two cards of one module don't clash.
  return (
    <View className="overflow-hidden rounded-xl border border-divider-primary bg-background-primary">
      {cards.map((card, index) => (
        <QelPressable
          key={index}
          onPress={() => onPressCard(card)}
          className={cn(
            'flex-row items-center gap-sm px-default py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover',
            index > 0 && 'border-t border-divider-primary',
          )}
        >
          <Icon name={getRecapModuleIcon(card.module)} size={16} color="content.secondary" />
          <View className="flex-1">
            <QelText size="xs" color="secondary">
              {getRecapModuleName(card.module) ?? card.title}
            </QelText>
            <QelText size="sm" weight="medium">
              {card.headline}
            </QelText>
          </View>
          <Icon name="chevron-right" size={16} color="content.secondary" />
        </QelPressable>
      ))}
    </View>
  );
}

/*
 * Draws a pressable row with a business's logo, name and structure on the left, and an amount over
 * the name of its period on the right. The row loads nothing and keeps no state: the caller gives
 * both the amount and the label, so the two must describe the same period.
 */
import { View } from 'react-native';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import {
  BUSINESS_ENTITY_LOGO_SIZES,
  BUSINESS_ENTITY_STRUCTURE_LABELS,
} from '@/screens/businessEntities/shared/constants';
import type { BusinessEntity } from '@common/generated/graphql';

/**
 * Set as `minHeight` and not as a fixed height, so a row whose text needs more room can still
 * grow.
 */
export const BUSINESS_ROW_HEIGHT = 60;
const { logo, icon } = BUSINESS_ENTITY_LOGO_SIZES.medium;

interface Props {
  businessEntity: Pick<BusinessEntity, 'name' | 'logoUrl' | 'color' | 'structure'>;
  /**
   * Signed: below zero it gets the danger colour, while zero itself counts as a success.
   */
  amount: number;
  timePeriodLabel: string;
  /**
   * Left out, the row is disabled and only shows its figures.
   */
  onPress?: () => void;
}

/** A business with one amount. */
export function BusinessEntityWidgetRow({ businessEntity, amount, timePeriodLabel, onPress }: Props) {
  const { name, logoUrl, color, structure } = businessEntity;
  return (
    <QelPressable
      disabled={!onPress}
      onPress={onPress}
      className="flex-row items-center gap-sm px-default active:opacity-70 web:hover:bg-background-primary-hover"
      style={{ minHeight: BUSINESS_ROW_HEIGHT }}
    >
      <BusinessEntityLogo logoUrl={logoUrl} color={color} size={logo} iconSize={icon} />
      <View className="flex-1">
        <QelText weight="medium" numberOfLines={1}>
          {name}
        </QelText>
        {structure && (
          <QelText size="xs" color="secondary">
            {BUSINESS_ENTITY_STRUCTURE_LABELS[structure]}
          </QelText>
        )}
      </View>
      <View className="items-end">
        <QelText weight="medium" color={amount < 0 ? 'danger' : 'success'} className="tabular-nums">
          {formatCurrency(amount)}
        </QelText>
        <QelText size="sm" color="secondary">
          {timePeriodLabel}
        </QelText>
      </View>
    </QelPressable>
  );
}

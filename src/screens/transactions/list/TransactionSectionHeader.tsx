import { memo } from 'react';
import { View } from 'react-native';
import { MoneyText } from '@/components/kit/text/MoneyText';
import { Text } from '@/components/kit/text/Text';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';

const SECTION_HEADER_HEIGHT = 36;

type Props = { date: string; amount?: number };

export const TransactionSectionHeader = memo(function TransactionSectionHeader({ date, amount }: Props) {
  return (
    <View
      className="flex-row items-center justify-between gap-default bg-background-page px-default"
      style={[PAGE_COLUMN, { height: SECTION_HEADER_HEIGHT }]}
    >
      <Text role="heading" size="small" fontStyle="medium" color="content.secondary" lines={1}>
        {isoDateToMonthDayAndYear(date)}
      </Text>
      {amount !== undefined && <MoneyText amount={amount} size="small" fontStyle="medium" color="content.secondary" />}
    </View>
  );
});

/*
 * Shows the amount left to budget in a coloured bar that can be pressed. The amount is taken from
 * the summary sections, and its sign picks the colour of the bar. A press opens a modal that lists
 * the planned amount of each section, with the amount left in the same colour. Bar and modal use
 * one `excess`, so they can't disagree.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { lightTheme } from '@/theme/Theme';
import { EXCESS_BUDGET_TYPE } from '@common/constants/budget';
import { getExcessAmount, type BudgetSummarySection } from '@common/lib/budget/summary';
import type { DateTime } from 'luxon';

/**
 * Used on the bar and for the matching row of the modal, so both carry the same words.
 */
const TITLE = 'Left to budget';

/**
 * The result is the first part of a colour's name: 25 gives `green` and so `green11`, -25 gives
 * `red11`, and exactly 0 gives `gray11`. A new tone needs such a colour in the theme.
 */
function getTone(amount: number) {
  if (amount === 0) return 'gray';
  return amount > 0 ? 'green' : 'red';
}

type Props = { data: readonly BudgetSummarySection[]; date: DateTime };

/** What is left to budget. A press shows how it comes about. */
export const BudgetHeader = memo(function BudgetHeader({ data, date }: Props) {
  const { showModal } = useNavigation();
  // If the sections yield no amount, it counts as 0 and the bar is gray.
  const excess = getExcessAmount(data) ?? 0;
  const tone = getTone(excess);

  // Rows keep the order of the sections. The excess section takes its title and amount from here
  // instead of its own `name` and `budgeted`. The month's name is always English, whatever the
  // device's language.
  const showAmounts = () =>
    showModal(TooltipModalRoute, {
      title: `${date.toFormat('MMMM', { locale: 'en-US' })} Budget`,
      textRows: data.map(({ type, name, budgeted }) =>
        type === EXCESS_BUDGET_TYPE
          ? { left: TITLE, right: <Text color={`${tone}11`}>{formatCurrencyNoCents(excess)}</Text> }
          : { left: name, right: formatCurrencyNoCents(budgeted) },
      ),
    });

  return (
    <View className="lg:px-default lg:pt-default">
      <QelPressable
        onPress={showAmounts}
        className="min-h-12 w-full max-w-list flex-row items-center gap-xs self-center px-default active:opacity-80 lg:rounded-lg"
        // The steps of the light theme carry white text in both themes.
        style={{ backgroundColor: lightTheme.color[`${tone}11`] }}
      >
        <QelText weight="medium" color="white">
          {TITLE}
        </QelText>
        <Icon name="info" size={16} color="content.white" />
        <AnimateNumber
          value={excess}
          formatter={formatCurrencyNoCents}
          size="large"
          fontStyle="medium"
          color="content.white"
          className="ml-auto"
        />
      </QelPressable>
    </View>
  );
});

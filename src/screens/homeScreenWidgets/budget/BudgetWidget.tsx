/*
 * Lays out a budget line on a wide card: the name and the progress ring on top, and the planned,
 * actual and remaining amounts in a row below. `getBudgetWidgetData` turns the raw line into
 * amounts, colours and progress. The height then picks one of two sets of sizes, and the width
 * decides how large the three amounts can be. While there is nothing to show, the same layout is
 * drawn with placeholders.
 */
import { sumBy } from 'es-toolkit';
import { FlexWidget } from '@/platform/homeScreenWidgets';
import { formatCurrencyNoCents } from '@common/lib/money';
import { getConditionalClickAction } from '../clickActions';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { CircularProgress } from '../kit/CircularProgress';
import { measureAmount } from '../kit/fitFontSize';
import { SettingsButton } from '../kit/SettingsButton';
import { TextWidgetWithPlaceholder } from '../kit/TextWidgetWithPlaceholder';
import { WidgetCard } from '../kit/WidgetCard';
import { BudgetItem, ROLLOVER_ROOM } from './BudgetItem';
import { getBudgetWidgetData } from './budgetData';
import type { BudgetWidgetData } from './budgetLines';

/**
 * The small layout sends the same action, and the widget's `getLink` compares against this
 * constant to find the path.
 */
export const BUDGET_WIDGET_CLICK_ACTIONS = { OPEN_BUDGET_CATEGORY: 'OPEN_BUDGET_CATEGORY' } as const;

/**
 * `isLoading` travels with the line into `getBudgetWidgetData`, which makes it one of the reasons
 * for a placeholder.
 */
export type BudgetWidgetProps = BudgetWidgetData & { width: number; height: number; isLoading?: boolean };

const { fontSize, fontWeight, spacing, variables } = AndroidWidgetTheme;
const { content, progress: progressColors } = variables.color;

/** The height that the layout takes at its full size. */
const FULL_HEIGHT = 164;
/**
 * `ringWidth` only serves the calculation of the name's width, while CircularProgress gets `ring`.
 * The two must be changed together, or the name and the ring no longer share the row as reckoned.
 */
const FULL = {
  item: 'large',
  name: fontSize.xxlarge,
  value: fontSize.xlarge,
  ring: 'large',
  ringWidth: 72,
  top: spacing.large,
  side: spacing.xlarge,
} as const;
const COMPACT = {
  item: 'small',
  name: fontSize.large,
  value: fontSize.base,
  ring: 'small',
  ringWidth: 48,
  top: spacing.xsmall,
  side: spacing.default,
} as const;

/** What a title takes above a short amount, as a multiple of the amount's font size. */
const TITLE_EMS = 3;

/** A line of the budget with its three amounts. */
export function BudgetWidget({ width, height, ...line }: BudgetWidgetProps) {
  const { showPlaceholder, plannedCashFlowAmount, actualAmount, remainingAmount, hasRollover, ...shown } =
    getBudgetWidgetData({ budgetWidgetProps: line, variables });
  // A height of 163 gives the compact sizes, 164 the full ones.
  const sizes = height < FULL_HEIGHT ? COMPACT : FULL;

  // The name gets a fixed width beside the ring. In a compact widget 250 wide, the ring and the
  // last 1 leave 201, from which the theme's spacings still go off.
  const nameWidth = width - 2 * spacing.xxlarge - sizes.ringWidth - 2 * spacing.xxxsmall - 1;
  // The row of amounts has no gap of its own, so two times `spacing.xsmall` is held back here to
  // keep the three columns apart.
  const amountsWidth = width - 2 * sizes.side - 2 * spacing.xsmall - (hasRollover ? ROLLOVER_ROOM : 0);
  const amounts = [plannedCashFlowAmount, actualAmount, remainingAmount].map(formatCurrencyNoCents);
  const [planned, actual, remaining] = amounts;
  // Widths are added up in multiples of the font size, so that one division gives the size.
  // Amounts of 2.5, 3.2 and 4 count as 3, 3.2 and 4, because the title above a short amount needs
  // its room too: 10.2 in all.
  const amountsInEms = sumBy(amounts, (amount) => Math.max(measureAmount(amount), TITLE_EMS));
  // With 210 of width and 10.2 ems this is 20, unless `sizes.value` is smaller. Rounding down
  // keeps the row within its width.
  const valueSize = Math.min(sizes.value, Math.floor(amountsWidth / amountsInEms));
  const item = { size: sizes.item, valueSize, showPlaceholder };

  return (
    <WidgetCard
      style={{ justifyContent: 'space-between' }}
      clickAction={getConditionalClickAction(showPlaceholder, BUDGET_WIDGET_CLICK_ACTIONS.OPEN_BUDGET_CATEGORY)}
      accessibilityLabel={
        showPlaceholder
          ? 'Budget'
          : `${line.categoryName}: ${planned} planned, ${actual} actual, ${remaining} remaining`
      }
    >
      <FlexWidget style={{ width: 'match_parent', flexDirection: 'row', flexGap: spacing.xxxsmall }}>
        <FlexWidget
          style={{
            flex: 1,
            width: 0,
            flexDirection: 'row',
            justifyContent: 'space-between',
            alignItems: 'center',
            marginTop: sizes.top,
            marginLeft: sizes.side,
          }}
        >
          <TextWidgetWithPlaceholder
            text={line.categoryName}
            maxLines={2}
            truncate="END"
            allowFontScaling={false}
            style={{ width: nameWidth, fontSize: sizes.name, fontWeight: fontWeight.medium, color: content.primary }}
            showPlaceholder={showPlaceholder}
            placeholderWidth={0.8 * nameWidth}
            placeholderHeight={sizes.name}
          />
          <CircularProgress
            size={sizes.ring}
            strokeWidth={6}
            strokeColor={shown.progressColor}
            progress={shown.progress}
            progressBackgroundColor={progressColors.background}
            categoryIcon={line.categoryIcon}
            showPlaceholder={showPlaceholder}
          />
        </FlexWidget>
        <SettingsButton showPlaceholder={showPlaceholder} />
      </FlexWidget>
      <FlexWidget
        style={{
          width: 'match_parent',
          flexDirection: 'row',
          justifyContent: 'space-between',
          alignItems: 'center',
          paddingHorizontal: sizes.side,
          paddingBottom: sizes.top,
        }}
      >
        <BudgetItem {...item} title="Planned" value={plannedCashFlowAmount} />
        <BudgetItem {...item} title="Actual" value={actualAmount} />
        <BudgetItem
          {...item}
          title="Remaining"
          value={remainingAmount}
          valueColor={shown.remainingColor}
          hasRollover={hasRollover}
        />
      </FlexWidget>
    </WidgetCard>
  );
}

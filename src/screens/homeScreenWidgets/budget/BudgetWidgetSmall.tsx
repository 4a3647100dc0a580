/*
 * Lays out a budget line on a small card: the name on top, what remains at the bottom, and what
 * was spent or received in between if the height allows. The figures and colours come from
 * `getBudgetWidgetData`, as in the wide layout. Parts are given up as space runs out: by height
 * the second line of the name and then the spent amount, by width the ring.
 */
import { FlexWidget } from '@/platform/homeScreenWidgets';
import { CategoryGroupType } from '@common/generated/graphql';
import { formatCurrencyNoCents } from '@common/lib/money';
import { getConditionalClickAction } from '../clickActions';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { CircularProgress } from '../kit/CircularProgress';
import { fitFontSize } from '../kit/fitFontSize';
import { SettingsButton } from '../kit/SettingsButton';
import { TextWidgetWithPlaceholder } from '../kit/TextWidgetWithPlaceholder';
import { WidgetCard } from '../kit/WidgetCard';
import { BudgetItem, ROLLOVER_ROOM } from './BudgetItem';
import { BUDGET_WIDGET_CLICK_ACTIONS, type BudgetWidgetProps } from './BudgetWidget';
import { getBudgetWidgetData } from './budgetData';

const { fontSize, fontWeight, spacing, variables } = AndroidWidgetTheme;
const { content, progress: progressColors } = variables.color;

/**
 * Has to match what CircularProgress draws at size 'small', since the room beside the ring is
 * reckoned with it.
 */
const RING_WIDTH = 48;
/** The width of the title "Remaining". */
const TITLE_WIDTH = 64;
/** From these heights on there is room for a second line of the name, and for what was spent. */
const HEIGHT_WITH_LONG_NAME = 172;
/**
 * At 147 only the remaining amount is drawn, from 148 the spent amount joins it, and from 172 the
 * name may also wrap.
 */
const HEIGHT_WITH_ACTUAL = 148;

/** A line of the budget with what was spent and what remains. */
export function BudgetWidgetSmall({ width, height, ...line }: BudgetWidgetProps) {
  const { showPlaceholder, actualAmount, remainingAmount, hasRollover, ...shown } = getBudgetWidgetData({
    budgetWidgetProps: line,
    variables,
  });

  // The rollover's mark stands before the remaining amount only, but its room is taken off for
  // both amounts, as they share one font size.
  const room = width - 2 * spacing.medium - (hasRollover ? ROLLOVER_ROOM : 0);
  const roomBesideRing = room - RING_WIDTH - spacing.xxsmall;
  // Both amounts are measured even where the height hides the actual one, so the size doesn't
  // depend on the height. `fontSize.large` is the upper limit.
  const fitAmounts = (width: number) =>
    fitFontSize([actualAmount, remainingAmount].map(formatCurrencyNoCents), width, fontSize.large);
  // An amount that can be read is worth more than the ring.
  const hasRing = roomBesideRing >= TITLE_WIDTH && fitAmounts(roomBesideRing) >= fontSize.xsmall;
  // Without the ring the amounts are fitted again, now to the whole room. With a `room` of 110,
  // for example, the ring leaves less than 62, which is under `TITLE_WIDTH`, so the ring goes and
  // the amounts get all 110.
  const item = { size: 'small', valueSize: fitAmounts(hasRing ? roomBesideRing : room), showPlaceholder } as const;

  return (
    <WidgetCard
      style={{ justifyContent: 'space-between' }}
      clickAction={getConditionalClickAction(showPlaceholder, BUDGET_WIDGET_CLICK_ACTIONS.OPEN_BUDGET_CATEGORY)}
      accessibilityLabel={
        showPlaceholder ? 'Budget' : `${line.categoryName}: ${formatCurrencyNoCents(remainingAmount)} remaining`
      }
    >
      <FlexWidget style={{ width: 'match_parent', flexDirection: 'row' }}>
        <FlexWidget style={{ flex: 1, width: 0, marginTop: spacing.medium, marginLeft: spacing.medium }}>
          <TextWidgetWithPlaceholder
            text={line.categoryName}
            maxLines={height < HEIGHT_WITH_LONG_NAME ? 1 : 2}
            truncate="END"
            allowFontScaling={false}
            style={{ fontSize: fontSize.large, fontWeight: fontWeight.medium, color: content.primary }}
            showPlaceholder={showPlaceholder}
            placeholderWidth={Math.min(100, width / 2)}
            placeholderHeight={fontSize.large}
          />
        </FlexWidget>
        <SettingsButton showPlaceholder={showPlaceholder} />
      </FlexWidget>
      {height >= HEIGHT_WITH_ACTUAL && (
        <FlexWidget style={{ marginLeft: spacing.medium }}>
          <BudgetItem
            {...item}
            title={line.type === CategoryGroupType.INCOME ? 'Received' : 'Spent'}
            value={actualAmount}
          />
        </FlexWidget>
      )}
      <FlexWidget
        style={{
          width: 'match_parent',
          flexDirection: 'row',
          justifyContent: 'space-between',
          alignItems: 'center',
          paddingHorizontal: spacing.medium,
          paddingBottom: spacing.medium,
        }}
      >
        <BudgetItem
          {...item}
          title="Remaining"
          value={remainingAmount}
          valueColor={shown.remainingColor}
          hasRollover={hasRollover}
        />
        {hasRing && (
          <CircularProgress
            size="small"
            strokeWidth={6}
            strokeColor={shown.progressColor}
            progress={shown.progress}
            progressBackgroundColor={progressColors.background}
            categoryIcon={line.categoryIcon}
            showPlaceholder={showPlaceholder}
          />
        )}
      </FlexWidget>
    </WidgetCard>
  );
}

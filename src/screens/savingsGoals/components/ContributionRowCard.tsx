/*
 * Draws one contribution as a card with its amount, its share of the total, the recommended amount
 * and the account's growth rate. It keeps no state: typing, taking over the recommendation and
 * ticking the box are reported to the parent, which passes the new values back. A null account id
 * marks money from no particular account, and such a card offers no growth rate.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { formatCurrencyCentsOptional } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { formatUpToDecimals } from '@common/lib/numbers';
import type { PlannedContribution } from '@common/lib/savingsGoals/monthlyPlan';
import { EditGrowthRateScreenRoute } from '../routes';
import { ContributionLogo } from './ContributionLogo';

const { AMOUNT_NEEDED_TITLE, AMOUNT_NEEDED_DESCRIPTION } = SAVINGS_GOALS.MONTHLY_CONTRIBUTIONS;

export interface ContributionRowProps {
  contribution: PlannedContribution;
  /**
   * The amount as edited so far, which can differ from the planned amount in the contribution.
   */
  currentAmount: number;
  /** Of all rows together, for this one's share. */
  totalPlannedAmount: number;
  /**
   * Gets null as the account id for the row without an account. An emptied field is reported as 0.
   */
  onAmountChange: (accountId: string | null, amount: number) => void;
  /**
   * Passed to the growth rate editor as its onSave, so that the parent can load the plan again.
   */
  onGrowthRateUpdated?: () => void;
  /** Offers to give the amount to the later months too. */
  applyToFutureTitle?: string;
  /**
   * Has no effect without applyToFutureTitle, which decides whether the checkbox is shown;
   * undefined counts as unticked.
   */
  applyToFuture?: boolean;
  onApplyToFutureChange?: (accountId: string | null, applyToFuture: boolean) => void;
}

/**
 * Explains the recommendation in two versions, as growth counts for money from a named account but
 * not for the rest.
 */
const Explanation = ({ isGeneral }: { isGeneral: boolean }) => (
  <>
    {`${AMOUNT_NEEDED_DESCRIPTION}\n\n`}
    {isGeneral ? 'Money that you put aside without naming an account is counted ' : 'This takes into account that '}
    <Text fontStyle="bold">{isGeneral ? 'without growth' : 'the account grows'}</Text>
    {isGeneral ? '.' : ' by its yearly rate.'}
  </>
);

/** What is put toward a goal each month from one account, or from none in particular. */
export function ContributionRowCard(props: ContributionRowProps) {
  const { contribution, currentAmount, totalPlannedAmount, onAmountChange, onGrowthRateUpdated } = props;
  const { accountId, accountName, recommendedAmount, growthRate } = contribution;
  const { showModal } = useNavigation();

  // Reached from the link that is shown for rows with an account. The growth rate comes after the
  // spread so that a missing one opens as 0, matching the 0% on the card.
  const editGrowthRate = () =>
    showModal(EditGrowthRateScreenRoute, {
      ...contribution,
      growthRate: growthRate ?? 0,
      onSave: onGrowthRateUpdated,
    });

  // The share is left out while the total is 0, which avoids dividing by zero. With 50 of 70 it
  // reads 71%, and the other 20 reads 29%; as each row rounds for itself, three equal rows show
  // 33% each. A recommendation of 0 or none hides its link, and one equal to the current amount
  // stays visible but can't be pressed. The middle line disappears when there is neither a
  // recommendation nor an account.
  return (
    <View className="gap-xs rounded-lg bg-background-primary p-default">
      <View className="flex-row items-center gap-sm">
        <ContributionLogo {...contribution} />
        <View className="flex-1">
          <QelText numberOfLines={2}>{accountName}</QelText>
          {totalPlannedAmount > 0 && (
            <QelText size="xs" color="secondary">
              {Math.round((currentAmount / totalPlannedAmount) * 100)}% of the total
            </QelText>
          )}
        </View>
        <CurrencyInput
          allowCents
          selectTextOnFocus
          aria-label={`Monthly amount, ${accountName}`}
          value={currentAmount}
          onChange={(amount) => onAmountChange(accountId, amount ?? 0)}
          InputComponent={TextInputBordered}
          style={{ width: 112, textAlign: 'right' }}
        />
      </View>
      {(!!recommendedAmount || !!accountId) && (
        <View className="flex-row items-center justify-between gap-sm">
          {!!recommendedAmount && (
            <View className="flex-row items-center gap-2xs">
              <QelPressable
                useMinimumArea
                disabled={recommendedAmount === currentAmount}
                onPress={() => onAmountChange(accountId, recommendedAmount)}
              >
                <QelText size="sm" color={recommendedAmount === currentAmount ? 'secondary' : 'link'}>
                  {`${formatCurrencyCentsOptional(recommendedAmount)} recommended`}
                </QelText>
              </QelPressable>
              <Touchable
                useMinimumArea
                aria-label="About the recommended amount"
                onPress={() =>
                  showModal(TooltipModalRoute, {
                    title: AMOUNT_NEEDED_TITLE,
                    text: <Explanation isGeneral={!accountId} />,
                  })
                }
              >
                <Icon name="info" size={14} color="content.secondary" />
              </Touchable>
            </View>
          )}
          {!!accountId && (
            <QelPressable useMinimumArea onPress={editGrowthRate} className="ml-auto flex-row items-center gap-2xs">
              <Icon name="trending-up" size={14} color="content.link" />
              <QelText size="sm" color="link">
                {`${formatUpToDecimals(growthRate ?? 0, 3)}% a year`}
              </QelText>
            </QelPressable>
          )}
        </View>
      )}
      {!!props.applyToFutureTitle && (
        <CheckboxWithLabel
          text={props.applyToFutureTitle}
          value={!!props.applyToFuture}
          onChange={(isOn) => props.onApplyToFutureChange?.(accountId, isOn)}
        />
      )}
    </View>
  );
}

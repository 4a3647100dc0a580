/*
 * Lets a household pick one of two budget systems, saves the pick and moves on to the step that
 * fits it. METHODS feeds the radio options, and a press travels through onChange into local state,
 * so nothing is written while the user compares them. The continue button runs saveAndContinue,
 * which stores the system, recalculates the amounts where the category system was picked, and then
 * navigates. The options appear once a saved system is known; until then there is a loading area
 * or a retry.
 */
import { useState } from 'react';
import { Radio } from '@/components/forms/Radio';
import { RowGroup } from '@/components/forms/RowGroup';
import { Badge } from '@/components/kit/feedback/Badge';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { Markdown } from '@/components/kit/text/Markdown';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { BLOG_FLEX_BUDGET_URL, BLOG_FLEX_VS_CATEGORY_BUDGET_URL } from '@common/constants/urls';
import { BUDGET } from '@common/copy/budget';
import { BudgetSystem } from '@common/generated/graphql';
import { BudgetOnboardingExpensesRoute, BudgetOnboardingFlexIntroductionRoute } from '../routes';
import { useBudgetSettings } from '../useBudgetSettings';
import { BudgetOnboardingScreen, type BudgetOnboardingStepProps } from './BudgetOnboardingScreen';
import { BudgetOnboardingStep } from './steps';
import { useBudgetOnboardingActions } from './useBudgetOnboardingActions';

const { TITLE, DESCRIPTION } = BUDGET.ONBOARDING.METHOD;

/**
 * The order here is the order on screen. Each system doubles as the React key and as the value
 * handed to onChange, so no two entries may share one.
 */
const METHODS = [
  {
    system: BudgetSystem.FIXED_AND_FLEX,
    title: 'Flex Budget',
    isRecommended: true,
    text: "Organize your expense categories into **Fixed**, **Non-Monthly**, and **Flexible** buckets to get one number to focus on. This makes sticking to a budget easier — and you don't have to itemize everything.",
    link: BLOG_FLEX_BUDGET_URL,
  },
  {
    system: BudgetSystem.GROUPS_AND_CATEGORIES,
    title: 'Category Budget',
    text: 'Organize your income and spending categories by type, and create a budget for each category. This is great if you like to track your spending closely and learn more about how you spend.',
    link: BLOG_FLEX_VS_CATEGORY_BUDGET_URL,
  },
];

type Props = { value?: BudgetSystem; onChange: (system: BudgetSystem) => void };

/**
 * Holds no state of its own: value alone decides which option is checked, both for assistive
 * technology through aria-checked and for the drawn Radio, so the two can't disagree. A press only
 * reports the system upwards, and the mark moves when the parent passes the new value back.
 */
function MethodOptions({ value, onChange }: Props) {
  return (
    <QelView role="radiogroup" aria-label="Budgeting method">
      <RowGroup>
        {METHODS.map(({ system, title, isRecommended, text, link }) => (
          // The link stands beside the option, since a button can't hold another.
          <QelView key={system} className="border-b border-divider-primary pb-default">
            <QelPressable
              role="radio"
              aria-label={title}
              aria-checked={system === value}
              className="gap-xs px-default pt-default pb-xs"
              onPress={() => onChange(system)}
            >
              <QelView className="flex-row items-center">
                <Radio active={system === value} />
                <QelText weight="medium" className="flex-1">
                  {title}
                </QelText>
                {isRecommended && <Badge color="orange">Recommended</Badge>}
              </QelView>
              <Markdown textSize="small" style={{ marginLeft: 28 }}>
                {text}
              </Markdown>
            </QelPressable>
            <ExternalLinkText size="small" link={link} style={{ marginLeft: 44, alignSelf: 'flex-start' }}>
              Learn more
            </ExternalLinkText>
          </QelView>
        ))}
      </RowGroup>
    </QelView>
  );
}

export function BudgetOnboardingMethodChoice({ isExistingUser = false }: BudgetOnboardingStepProps) {
  const { push } = useNavigation();
  // The saved system has two uses: its presence unlocks the options and the button, and for an
  // existing user it is the preselected option.
  const { budgetSystem, error, refetch, updateLoading, updateBudgetSettings } = useBudgetSettings({
    fetchPolicy: 'cache-first',
  });
  const { safeRecalculateExpensesBudget, isLoading } = useBudgetOnboardingActions(isExistingUser);
  // Stays undefined until an option is pressed, which keeps "not touched" apart from a real
  // choice. With GROUPS_AND_CATEGORIES saved and nothing pressed, an existing user starts on that
  // system and a new one on FIXED_AND_FLEX; after a press, the pressed system wins for both.
  const [chosen, setChosen] = useState<BudgetSystem>();
  // Who has no budget yet has never chosen a system: the saved one is merely where everybody begins.
  const selection = chosen ?? (isExistingUser ? budgetSystem : BudgetSystem.FIXED_AND_FLEX);

  async function saveAndContinue() {
    try {
      // Saved even when the selection equals the stored system. It comes before the recalculation,
      // so a failed save leaves the amounts untouched.
      await updateBudgetSettings({ budgetSystem: selection });
      // The flexible system skips this, since its amounts are made in
      // BudgetOnboardingVariabilities, after the expenses have been sorted into buckets.
      if (selection !== BudgetSystem.FIXED_AND_FLEX) await safeRecalculateExpensesBudget();
    } catch (failure) {
      // Returning here keeps the user on this step. If only the recalculation failed, the system
      // is already stored, and pressing the button again repeats both writes with the same
      // selection.
      return alertFailedWrite(failure);
    }
    if (selection === BudgetSystem.FIXED_AND_FLEX) push(BudgetOnboardingFlexIntroductionRoute, { isExistingUser });
    else push(BudgetOnboardingExpensesRoute, { isExistingUser });
  }

  return (
    <BudgetOnboardingScreen
      step={BudgetOnboardingStep.MethodChoice}
      title={TITLE(isExistingUser)}
      description={DESCRIPTION(isExistingUser)}
      isFlex={selection === BudgetSystem.FIXED_AND_FLEX}
      isPending={updateLoading || isLoading}
      isDisabled={!budgetSystem}
      onNext={saveAndContinue}
    >
      {budgetSystem && <MethodOptions value={selection} onChange={setChosen} />}
      {!budgetSystem && (error ? <InlineError onRetry={() => refetch()} /> : <LoadingArea />)}
    </BudgetOnboardingScreen>
  );
}

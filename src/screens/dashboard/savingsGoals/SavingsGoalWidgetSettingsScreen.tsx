/*
 * Lets a member switch goals on and off for the dashboard's card. The shared hook supplies the
 * goals and the stored choice; changes stay in local state until Save hands the whole list back to
 * the hook. Leaving without saving therefore changes nothing.
 */
import { without } from 'es-toolkit';
import { useState } from 'react';
import { ToggleRow } from '@/components/forms/ToggleRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { GoalsScreenRoute } from '@/screens/savingsGoals/routes';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { MAX_DISPLAY_COUNT } from './goalFilter';
import { useSavingsGoalDashboardWidget } from './useSavingsGoalDashboardWidget';

const { EMPTY, WIDGET_SETTINGS } = SAVINGS_GOALS.DASHBOARD_CARD;

/** Chooses the goals of the dashboard's card. */
export function SavingsGoalWidgetSettingsScreen() {
  const { goBack, push } = useNavigation();
  const { goals, enabledGoalIds, updateEnabledGoalIds, isLoading, error, refetch } =
    useSavingsGoalDashboardWidget(false);
  const { screenError } = useScreenRetry({ error, retryFn: refetch, description: ERROR_MESSAGES.SAVINGS_GOALS });
  // Stays undefined until the first switch is pressed. Starting it from the enabled ids would
  // freeze the empty list of the first render, while the goals are still loading.
  const [chosen, setChosen] = useState<string[]>();
  const selected = chosen ?? enabledGoalIds;

  // The first press copies the stored choice and changes that copy. From A, C, D, E, F, switching
  // C off and G on gives A, D, E, F, G.
  const toggle = (id: string) => setChosen(selected.includes(id) ? without(selected, id) : [...selected, id]);

  // Goes back without waiting for the write; if that fails, the hook raises an alert. Saving
  // untouched switches also stores the default five by id, so from then on the card keeps to these
  // goals.
  function save() {
    updateEnabledGoalIds(selected);
    goBack();
  }

  if (isLoading || screenError) {
    return (
      <Screen screenError={screenError}>
        <LoadingArea />
      </Screen>
    );
  }
  // Comes after the loading check, because the list is empty during loading as well.
  if (goals.length === 0) {
    return (
      <Screen>
        <Empty
          icon="target"
          title={EMPTY.TITLE}
          subtitle={EMPTY.SUBTITLE}
          buttonTitle={EMPTY.BUTTON_TITLE}
          onPressButton={() => push(GoalsScreenRoute, { backButton: true })}
        />
      </Screen>
    );
  }
  return (
    <Screen>
      <PageBody>
        <QelText size="sm" color="secondary" className="px-2xs">
          {WIDGET_SETTINGS.DESCRIPTION(MAX_DISPLAY_COUNT)}
        </QelText>
        <RowGroup>
          {goals.map(({ id, name, ...picture }) => {
            // At the limit only the switches that are off get disabled, so a member can still take
            // a goal out to make room for another.
            const isChecked = selected.includes(id);
            return (
              <ToggleRow
                key={id}
                toggleComponent="switch"
                icon={
                  <GoalImage {...picture} showGradient={false} className="size-8 rounded-sm bg-background-secondary" />
                }
                title={name}
                isChecked={isChecked}
                disabled={!isChecked && selected.length >= MAX_DISPLAY_COUNT}
                onPress={() => toggle(id)}
              />
            );
          })}
        </RowGroup>
      </PageBody>
      <PageFooter>
        <QelButton variant="primary" size="lg" onPress={save}>
          Save
        </QelButton>
      </PageFooter>
    </Screen>
  );
}

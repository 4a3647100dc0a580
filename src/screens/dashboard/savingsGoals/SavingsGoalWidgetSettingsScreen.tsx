import { without } from 'es-toolkit';
import { useState } from 'react';
import { ToggleRow } from '@/components/forms/ToggleRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { GoalImage } from '@/screens/savingsGoals/GoalImage';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { MAX_DISPLAY_COUNT } from './goalFilter';
import type { DashboardGoal } from './useSavingsGoalDashboardWidget';

/** All are missing when the screen was opened by its address. */
interface Props {
  goals?: readonly Pick<DashboardGoal, 'id' | 'name' | 'imageStorageProvider' | 'imageStorageProviderId'>[];
  enabledGoalIds?: readonly string[];
  updateEnabledGoalIds?: (ids: readonly string[]) => void;
}

/** Chooses the goals of the dashboard's card. */
export function SavingsGoalWidgetSettingsScreen({ goals = [], enabledGoalIds = [], updateEnabledGoalIds }: Props) {
  const { dismissModal } = useNavigation();
  const [selected, setSelected] = useState([...enabledGoalIds]);

  const toggle = (id: string) => setSelected(selected.includes(id) ? without(selected, id) : [...selected, id]);

  function save() {
    updateEnabledGoalIds?.(selected);
    dismissModal();
  }

  return (
    <Screen>
      <PageBody>
        <QelText size="sm" color="secondary" className="px-2xs">
          {SAVINGS_GOALS.DASHBOARD_CARD.WIDGET_SETTINGS.DESCRIPTION(MAX_DISPLAY_COUNT)}
        </QelText>
        <RowGroup>
          {goals.map(({ id, name, ...picture }) => {
            const isChecked = selected.includes(id);
            return (
              <ToggleRow
                key={id}
                toggleComponent="switch"
                icon={<GoalImage {...picture} showGradient={false} className="size-8 rounded-sm" />}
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

/*
 * Lets the user pick goals from the options on offer, in one section for assets and one for debts,
 * and creates them in a single write. The screen holds the counts by objective, and each card
 * reads its own count and reports a new one. The button at the bottom stays disabled until
 * something is chosen. Pressing it turns the counts into a flat list of goals, sends it, clears
 * the counts and goes on to ranking.
 */
import { range, sum } from 'es-toolkit';
import { useState } from 'react';
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { GOALS } from '@common/copy/earlierGoals';
import { COPY_FOR_GOAL_TYPE, GoalType } from '@common/lib/savingsGoals/goalKinds';
import { CREATE_GOALS, GET_GOAL_OPTIONS } from '../documents';
import { RankGoalsScreenRoute } from '../routes';
import { GoalTypeIncrementCard, type GoalOption } from './GoalTypeIncrementCard';

/** Several goals of a kind are numbered, so that they can be told apart. */
function toGoals(option: GoalOption, count: number) {
  // The objective is shared by all goals of the option, so only the name tells them apart.
  const { defaultName, objective, defaultImageStorageProvider, defaultImageStorageProviderId } = option;
  // The end of range isn't included, hence the one added. A count of 0 gives range(1, 1), which is
  // empty, so an option that wasn't chosen adds no goals. A count of 1 keeps the plain name, and 2
  // gives the name followed by 1 and by 2.
  return range(1, count + 1).map((number) => ({
    name: count === 1 ? defaultName : `${defaultName} ${number}`,
    objective,
    imageStorageProvider: defaultImageStorageProvider,
    imageStorageProviderId: defaultImageStorageProviderId,
  }));
}

/** Chooses what the household wants to reach. The next steps then say with what. */
export function SelectGoalsScreen() {
  const { push } = useNavigation();
  const { data, error, refetch } = useQuery(GET_GOAL_OPTIONS);
  // An error takes over the screen only while there is no data. If a later fetch fails, the
  // options already loaded stay usable.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const createGoals = useWrite(CREATE_GOALS);
  // Keyed by objective, so two options with the same objective would share one count. A missing
  // key means that none was chosen yet, and a count taken back to zero stays in as 0.
  const [counts, setCounts] = useState<Partial<Record<string, number>>>({});
  // Counts goals, not kinds: two of one kind and one of another make 3, and the button then offers
  // to add 3 goals.
  const total = sum(Object.values(counts).map((count) => count ?? 0));

  const [isAdding, add] = useLoading(async () => {
    // Goals are sent in the order of the options in the answer, not in the order in which they
    // were pressed.
    const goals = (data?.goalOptions ?? []).flatMap((option) => toGoals(option, counts[option.objective] ?? 0));
    try {
      // The counts are cleared only after this has succeeded. When it fails, the choice stays as
      // it was and the button can be pressed again.
      await createGoals({ input: { goals } });
      // Coming back here must not make them again.
      setCounts({});
      push(RankGoalsScreenRoute);
    } catch (failure) {
      alertFailedWrite(failure);
    }
  });

  return (
    <Screen screenError={screenError}>
      {data ? (
        <PageBody>
          <OnboardingHeader title={GOALS.SELECT_GOALS.TITLE} subtitle={GOALS.SELECT_GOALS.SUBTITLE} />
          {([GoalType.Asset, GoalType.Debt] as const).map((type) => (
            <View key={type} className="gap-default pt-default">
              <View>
                <QelText role="heading" weight="medium">
                  {COPY_FOR_GOAL_TYPE[type].title}
                </QelText>
                <QelText size="sm" color="secondary">
                  {COPY_FOR_GOAL_TYPE[type].subtitle}
                </QelText>
              </View>
              <View className="-mx-2xs flex-row flex-wrap gap-y-default">
                {data.goalOptions
                  .filter((option) => option.type === type)
                  .map((option) => (
                    <View key={option.objective} className="w-1/2 px-2xs">
                      <GoalTypeIncrementCard
                        option={option}
                        value={counts[option.objective] ?? 0}
                        onChangeValue={(value) => setCounts({ ...counts, [option.objective]: value })}
                      />
                    </View>
                  ))}
              </View>
            </View>
          ))}
        </PageBody>
      ) : (
        <LoadingArea />
      )}
      <PageFooter>
        <QelButton variant="primary" size="lg" disabled={total === 0} isLoading={isAdding} onPress={() => void add()}>
          {total > 1 ? `Add ${total} goals` : 'Add goal'}
        </QelButton>
      </PageFooter>
    </Screen>
  );
}

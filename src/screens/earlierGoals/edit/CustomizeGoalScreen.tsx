/*
 * Lets a goal's name and picture be changed, with each change written by itself instead of through
 * a save button. The screen loads the goal and mounts the form only once there is one. The form
 * then sends both kinds of change through the same update function, bound to the goal's id.
 */
import { View } from 'react-native';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { useDraft } from '@/components/forms/useDraft';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { UnsplashImagePickerScreenRoute } from '@/screens/savingsGoals/routes';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import { GOALS } from '@common/copy/earlierGoals';
import type { CustomizeGoalFormFieldsFragment } from '@common/generated/graphql';
import { GET_GOAL_TO_CUSTOMIZE } from '../documents';
import { useUpdateGoal } from '../useUpdateGoal';

/**
 * Mounted only with a loaded goal, so the name's draft starts from the stored name and not from an
 * empty field.
 */
function CustomizeGoalForm({ goal }: { goal: CustomizeGoalFormFieldsFragment }) {
  const { showModal } = useNavigation();
  const updateGoal = useUpdateGoal(goal.id);
  // Typing changes the draft and leaving the field finishes it; the callback given here is what
  // sends the name. A goal without a name starts as an empty text.
  const name = useDraft(goal.name ?? '', (value) => updateGoal({ name: value }));

  // Shared by the picture and the button that lies over its corner, so both open the same picker.
  const choosePicture = () =>
    showModal(UnsplashImagePickerScreenRoute, {
      // The provider and its id are sent in one update because the id, here the photo's raw
      // address, can only be read together with its provider. The picker doesn't wait for the
      // write, so a failure has to be caught here and shown as an alert.
      onSelectPhoto: ({ urls }) =>
        void updateGoal({ imageStorageProvider: 'unsplash', imageStorageProviderId: urls.raw }).catch(alertFailedWrite),
    });

  return (
    <PageBody>
      <OnboardingHeader title={GOALS.CUSTOMIZE_GOAL.TITLE} />
      <View>
        <QelPressable accessibilityLabel="Customize image" onPress={choosePicture}>
          <GoalImage
            {...goal}
            size="large"
            showGradient={false}
            className="aspect-4/3 w-full rounded-lg bg-background-secondary"
          />
        </QelPressable>
        <View className="absolute right-0 bottom-0 p-default">
          <QelButton size="sm" onPress={choosePicture}>
            Customize image
          </QelButton>
        </View>
      </View>
      <View className="gap-xs">
        <QelText size="sm" weight="medium">
          Name your goal
        </QelText>
        <TextInputBordered aria-label="Name" value={name.value} onChangeText={name.change} onBlur={name.finish} />
      </View>
    </PageBody>
  );
}

export function CustomizeGoalScreen({ goalId }: { goalId: string }) {
  const { data, error, refetch } = useQuery(GET_GOAL_TO_CUSTOMIZE, { variables: { goalId } });
  // Once a goal has loaded, a later error no longer replaces the form, which would interrupt
  // someone who is typing.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  function renderContent() {
    if (!data) return <LoadingArea />;
    // The query can succeed and still bring no goal, for instance after it was deleted.
    return data.goalV2 ? (
      <CustomizeGoalForm goal={data.goalV2} />
    ) : (
      <Empty icon="target" title="This goal no longer exists" />
    );
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}

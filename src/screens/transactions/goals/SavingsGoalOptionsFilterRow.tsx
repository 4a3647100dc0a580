/*
 * Loads the savings goals for a filter row, and maps them to options that carry the goal along.
 * The pills in the subtitle use that goal to draw its picture beside the chosen value.
 */
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import { useQuery } from '@/lib/graphQl/useQuery';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import {
  Mobile_SavingsGoalFilterOptionsDocument,
  type Mobile_SavingsGoalFilterOptionsQuery,
} from '@common/generated/graphql';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from '@common/lib/savingsGoals/goalLists';

type Goal = Mobile_SavingsGoalFilterOptionsQuery['savingsGoals'][number];

/**
 * All fields are optional here, and the two of the image are the ones passed on.
 */
const GoalMark = ({ imageStorageProvider, imageStorageProviderId }: Partial<Goal>) => (
  <RoundedGoalImage shape="square" {...{ imageStorageProvider, imageStorageProviderId }} />
);

/**
 * Missing data counts as an empty list. Archived goals are left out, so they can't be picked here.
 */
const mapSavingsGoalsToOptions = (goals: readonly Goal[] = []) =>
  filterOutArchivedSavingsGoalsAndSortByPriority(goals).map((goal) => ({
    value: goal.id,
    title: goal.name,
    icon: <GoalMark {...goal} />,
    fields: goal,
  }));

export function SavingsGoalOptionsFilterRow(props: FormOptionsFilterRowProps) {
  // An error is passed on as a retry while there is no data at all. The caller's props are spread
  // last, so they override what is set here.
  const { data, isLoadingInitialData, error, refetch } = useQuery(Mobile_SavingsGoalFilterOptionsDocument);
  return (
    <FormOptionsFilterRow
      options={mapSavingsGoalsToOptions(data?.savingsGoals)}
      isLoadingOptions={isLoadingInitialData}
      onRetryOptions={!data && error ? refetch : undefined}
      subtitle={
        <FormFilterPill<Goal> fieldName={props.name} renderLeft={({ fields }) => fields && <GoalMark {...fields} />} />
      }
      {...props}
    />
  );
}

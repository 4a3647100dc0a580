/*
 * Loads the goals and hands them to a filter row as options, each with its picture. The same
 * picture marks the chosen goals in the pills of the subtitle, which read them back from the
 * option's fields.
 */
import { FormFilterPill } from '@/components/forms/filters/FormFilterPill';
import { FormOptionsFilterRow, type FormOptionsFilterRowProps } from '@/components/forms/filters/FormOptionsFilterRow';
import { useQuery } from '@/lib/graphQl/useQuery';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { Mobile_GoalSelectGoalsDocument, type Mobile_GoalSelectGoalsQuery } from '@common/generated/graphql';
import { filterOutArchivedAndSortByPriority } from '@common/lib/earlierGoals/earlierGoals';

type Goal = Mobile_GoalSelectGoalsQuery['goalsV2'][number];

/**
 * Picks out the two image fields, so spreading a whole goal into it passes nothing else on to the
 * picture.
 */
const GoalMark = ({ imageStorageProvider, imageStorageProviderId }: Partial<Goal>) => (
  <RoundedGoalImage shape="square" {...{ imageStorageProvider, imageStorageProviderId }} />
);

/**
 * The empty default covers the time before the data arrives. A goal without a name gets an empty
 * title.
 */
const mapGoalsToOptions = (goals: readonly Goal[] = []) =>
  filterOutArchivedAndSortByPriority(goals).map((goal) => ({
    value: goal.id,
    title: goal.name ?? '',
    icon: <GoalMark {...goal} />,
    fields: goal,
  }));

/** For a household that still has the goals that came before savings goals. */
export function GoalOptionsFilterRow(props: FormOptionsFilterRowProps) {
  // Retry is offered for an error without data, so goals already loaded stay usable when a later
  // fetch fails.
  const { data, isLoadingInitialData, error, refetch } = useQuery(Mobile_GoalSelectGoalsDocument);
  return (
    <FormOptionsFilterRow
      options={mapGoalsToOptions(data?.goalsV2)}
      isLoadingOptions={isLoadingInitialData}
      onRetryOptions={!data && error ? refetch : undefined}
      subtitle={
        <FormFilterPill<Goal> fieldName={props.name} renderLeft={({ fields }) => fields && <GoalMark {...fields} />} />
      }
      {...props}
    />
  );
}

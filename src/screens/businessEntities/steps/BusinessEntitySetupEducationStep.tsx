/*
 * The last words of the setup: a static step with three lessons on what a business can be used
 * for. Whether the member tracked a business before picks the title, the subtitle and the first
 * lesson; the other two lessons are the same for everyone. Done hands control back through
 * `onNext`.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { SetupStep } from '@/screens/household/shared/SetupStep';

/**
 * The title is also the React key of the lesson's row, so the lessons shown together need
 * different titles.
 */
interface Lesson {
  icon: IconName;
  title: string;
  text: string;
}

/**
 * This lesson and the next one make sense with or without earlier tracking, so they stand outside
 * the two variants.
 */
const REPORTS: Lesson = {
  icon: 'pie-chart',
  title: 'Reports for one business',
  text: 'Choose a business in the filters of Reports to see its income, its expenses and what is left, for any dates.',
};
const BUDGETING: Lesson = {
  icon: 'map',
  title: 'In your budget, or not',
  text: 'Business income and expenses count in the household budget. “Include in budgeting” under Businesses turns that off.',
};

/**
 * `satisfies` checks the lesson, its icon name included, while the constant keeps its own exact
 * keys. A plain annotation with the record type would lose the type of `title` and `subtitle`.
 */
const NEW = {
  title: 'Three things to try',
  subtitle: 'Your businesses now show up all over the app.',
  filters: {
    icon: 'filter',
    title: 'Filter by business',
    text: 'The filters of Accounts and Transactions show one business, several, or only the household.',
  },
} satisfies { filters: Lesson } & Record<string, unknown>;

/**
 * Checked against `NEW`, so that the two variants can't drift apart: a key missing here fails the
 * type check.
 */
const MOVING = {
  title: 'Bring over what you tracked',
  subtitle: 'What you marked with tags, categories or accounts can now belong to a business.',
  filters: {
    icon: 'filter',
    title: 'From tags to a business',
    text: 'Filter Transactions by your old tag or category, select them all, and give them their business in one go.',
  },
} satisfies typeof NEW;

/** Tells what can be done with a business once there is one. */
export function BusinessEntitySetupEducationStep(props: { wasAlreadyTracking: boolean; onNext: () => void }) {
  // With `wasAlreadyTracking` true the step is headed "Bring over what you tracked" and the rows
  // are "From tags to a business", "Reports for one business" and "In your budget, or not".
  const { title, subtitle, filters } = props.wasAlreadyTracking ? MOVING : NEW;
  return (
    <SetupStep
      title={title}
      subtitle={subtitle}
      footer={
        <QelButton variant="primary" size="lg" onPress={props.onNext}>
          Done
        </QelButton>
      }
    >
      {[filters, REPORTS, BUDGETING].map((lesson) => (
        <RowGroup key={lesson.title}>
          <View className="flex-row gap-default p-default">
            <View className="size-10 items-center justify-center rounded-md bg-background-brand-subtle">
              <Icon name={lesson.icon} size={20} color="content.brand" />
            </View>
            <View className="flex-1 gap-3xs">
              <QelText weight="medium">{lesson.title}</QelText>
              <QelText size="sm" color="secondary">
                {lesson.text}
              </QelText>
            </View>
          </View>
        </RowGroup>
      ))}
    </SetupStep>
  );
}

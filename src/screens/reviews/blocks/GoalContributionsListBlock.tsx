/*
 * Shows a title and a text where a list has no rows; `AccountsListBlock` uses it too.
 */
import { Empty } from '@/components/kit/feedback/Empty';

export const EmptyList = ({ title, text }: { title: string; text: string }) => <Empty title={title} subtitle={text} />;

export const GoalContributionsListBlock = () => (
  <EmptyList title="No contributions" text="No contributions for this month" />
);

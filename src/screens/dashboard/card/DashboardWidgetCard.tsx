/*
 * Wraps the parts of `QelCard` in the spacing of a dashboard widget and joins them into one
 * component that carries the others as members. The parts hold no state and pass nothing to each
 * other. A widget nests them itself, and hands a failure to the body, which shows it in place of
 * its content.
 */
import { Children, type ComponentProps } from 'react';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { QelCard } from '@/components/qel/QelCard';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';
import type { WidgetError } from './DashboardCard';

type PartProps = ComponentProps<typeof QelView>;

function Root({ className, ...props }: PartProps) {
  return <QelCard className={cn('w-full', className)} {...props} />;
}
// React's tools would otherwise show the function's own name, which is just `Root`.
Root.displayName = 'DashboardWidgetCard';

function Header({ className, ...props }: PartProps) {
  return <QelCard.Header className={cn('min-h-16 gap-xs px-default', className)} {...props} />;
}
Header.displayName = 'DashboardWidgetCard.Header';

function Title({ className, children, ...props }: PartProps) {
  // Numbers count as text because JSX such as `Top {5}` arrives as two children, "Top " and 5.
  // `Children.toArray` drops null and booleans, so an unmet condition beside a text doesn't cost
  // the title its styling.
  const isText = Children.toArray(children).every((child) => typeof child === 'string' || typeof child === 'number');
  return (
    <QelView className={cn('shrink flex-row items-center gap-xs', className)} {...props}>
      {isText ? (
        <QelCard.Title numberOfLines={1} className="shrink">
          {children}
        </QelCard.Title>
      ) : (
        children
      )}
    </QelView>
  );
}
Title.displayName = 'DashboardWidgetCard.Title';

function TitleGroup({ className, ...props }: PartProps) {
  return <QelView className={cn('shrink gap-px', className)} {...props} />;
}
TitleGroup.displayName = 'DashboardWidgetCard.TitleGroup';

/**
 * The size stands before the spread, so a caller can replace it.
 */
function Description(props: ComponentProps<typeof QelCard.Description>) {
  return <QelCard.Description size="sm" {...props} />;
}
Description.displayName = 'DashboardWidgetCard.Description';

function Action(props: PartProps) {
  return <QelCard.Action {...props} />;
}
Action.displayName = 'DashboardWidgetCard.Action';

/**
 * An error wins over children if both are given; null and undefined both mean that there is none.
 */
function Body({ error, className, children, ...props }: PartProps & { error?: WidgetError | null }) {
  return (
    <QelCard.Content className={cn('p-default', className)} {...props}>
      {error ? <InlineError {...error} /> : children}
    </QelCard.Content>
  );
}
Body.displayName = 'DashboardWidgetCard.Body';

/** A card that a widget assembles itself. Unlike `DashboardCard`, it leaves loading and refreshing to the widget. */
export const DashboardWidgetCard = Object.assign(Root, { Root, Header, Title, TitleGroup, Description, Action, Body });

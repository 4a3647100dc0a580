/*
 * Turns the shared introduction copy into one block per bucket, with a title, a description and a
 * row of example pills. It holds no state, so the order of the copy is the order on screen.
 */
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';
import { FIXED_FLEXIBLE_NON_MONTHLY_INTRODUCTION } from '@common/copy/budgetVariability';

/** What each bucket of the flexible budget is for. */
export function OnboardingFlexIntroduction() {
  // The result is an array, so the parent lays out the blocks. Titles are the keys and must
  // differ, as must the examples within a bucket. Index 0 gets no border, so lines fall only
  // between blocks.
  return FIXED_FLEXIBLE_NON_MONTHLY_INTRODUCTION.map(({ title, description, greatForMobile }, index) => (
    <QelView key={title} className={cn('gap-xs p-default', index > 0 && 'border-t border-divider-primary')}>
      <QelText size="sm" weight="medium">
        {title}
      </QelText>
      <QelText size="sm" color="secondary">
        {description}
      </QelText>
      <QelText size="2xs" weight="bold" color="secondary" className="mt-2xs tracking-widest uppercase">
        Great for
      </QelText>
      <QelView className="flex-row flex-wrap gap-2xs">
        {greatForMobile.map((example) => (
          <QelView key={example} className="rounded-full bg-background-secondary px-sm py-2xs">
            <QelText size="xs">{example}</QelText>
          </QelView>
        ))}
      </QelView>
    </QelView>
  ));
}

import type { Institution } from '@common/generated/graphql';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

export const MADE_UP_BANKS_TEXT =
  'This server has only made-up banks until whoever runs it adds the keys for real ones.';

interface Props {
  institutions: readonly Pick<Institution, 'isMadeUp'>[];
  className?: string;
}

/** Stands above a list of institutions, and says so where they are made up. */
export function MadeUpBanksNote({ institutions, className }: Props) {
  if (!institutions.some(({ isMadeUp }) => isMadeUp)) return null;
  return (
    <QelText size="sm" color="secondary" className={cn('px-default', className)}>
      {MADE_UP_BANKS_TEXT}
    </QelText>
  );
}

import { decimalToPercent } from '@common/lib/percent';
import { QelProgress } from '@/components/qel/QelProgress';
import { NavBar, type NavBarProps } from './NavBar';

/** A `NavBar` with a thin line under it that shows how far a flow has come, from 0 to 1. */
export function NavBarWithProgress({ progress, ...props }: NavBarProps & { progress: number }) {
  return (
    <>
      <NavBar {...props} />
      <QelProgress
        aria-label="Progress"
        value={decimalToPercent(progress)}
        color="progress.brand"
        trackBgColor="background.primary"
        variant="squared"
        size="xs"
      />
    </>
  );
}

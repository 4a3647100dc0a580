/*
 * Lays a nearly opaque dark cover with a spinner and a title over its parent, whichever theme is
 * in use. It has no state or timing of its own: it shows for as long as the parent mounts it.
 */
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { DarkThemeProvider } from '@/theme/ThemeScope';

/** Covers the camera while something is under way. */
export function LoadingView({ title = 'Loading...' }: { title?: string }) {
  return (
    <DarkThemeProvider>
      <QelView
        role="status"
        className="absolute inset-0 z-20 items-center justify-center gap-default bg-background-page/90"
      >
        <QelSpinner size="lg" />
        <QelText size="lg" weight="medium">
          {title}
        </QelText>
      </QelView>
    </DarkThemeProvider>
  );
}

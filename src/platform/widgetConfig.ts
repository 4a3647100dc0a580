import { requireOptionalNativeModule } from 'expo';

export interface InstalledWidgetConfiguration {
  id: string;
  kind: string;
  /** Its size class. */
  family: string;
}

interface WidgetConfigModule {
  /** The app's widgets on the home screen at this moment. */
  getCurrentConfigurations: () => Promise<InstalledWidgetConfiguration[] | null>;
  /** Asks iOS to draw them all anew. */
  reloadWidgetsTimelines: () => void;
}

/** What an iPhone with widgets of ours offers. Builds without them lack it. */
export const WidgetConfig = requireOptionalNativeModule<WidgetConfigModule>('WidgetConfig');

import type { Visit } from '../../frame/context.ts';
import type { RestRequest } from '../../frame/rest.ts';
import type { Setting } from './pages.ts';

const isTheme = (text: string | null) => text === 'dark' || text === 'light';

/** The origins that the app itself may have. */
export const appOrigins = ({ baseUrl, services }: Visit) => [
  baseUrl,
  ...(services.settings.publicUrl ? [services.settings.publicUrl] : []),
  ...services.settings.allowedOrigins,
];

/** Reads from a request how its page is to look, and which app it may speak to. */
export function readSetting(visit: Visit, { query, headers }: RestRequest, provider: string): Setting {
  const origins = appOrigins(visit);
  // A step within the page names the app, since its referrer is the page itself.
  const wanted = query.get('app') ?? URL.parse(headers.get('referer') ?? '')?.origin;
  const theme = query.get('theme');
  return {
    app: origins.find((origin) => origin === wanted) ?? visit.baseUrl,
    framedBy: origins,
    theme: isTheme(theme) ? theme : undefined,
    provider,
  };
}

import { createOutbox } from '@/lib/outbox';
import { appVersion, clientPlatform } from '@/platform/appInfo';
import { randomUUID } from '@/platform/uuid';

import { getErrorMessage, NETWORK_FAILURE_MESSAGE } from './errors';
import { scrubSensitiveBreadcrumb } from './redact';

type Level = 'info' | 'warning' | 'error' | 'fatal';

type Breadcrumb = {
  message: string;
  category?: string;
  level?: Level;
  data?: Record<string, unknown>;
};

type ReportOptions = {
  level?: Level;
  tags?: Record<string, string>;
  extra?: Record<string, unknown>;
  /** What was going on, such as an operation's name. */
  transaction?: string;
  /** Reports with equal fingerprints are grouped. */
  fingerprint?: string[];
};

type ReportedUser = { id: string; email?: string; username?: string };

type ErrorReport = ReportOptions & {
  id: string;
  time: string;
  message: string;
  error?: { name: string; stack?: string; cause?: string };
  environment?: string;
  platform: string;
  version: string;
  user?: ReportedUser;
  breadcrumbs: Breadcrumb[];
};

const MAX_BREADCRUMBS = 100;

/** Everyday failures that nobody needs to be told of. */
const IGNORED_ERRORS = [NETWORK_FAILURE_MESSAGE, 'Email address is already taken', 'Invalid token.'];

let service: { url?: string; environment?: string } = {};
let user: ReportedUser | undefined;
let breadcrumbs: Breadcrumb[] = [];

/** The key stands in the address, as `https://key@host/project`, where `fetch` refuses it: it goes into a header. */
export const collector = {
  getUrl: () => service.url?.replace(/\/\/[^/]*@/, '//'),
  getAuthorization: () => service.url && `DSN ${service.url}`,
};

export const errorReports = createOutbox<ErrorReport>({ ...collector, delayMs: 0 });

/** Without a `url`, reports are kept on the device. */
export function configureErrorService(configuration: typeof service) {
  service = configuration;
}

export function setReportedUser(next: ReportedUser | undefined) {
  user = next;
}

export function addBreadcrumb(breadcrumb: Breadcrumb) {
  breadcrumbs = [...breadcrumbs.slice(1 - MAX_BREADCRUMBS), scrubSensitiveBreadcrumb(breadcrumb)];
}

/** What every report and trace says of the app that sent it. */
export const describeApp = () => ({
  environment: service.environment,
  platform: clientPlatform,
  version: appVersion,
});

function report(details: Pick<ErrorReport, 'message' | 'error'> & ReportOptions) {
  if (IGNORED_ERRORS.some((text) => details.message.includes(text))) return;
  errorReports.add({
    ...details,
    id: randomUUID(),
    time: new Date().toISOString(),
    ...describeApp(),
    user,
    breadcrumbs,
  });
}

export function captureException(error: unknown, options: ReportOptions = {}) {
  report({
    ...options,
    level: options.level ?? 'error',
    message: getErrorMessage(error) ?? String(error),
    error:
      error instanceof Error
        ? { name: error.name, stack: error.stack, cause: getErrorMessage(error.cause) }
        : undefined,
  });
}

export function captureMessage(message: string, options: ReportOptions = {}) {
  report({ ...options, level: options.level ?? 'info', message });
}

export const getLastEventId = () => errorReports.getRecent().at(-1)?.id;

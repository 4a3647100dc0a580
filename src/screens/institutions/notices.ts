/*
 * Picks the notice to show for an institution and maps its severity to the wording, colours and
 * badge it is shown with. The choice is made on a plain list, so the caller fetches the notices
 * and passes them in. Severities arrive as strings, and one outside the known four ranks below
 * them.
 */
import type { IconName } from '@/components/kit/media/Icon';
import type { BadgeColor } from '@/components/kit/feedback/badgeColors';
import type { ColorName } from '@/theme/colors';
import type { Common_AllActiveInstitutionNoticesQuery } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { isDataProvider } from './institutionStatus';

export const NoticeSeverity = { Info: 'info', Minor: 'minor', Major: 'major', Critical: 'critical' } as const;
/**
 * The type shares its name with the constant, so one import serves for both the values and their
 * union.
 */
export type NoticeSeverity = (typeof NoticeSeverity)[keyof typeof NoticeSeverity];

export type InstitutionNotice = NonNullable<
  Common_AllActiveInstitutionNoticesQuery['activeInstitutionNotices']
>[number];

/** The mildest first. */
const SEVERITIES: readonly Maybe<string>[] = [
  NoticeSeverity.Info,
  NoticeSeverity.Minor,
  NoticeSeverity.Major,
  NoticeSeverity.Critical,
];

/**
 * These three fields are all the choice needs. Callers get their own, fuller type back through
 * `T`.
 */
type Matched = Pick<InstitutionNotice, 'institutionId' | 'dataProvider' | 'severity'>;

/** The gravest notice for an institution; of equals one that names the provider, and then the earliest. */
export function getNoticeForInstitution<T extends Matched>(
  notices: Maybe<readonly T[]>,
  institutionId: Maybe<string>,
  dataProvider?: Maybe<string>,
): T | null {
  if (!notices || !institutionId) return null;
  // A notice without a provider holds for every provider of the institution.
  const matches = notices.filter(
    (notice) =>
      notice.institutionId === institutionId &&
      (!notice.dataProvider || isDataProvider(notice.dataProvider, dataProvider)),
  );
  // Doubling the rank keeps severity decisive, since naming the provider adds just 1: major alone
  // is 4, minor with the provider is 3.
  const weigh = ({ severity, dataProvider: named }: T) => 2 * SEVERITIES.indexOf(severity) + (named ? 1 : 0);
  // The `<=` keeps the earlier of two equals. No matches give null.
  return matches.reduce<T | null>((pick, notice) => (pick && weigh(notice) <= weigh(pick) ? pick : notice), null);
}

export const titleBySeverity: Record<string, string> = {
  info: 'Connection note',
  minor: 'Issues reported',
  major: 'Issues reported',
  critical: 'Service Unavailable',
};

/**
 * Minor and major share a title, so the colour is what tells them apart.
 */
export const textColorBySeverity: Record<string, ColorName> = {
  info: 'content.primary',
  minor: 'content.primary',
  major: 'content.warning',
  critical: 'content.danger',
};

export function getBackgroundColorBySeverity(severity: Maybe<string>) {
  return severity === NoticeSeverity.Critical ? 'background.danger' : 'background.secondary';
}

interface NoticeBadge {
  icon: IconName;
  color: BadgeColor;
}
const NOTE_BADGE: NoticeBadge = { icon: 'info', color: 'grayFocus' };

/**
 * Info, minor, null and unknown severities all get the same grey badge.
 */
export function getBadgeForSeverity(severity: Maybe<string>): NoticeBadge {
  if (severity === NoticeSeverity.Critical) return { icon: 'alert-triangle', color: 'red' };
  return severity === NoticeSeverity.Major ? { icon: 'info', color: 'yellow' } : NOTE_BADGE;
}

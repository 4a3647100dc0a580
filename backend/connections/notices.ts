import { DAY_MS, stampAfter } from '../frame/dates.ts';
import type { DataProviderLegacy } from '../generated/resolvers.ts';
import { findInstitution } from '../institutions/institutions.ts';

interface Notice {
  institutionId: string;
  severity: 'info' | 'minor' | 'major' | 'critical';
  /** Absent where the institution's own words say it. */
  message?: string;
  /** Absent where it concerns every provider. */
  dataProvider?: DataProviderLegacy;
  /** Whether somebody who is about to connect should read it first. */
  warnsBeforeConnecting?: boolean;
  daysOld: number;
}

const NOTICES: Notice[] = [
  {
    institutionId: 'fernhollow',
    severity: 'minor',
    message: 'Balances from Fernhollow Credit Union are updated once a day, in the early morning.',
    daysOld: 2,
  },
  {
    institutionId: 'northquay',
    severity: 'info',
    message:
      'The codes that Northquay Savings sends by text message sometimes take a few minutes. Keep your phone at hand.',
    warnsBeforeConnecting: true,
    daysOld: 20,
  },
  { institutionId: 'velmora', severity: 'major', warnsBeforeConnecting: true, daysOld: 1 },
  {
    institutionId: 'velmora',
    severity: 'critical',
    dataProvider: 'FINICITY',
    message: "Finicity can't reach Velmora Direct at the moment. Please connect through another provider.",
    daysOld: 1,
  },
  { institutionId: 'oakenshade', severity: 'major', daysOld: 6 },
  { institutionId: 'quillbrook', severity: 'critical', daysOld: 4 },
];

/** What there is to know of institutions just now. */
export const listNotices = (now: Date) =>
  NOTICES.map(({ institutionId, dataProvider, severity, message, warnsBeforeConnecting, daysOld }) => ({
    id: [institutionId, dataProvider ?? 'all'].join('-').toLowerCase(),
    institutionId,
    dataProvider: dataProvider ?? null,
    severity,
    publicMessage: message ?? findInstitution(institutionId)?.issues ?? null,
    showAsWarnBeforeConnecting: warnsBeforeConnecting ?? false,
    startsAt: stampAfter(now, -daysOld * DAY_MS),
  }));

import { InsightStatusEnum, RunStatusEnum } from '@common/generated/graphql';

const { NEW, ACCEPTED, IN_PROGRESS, REOPENED, COMPLETED, DENIED } = InsightStatusEnum;

// Sent as variables, and the cache keeps one answer for each list: use exactly these.

/** Opportunities that are still open. */
export const ACTIVE_STATUSES: InsightStatusEnum[] = [NEW, ACCEPTED, IN_PROGRESS, REOPENED];
export const ALL_VISIBLE_STATUSES = [...ACTIVE_STATUSES, COMPLETED, DENIED];

const ACTIVE_RUN_STATUSES: RunStatusEnum[] = [RunStatusEnum.PENDING, RunStatusEnum.RUNNING];

export const isActive = ({ status }: { status: InsightStatusEnum }) => ACTIVE_STATUSES.includes(status);
export const isActiveRun = (status: RunStatusEnum | null) => status !== null && ACTIVE_RUN_STATUSES.includes(status);

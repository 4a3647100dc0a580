import { randomUUID } from '@/platform/uuid';

const PREFIX = 'optimistic-';

/** Stands for a thread or a message until the server has given it an id. */
export const createOptimisticId = () => `${PREFIX}${randomUUID()}`;

export const isOptimisticId = (id: string | null | undefined) => Boolean(id?.startsWith(PREFIX));

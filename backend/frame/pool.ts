interface Request<Item> {
  owner?: string;
  /** Takes back what it has lent. */
  isReturning?: boolean;
  resolve: (item: Item) => void;
}

/**
 * Hands out a few things of a kind, made when they are first needed, in the order of asking. But one owner has only some of
 * them at a time, and whoever has just had one lets others go first.
 */
export function createPool<Item>(make: () => Item, size = 1, maxOfOwner = 1) {
  const free: Item[] = [];
  const taken = new Map<Item, string | undefined>();
  const waiting = new Set<Request<Item>>();
  /** Owners who have lent one: they are not done with it, so none of their other requests gets it. */
  const lenders = new Set<string>();

  function mayTake({ owner, isReturning }: Request<Item>) {
    if (owner === undefined || isReturning) return true;
    return !lenders.has(owner) && [...taken.values()].filter((other) => other === owner).length < maxOfOwner;
  }

  function findNext(last?: string) {
    let next: Request<Item> | undefined;
    for (const request of waiting) {
      if (!mayTake(request)) continue;
      if (request.owner !== last) return request;
      next ??= request;
    }
    return next;
  }

  function give(item: Item, request: Request<Item>) {
    taken.set(item, request.owner);
    request.resolve(item);
  }

  function release(item: Item) {
    const last = taken.get(item);
    taken.delete(item);
    const next = findNext(last);
    if (!next) return void free.push(item);
    waiting.delete(next);
    give(item, next);
  }

  return {
    take: (owner?: string) =>
      new Promise<Item>((resolve) => {
        const request = { owner, resolve };
        if (taken.size < size && mayTake(request)) give(free.pop() ?? make(), request);
        else waiting.add(request);
      }),
    release,
    /** Lets all others who wait by now have the only item, and takes it back. */
    async lend(item: Item) {
      const owner = taken.get(item);
      if (owner !== undefined) lenders.add(owner);
      const { promise, resolve } = Promise.withResolvers<Item>();
      waiting.add({ owner, isReturning: true, resolve });
      release(item);
      await promise;
      if (owner !== undefined) lenders.delete(owner);
    },
    isBusy: () => taken.size === size,
    /** Whether anybody waits who would get one if it were released. */
    isWanted: () => [...waiting].some(mayTake),
    list: () => [...free, ...taken.keys()],
  };
}

export type Pool<Item> = ReturnType<typeof createPool<Item>>;

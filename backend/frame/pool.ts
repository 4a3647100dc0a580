/**
 * Hands out a few things of a kind, made when they are first needed. Those who wait stand in a line for each owner, and the
 * lines take turns: nobody waits for all that somebody else wants. Besides, one owner has only some of them at a time.
 */
export function createPool<Item>(make: () => Item, size = 1, maxOfOwner = 1) {
  const free: Item[] = [];
  const taken = new Map<Item, string | undefined>();
  /** In the order of their turns. Whoever names no owner stands in one line, too. */
  const lines = new Map<string | undefined, ((item: Item) => void)[]>();

  const mayTake = (owner?: string) => [...taken.values()].filter((other) => other === owner).length < maxOfOwner;

  function lineOf(owner?: string) {
    const line = lines.get(owner) ?? [];
    lines.set(owner, line);
    return line;
  }

  function endTurn(owner?: string) {
    const line = lines.get(owner);
    lines.delete(owner);
    if (line?.length) lines.set(owner, line);
  }

  function release(item: Item) {
    const last = taken.get(item);
    taken.delete(item);
    endTurn(last);
    for (const [owner, line] of lines) {
      if (!mayTake(owner)) continue;
      taken.set(item, owner);
      line.shift()?.(item);
      return endTurn(owner);
    }
    free.push(item);
  }

  const take = (owner?: string) =>
    new Promise<Item>((resolve) => {
      if (taken.size < size && mayTake(owner)) {
        const item = free.pop() ?? make();
        taken.set(item, owner);
        resolve(item);
      } else {
        lineOf(owner).push(resolve);
      }
    });

  return {
    take,
    release,
    async use<T>(owner: string | undefined, work: (item: Item) => Promise<T>) {
      const item = await take(owner);
      try {
        return await work(item);
      } finally {
        release(item);
      }
    },
    /** Lets each other owner who waits have the only item once, and takes it back before its own owner's other requests. */
    async lend(item: Item) {
      await new Promise<Item>((resolve) => {
        lineOf(taken.get(item)).unshift(resolve);
        release(item);
      });
    },
    isBusy: () => taken.size === size,
    /** Whether anybody waits who would get one if it were released. */
    isWanted: () => [...lines.keys()].some(mayTake),
    list: () => [...free, ...taken.keys()],
  };
}

export type Pool<Item> = ReturnType<typeof createPool<Item>>;

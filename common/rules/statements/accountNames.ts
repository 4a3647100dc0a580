import { sortBy } from 'es-toolkit';
import { toNameKey } from '../names.ts';

interface Named {
  id: string;
  name: string;
}

/** A name for each account that no other one has. It is the same in each file, in whatever order a household has them. */
export function nameAccounts(accounts: readonly Named[]) {
  const taken = new Set(accounts.map(({ name }) => toNameKey(name)));
  /** The number that the next one of a name may get. */
  const numbers = new Map<string, number>();
  return new Map(
    sortBy(accounts, [({ id }) => id.length, 'id']).map(({ id, name }) => {
      const key = toNameKey(name);
      let number = numbers.get(key) ?? 1;
      let unique = name;
      while (number > 1 && taken.has(toNameKey(unique))) unique = `${name} (${number++})`;
      numbers.set(key, Math.max(number, 2));
      taken.add(toNameKey(unique));
      return [id, unique];
    }),
  );
}

/** Finds the account that a file means by a name. Which of two namesakes it is, only this app's own files say. */
export function createAccountFinder(accounts: readonly Named[], isOwnFile: boolean) {
  const names = isOwnFile ? nameAccounts(accounts) : undefined;
  return (name: string) => {
    const same = accounts.filter((account) => toNameKey(names?.get(account.id) ?? account.name) === toNameKey(name));
    return same.length === 1 ? same[0]?.id : undefined;
  };
}

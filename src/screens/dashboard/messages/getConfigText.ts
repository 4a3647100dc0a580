import { isPlainObject } from 'es-toolkit';

/** A text from a flag's configuration, which people write by hand and so may hold anything. */
export function getConfigText(config: unknown, key: string) {
  const value: unknown = isPlainObject(config) ? config[key] : undefined;
  return typeof value === 'string' ? value : undefined;
}

import { escapeRegExp } from 'es-toolkit';

const isPlainFunction = (value: unknown) => typeof value === 'function' && !('__workletHash' in value);

/**
 * What a worklet calls of the functions that it has captured and that are no worklets themselves. On the UI thread, each
 * such call ends the app. The code is the compiled one: `let[interpolate,offset]=this.__closure; …`
 */
export function findPlainCalls(code: string, closure: readonly unknown[]): string[] {
  const names = /let\s*\[(.*?)\]\s*=\s*this\.__closure/.exec(code)?.[1]?.split(',') ?? [];
  return names.filter(
    (name, index) => isPlainFunction(closure[index]) && new RegExp(`(?<![.\\w$])${escapeRegExp(name)}\\(`).test(code),
  );
}

import type { Props } from './types';

/** What lies over the screen in front and takes "back" first, as a function that closes it. */
export type Cover = () => void;

/** What the browser shows about the screens that are open. */
export interface Page {
  /** Whose screens they are. Nothing while no one may leave what is in front, such as the lock. */
  session?: string;
  address?: string;
  title?: string;
  /** Whatever `open` needs to bring back screens that have gone. It stays in memory. */
  place?: unknown;
}

export interface Guide {
  /** Gets the open screens, the one in front first. */
  read(screens: { name: string; passProps: Props }[]): Page;
  open(address: string, place: unknown): void;
  /** How a closed screen comes back above the one in front. Nothing unless that was beneath it in its place. */
  findReturn(subject: object, place: unknown): (() => void) | undefined;
}

/** Phones have no history. */
export const followHistory: (getCovers: () => Cover[]) => () => void = () => () => {};
export const syncHistory = () => {};
export const leaveEntry = () => {};

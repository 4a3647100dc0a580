import type { SharedPicture } from './sharedItems';

/** A browser receives no shares. What a flow leaves here stands in for them, where the server allows stand-ins. */
const STAND_IN_KEY = 'stand-in:shared';

type StandIn = { uri: string; type: string; name: string };

const readStandIns = () => JSON.parse(localStorage.getItem(STAND_IN_KEY) ?? '[]') as StandIn[];

export const clearSharedItems = () => localStorage.removeItem(STAND_IN_KEY);

export const getSharedTypes = () => readStandIns().map(({ type }) => type);

export function copySharedPictures(limit: number): Promise<SharedPicture[]> {
  const pictures = readStandIns().filter(({ type }) => type.startsWith('image/'));
  return Promise.all(
    pictures.slice(0, limit).map(async ({ uri, type, name }) => {
      const file = await (await fetch(uri)).blob();
      return { uri: URL.createObjectURL(file), type, name, size: file.size };
    }),
  );
}

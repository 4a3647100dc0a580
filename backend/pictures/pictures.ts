import type { Visit } from '../frame/context.ts';

export const PICTURES_PATH = '/pictures';

type Request = Pick<Visit, 'baseUrl'>;

/** What to keep of a picture's address: the path alone of one that this server draws, which may get another address. */
export const toStoredPicture = <Address extends string | null | undefined>({ baseUrl }: Request, address: Address) =>
  address?.startsWith(`${baseUrl}${PICTURES_PATH}/`) ? address.slice(baseUrl.length) : address;

/** The whole address of a picture as it was stored. */
export const pictureUrl = <Stored extends string | null>({ baseUrl }: Request, stored: Stored) =>
  stored?.startsWith(`${PICTURES_PATH}/`) ? `${baseUrl}${stored}` : stored;

/** Whether an id from an outside link may stand in a request's path: "../users/me" may not. */
export const isSafeLinkId = (id: string) => /^[\w=-]+$/.test(id);

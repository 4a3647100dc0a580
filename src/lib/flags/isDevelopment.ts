/** The switch for developer conveniences. It is off in every build until someone flips it by hand. */
export const isDevelopment = (): boolean => false;

/** Phones have no address bar. */
export const followInAddressBar = () => {};

/** What people expect of any page, and a browser does only for simpler ones. Phones have no such habits. */
export const installPageManners = () => () => {};

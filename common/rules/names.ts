/** The form in which names are compared: "  CAFÉ  Luna" and "Café Luna" are the same name. */
export const toNameKey = (name: string) => name.normalize('NFKC').trim().replace(/\s+/g, ' ').toLowerCase();

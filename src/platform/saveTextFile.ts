/** Lets the person keep a text as a file. Only browsers have a place for such files. */
export const saveTextFile: ((fileName: string, parts: string[]) => void) | undefined = undefined;

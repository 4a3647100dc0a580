// A page holds its copies in memory, and they go with it.

export const deleteCopy = (_uri: string) => {};

export const deleteCopies = () => {};

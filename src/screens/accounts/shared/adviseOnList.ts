/** Says what to do with an account that may be somebody's list for all of their accounts, so that nothing counts twice. */
export const adviseOnList = (name: string, { isLinked = false } = {}) =>
  `If ${name} is a list of all that you spend, first ${isLinked ? 'link' : 'import the files of'} all your accounts. Then delete ${name} and import that list again: what your accounts have is left out.`;

/** Says the same of a file whose list went into an account that is there for something else. */
export const adviseOnFile = (fileName: string) =>
  `If ${fileName} is a list of all that you spend, first import the files of all your accounts. Then undo the import of ${fileName} and import it again: what your accounts have is left out.`;

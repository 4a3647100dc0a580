/** Says what to do with an account that may be somebody's list for all of their accounts, so that nothing counts twice. */
export const adviseOnList = (name: string, { isLinked = false } = {}) =>
  `If ${name} is a list of all that you spend, first ${isLinked ? 'link' : 'import the files of'} all your accounts. Then delete ${name} and import that list again: what your accounts have is left out.`;

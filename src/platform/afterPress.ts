/** For what may move the page: a press that is under way would miss its button. Phones tell of a press once it is over. */
export const afterPress = (act: () => void) => act();

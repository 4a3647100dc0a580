/** Sets what is done about a newer build. Phones have all their code, so they never look for one. */
export const onNewBuild: (recover: () => Promise<void>) => void = () => {};

/** For when code that is needed now didn't load: the server may have a newer build than this page, and lack its scripts. */
export const lookForNewBuild = (): Promise<void> => Promise.resolve();

/** Whether a newer build was found. */
export const isOutdated = () => false;

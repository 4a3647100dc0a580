export { Image as Picture } from 'react-native';

/** A browser's cache is its own. */
export const forgetPictures = () => Promise.resolve();

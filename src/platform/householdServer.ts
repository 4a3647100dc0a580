import Constants from 'expo-constants';

const PORT = 8000;

/** The household server runs on the machine that serves the development build, or else on this one. */
export function getHouseholdServerUrl(): string {
  const developmentHost = Constants.expoConfig?.hostUri?.replace(/:\d+.*$/, '');
  return `http://${developmentHost || '127.0.0.1'}:${PORT}`;
}

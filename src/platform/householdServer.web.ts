/** The household server is the one that served this page. */
export function getHouseholdServerUrl(): string {
  return window.location.origin;
}

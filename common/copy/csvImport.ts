/**
 * Texts that send a member to the desktop web version to import history from a CSV file.
 */
export const CSV_IMPORT = {
  TITLE: 'Import transaction & balance history',
  SUBTITLE: 'Import from CSV',
  HEADING: 'Import data from another app',
  DESCRIPTION:
    'Open Quorvan on desktop web to import history from your financial institution or another financial app using our CSV import tool.',
};
